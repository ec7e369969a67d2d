/*
 * Adds what approving or undoing certain proposals does to the tables in approve.ts, keyed by the
 * proposal's id. It works by being imported, since it exports nothing. Each approval first checks
 * the records as they are now, because things may have moved on since the proposal was made, and
 * then either changes them or returns late(), which changes no proposal itself but explains why
 * nothing came of it. An undo returns its message, or nothing when it is too late.
 */
import { COURIERS, GSHIFTS, isOnLine, WTASKS } from '#data';
import { count, plural, sameDay, toast } from '#kit';
import { ASKED, isOffered, offerShifts } from '#record-types/outstaffing/offer.ts';
import { xCreate, xDelete, xGet, xUpdate } from '#records';
import { type Effect, ON_APPROVAL, ON_UNDO } from './approve.ts';

/** Tells why nothing has come of an approval. */
const late = (res: string): Effect => ({ res, said: `${res[0].toUpperCase()}${res.slice(1)}`, kind: 'info' });

/** Gives the deliveries that still wait to the courier who has a car. */
ON_APPROVAL.ad4 = ({ ids = [] }) => {
  // Deliveries that were assigned meanwhile, or no longer exist, drop out, so nobody else's work
  // is taken over.
  const waiting = ids.filter((id) => xGet('delivery', id)?.st === 'new');
  const courier = COURIERS.find(({ id }) => id === 'K-12');
  if (!courier || !isOnLine(courier)) return late('доставки не переданы: этот курьер сегодня не на смене');
  // Comes before the check for waiting deliveries: the courier is called back from a break even if
  // none is left, and the message below says that he is on the line.
  if (courier.st === 'break') xUpdate('courier', courier.id, { st: 'online' });
  if (!waiting.length) return late(`доставки уже распределены, ${courier.n} на линии`);
  for (const id of waiting) xUpdate('delivery', id, { cour: courier.id, st: 'assigned' }, { src: 'mirel' });
  const res = count(waiting.length, 'доставка передана', 'доставки переданы', 'доставок передано');
  return {
    res,
    said: `${res}, везёт ${courier.n}. Клиенты получили новое время`,
    made: ['courier', courier.id],
  };
};

ON_APPROVAL.ad5 = () => {
  const order = xGet('osorder', 'АЗ-301');
  // An order for 8 people with 8 filled needs no more, and neither does one that is closed or
  // gone.
  if (!order || order.st === 'closed' || order.filled >= order.qty)
    return late('смены уже не нужны: заявка закрыта или укомплектована');
  // Keeps a second approval from offering the same shifts again.
  if (isOffered(order)) return late('эти смены исполнителям уже предложены');
  offerShifts(order);
  return {
    res: `смены предложены по заявке ${order.id}`,
    said: ASKED,
    made: ['osorder', order.id],
  };
};

/** Puts the substitute into the shift of the guard who can't come, or into a new one. */
ON_APPROVAL.ad6 = ({ shift }) => {
  // A proposal with this id has to bring its shift; without one this line throws.
  const { post, who, instead, date } = shift!;
  const place = xGet('gpost', post);
  if (!place) return late('смена не назначена: этого поста больше нет');
  const onDay = GSHIFTS.filter((one) => sameDay(one.date, date));
  // One shift on that day is enough to rule the substitute out, at whatever post and in whatever
  // state.
  if (onDay.some((one) => one.who === who))
    return late(`смена не назначена: у охранника уже есть смена в этот день (${who})`);
  // Only a shift that is still planned may change hands. If the absent guard's shift has another
  // state, a new one is created instead.
  const planned = onDay.find((one) => one.post === post && one.who === instead && one.st === 'plan');
  const note = `Замена, вместо ${instead}`;
  if (planned) xUpdate('gshift', planned.id, { who, note });
  // xCreate runs only where no planned shift was found. The hours from 08:00 to 20:00 are for that
  // new shift; one that changes hands keeps its own.
  const { id } = planned ?? xCreate('gshift', { post, who, date, from: '08:00', to: '20:00', note });
  return {
    res: planned ? 'охранник в смене заменён' : 'смена создана',
    said: `${who} назначен на пост «${place.n}» в субботу и получил уведомление`,
    made: ['gshift', id],
  };
};

/** The orders whose picking hasn't begun wait anew. Those that somebody picks or has picked stay so. */
ON_UNDO.ad9 = ({ ids = [] }) => {
  const tasks = WTASKS.filter(({ kind, ref }) => kind === 'pick' && ids.includes(ref));
  // An order counts as begun as soon as one of its picking tasks has left the state "new", even if
  // the others haven't.
  const begun = new Set(tasks.filter(({ st }) => st !== 'new').map(({ ref }) => ref));
  const free = ids.filter((id) => xGet('order', id)?.st === 'pick' && !begun.has(id));
  // Returning undefined tells the caller that nothing was undone, so the deed keeps its state.
  if (!free.length) return void toast('Волну уже собирают или собрали, расформировать нечего', 'info');
  // Removes the picking tasks of the freed orders, which would otherwise still ask for orders that
  // wait anew.
  xDelete(
    'wtask',
    tasks.filter(({ ref }) => free.includes(ref)).map(({ id }) => id),
    { quiet: true },
  );
  for (const id of free) xUpdate('order', id, { st: 'new' });
  const back = `${count(free.length, 'заказ', 'заказа', 'заказов')} снова ${plural(free.length, 'ждёт', 'ждут', 'ждут')} сборки`;
  // Of 5 orders with 3 free, the message says that 3 wait again and that 2 are being picked.
  const rest = ids.length - free.length;
  return `Волна расформирована: ${back}${rest ? `, остальные уже собирают: ${rest}` : ''}`;
};
