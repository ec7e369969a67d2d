/*
 * Registers deliveries as a record type and keeps each in step with its courier, its order and the
 * cash. A save passes `prep`, where `settle` makes status and courier agree and adds what it has
 * altered to the list of changes. `onCreate` and `onUpdate` then tell the courier, the latter
 * going by such a list. Reaching `done` also runs `delivered`, which closes the order and returns
 * a function that undoes this. Once the cash is banked, courier, status and amount are fixed and
 * the delivery can't be deleted.
 */
import { COURIERS, courN, DELIVS, type Delivery, DV_SLOTS, DV_ST, inNotes, isOnLine, isUnderway, ME, ZONES, zoneN } from '#data';
import { dateStr, digits, fmtD, hhmm, html, inFull, money, named, pill, tag, toast } from '#kit';
import { type Change, ent, isChanged, lic, tellOther, xGet, xUpdate } from '#records';
import { followDelivery } from '../client/follow-warehouse.ts';
import { isOver, isToday } from '../today.ts';
import { paidAtDoor } from '../warehouse/due.ts';
import { assignNearest, tryAgain } from './assignment.ts';
import { isBanked } from './courier-cash.ts';
import { courierOf, slotMin } from './courier-day.ts';
import { deliveryHint, deliveryOverview } from './delivery-overview.ts';
import './orders-of-day.ts';

/**
 * Which status may follow which. A failed delivery can be tried again or go back, while `return`
 * and `done` lead nowhere. From `assigned` it may return to `new`, which costs it its courier in
 * `settle`.
 */
const DV_NEXT = {
  new: ['assigned'],
  assigned: ['picked', 'new'],
  picked: ['route'],
  route: ['done', 'fail'],
  fail: ['assigned', 'return'],
  return: [],
  done: [],
};

/**
 * The first one is preselected when somebody reports a failure.
 */
const NOT_HANDED = [
  'Клиент не открыл дверь, телефон недоступен',
  'Клиент перенёс доставку',
  'Неверный адрес',
  'Отказ от заказа',
  'Повреждение упаковки',
];

/**
 * A status that isn't listed gets the tone `acc` from `lead`.
 */
const TONES: Partial<Record<Delivery['st'], 'ok' | 'err' | 'warn'>> = { done: 'ok', fail: 'err', new: 'warn' };

const lead = lic<Delivery>(
  ({ st }) => TONES[st] ?? 'acc',
  ({ st }) => (st === 'done' ? 'check2' : 'truck'),
);

/**
 * Both the list of problems and the field with the reason go by this, so a delivery that went back
 * still shows why.
 */
const isFailed = ({ st }: Delivery): boolean => st === 'fail' || st === 'return';

/** The cash desk has the money for it, so it stays as it was handed over until that order is void. */
const bankedMsg = (r: Delivery): string => (isBanked(r) ? `Наличные уже в кассе: сначала аннулируйте ордер ${r.banked}` : '');

/** What follows when the recipient has got the goods. Returns the way to take it back. */
function delivered(r: Delivery): (() => void) | undefined {
  // The proof may have been set before, and then it stays.
  const { ord } = r;
  r.pod ||= 'Код из SMS';
  // Comes before the check of the order, as the payment counts even where there is no order to
  // close.
  const unpay = paidAtDoor(r);
  // Remembered for the way back, since the order may have stood at different points before.
  const before = xGet('order', ord)?.st;
  // Goods that came back stay a return.
  if (!before || before === 'done' || before === 'ret') return unpay;
  // From here on there are two things to take back, the payment and the order's status, so the
  // function below covers both.
  xUpdate('order', ord, { st: 'done' });
  return () => {
    unpay?.();
    // Somebody may have moved the order on since. It gets its old status back only if it is still
    // `done`.
    if (xGet('order', ord)?.st === 'done') xUpdate('order', ord, { st: before });
  };
}

/** A place on the map, not too near to the zone's edge. */
function somewhereIn(zone: string): Pick<Delivery, 'x' | 'y'> {
  // An unknown zone falls back to the second in the list.
  const { x, y, w, h } = ZONES.find(({ id }) => id === zone) ?? ZONES[1];
  // Leaves a fifth free on either side: a zone that starts at 0.3 and is 0.2 long gives values
  // from 0.34 to 0.46.
  const along = (start: number, length: number) => Number((start + length * (0.2 + 0.6 * Math.random())).toFixed(3));
  return { x: along(x, w), y: along(y, h) };
}

/** Says the day behind something, where it isn't today. */
export const withDay = (text: string, r: Delivery): string => (isToday(r) ? text : `${text}, ${fmtD(r.date, { rel: true })}`);

/** So long after setting out, the courier is usually there. */
const WAY = 35 * 60_000;

/** A delivery waits as long as it has no courier. Whoever sends it back to wait takes it from its courier. */
function settle(r: Delivery, isNew: boolean, changes: Change[]): void {
  // Copies of what came in. The comparisons below need them, as `r` itself is altered in between.
  const { st, cour } = r;
  // Sending a delivery back to `new` has to clear the courier. Otherwise the next branch would see
  // one and make it `assigned` again. That branch works the other way round: choosing a courier
  // for a waiting delivery assigns it, and removing the courier lets it wait. A created one gets
  // its status from there, whatever it came with.
  if (!isNew && st === 'new' && changes.some(({ k, from }) => k === 'st' && from !== st)) r.cour = '';
  else if (isNew || st === 'new' || st === 'assigned') r.st = cour ? 'assigned' : 'new';
  // What was derived counts as a change too, so that the checks of `st` below notice it.
  if (r.st !== st) changes.push({ k: 'st', from: st, to: r.st });
  // Keeps the name of the lost or replaced courier's id in the list, as `from`.
  if (r.cour !== cour) changes.push({ k: 'cour', from: cour, to: r.cour });
  // It belongs to the day on which it was made.
  if (r.st === 'done' && isChanged(changes, 'st') && !isToday(r)) {
    // One planned for yesterday and handed over today moves to today, so `adds` counts it as 1 for
    // the courier's day and not as 0. The old date has to be noted before it is overwritten.
    changes.push({ k: 'date', from: r.date, to: dateStr(0) });
    r.date = dateStr(0);
  }
  // Setting out at 14:00 gives 14:35. A time that is there already stays, which is why the loop
  // below empties it before another attempt.
  if (r.st === 'route' && isChanged(changes, 'st')) r.eta ||= hhmm(new Date(Date.now() + WAY));
  // What an earlier attempt has left says nothing of this one.
  if (r.st === 'new' || r.st === 'assigned') for (const k of ['eta', 'fail'] as const) if (r[k]) r[k] = '';
}

/**
 * Called for a delivery that is created with a courier and for one that becomes `assigned` or
 * changes hands while it is.
 */
function tellCourier(r: Delivery): void {
  const d = [r.id, r.addr, fmtD(r.date), r.slot].join(', ');
  const about = { route: 'portal', rec: ['delivery', r.id], st: r.st } as const;
  tellOther(courN(r.cour), { ic: 'nav', t: 'Новая доставка в вашем маршруте', d, ...about });
}

ent<Delivery>({
  type: 'delivery',
  one: 'Доставка',
  many: 'Доставки',
  acc: 'доставку',
  forms: ['доставка', 'доставки', 'доставок'],
  icon: 'box',
  route: 'delivery',
  tab: 'list',
  noDelete: isBanked,
  noDeleteMsg: 'Наличные за доставку уже в кассе: сначала аннулируйте кассовый ордер',

  rows: () => DELIVS,
  newId: 'ДС-',
  title: (r) => `${r.id}, ${r.cust}`,
  sub: (r) => `${r.addr} · ${withDay(r.slot, r)}`,
  lead,
  owner: (r) => courN(r.cour),

  fields: [
    { k: 'ord', l: 'Заказ', t: 'ref', ref: 'order', bulk: false, w: 2 },
    { k: 'cust', l: 'Получатель', req: true, max: 80 },
    { k: 'ph', l: 'Телефон получателя', t: 'phone', req: true },
    { k: 'addr', l: 'Адрес', req: true, max: 160, w: 2 },
    { k: 'zone', l: 'Зона', t: 'select', opts: ZONES.map(({ id, n }) => [id, n] as const), req: true, def: 'Z2' },
    { k: 'date', l: 'Дата', t: 'date', req: true, def: () => dateStr(0) },
    { k: 'slot', l: 'Интервал', t: 'select', opts: DV_SLOTS, req: true, def: '16:00–18:00' },
    { k: 'cour', l: 'Курьер', t: 'ref', ref: 'courier', fixed: bankedMsg, def: () => courierOf(ME)?.id ?? '' },
    { k: 'st', l: 'Статус', t: 'select', opts: DV_ST, ro: true, fixed: bankedMsg },
    { k: 'cod', l: 'Наложенный платёж', t: 'money', min: 0, def: 0, fixed: bankedMsg, fmt: inFull },
    {
      k: 'pay',
      l: 'Оплата',
      t: 'select',
      opts: ['Оплачено онлайн', 'По счёту', 'Наличные или QR по СБП', 'Только наличные', 'Только QR по СБП'],
      def: 'Оплачено онлайн',
    },
    { k: 'items', l: 'Мест', t: 'number', min: 1, def: 1 },
    { k: 'kg', l: 'Вес, кг', t: 'number', min: 0 },
    { k: 'cmt', l: 'Комментарий курьеру', t: 'textarea', rows: 2, w: 2 },
    { k: 'lack', l: 'Не хватает', ro: true, w: 2, when: (r) => !!r.lack },
    { k: 'eta', l: 'Прибытие', ro: true, when: (r) => !!r.eta },
    { k: 'pod', l: 'Подтверждение вручения', ro: true, when: (r) => !!r.pod },
    { k: 'paidBy', l: 'Оплачено при вручении', ro: true, when: (r) => !!r.paidBy },
    { k: 'fail', l: 'Причина недоставки', ro: true, when: (r) => isFailed(r) && !!r.fail },
  ],

  searchPh: 'Номер, адрес, получатель или курьер',
  filters: ['st', 'zone', 'slot', 'cour', 'pay'],
  cols: [
    {
      k: 'id',
      l: 'Доставка',
      w: 220,
      r: (r) => named(lead(r, 28), withDay(r.id, r), [r.ord, r.cust].filter(Boolean).join(', ')),
      // Sorted by number, since as text 100 would come before 90.
      sv: (r) => Number(digits(r.id)),
    },
    { k: 'addr', w: 208 },
    'zone',
    { k: 'slot', sv: slotMin },
    'cour',
    'cod',
    'st',
  ],
  sort: { k: 'slot', dir: 'asc' },
  views: [
    { id: 'new', l: 'Без курьера', icon: 'alert', f: (r) => r.st === 'new' },
    { id: 'live', l: 'В работе', f: isUnderway },
    { id: 'cod', l: 'С наличными', f: (r) => r.cod > 0 },
    { id: 'fail', l: 'Проблемные', f: isFailed },
  ],
  bcard: (r) => html`
    <div class="row"><b class="grow">${r.id}</b>${r.cod > 0 && pill(money(r.cod), 'warn')}</div>
    <span>${r.addr}</span>
    <div class="row">${tag(`${zoneN(r.zone)}, ${withDay(r.slot, r)}`)}</div>`,

  status: {
    k: 'st',
    next: DV_NEXT,
    need: {
      assigned: {
        title: 'Назначить курьера',
        ok: 'Назначить',
        fields: [{ k: 'cour', l: 'Курьер', t: 'ref', ref: 'courier', req: true, filter: isOnLine }],
      },
      fail: {
        title: 'Доставка не состоялась',
        ok: 'Сохранить',
        fields: [{ k: 'fail', l: 'Причина', t: 'select', opts: NOT_HANDED, req: true, def: NOT_HANDED[0] }],
      },
    },
    // `quiet` silences the messages only; what follows from a handover happens all the same. The
    // arrival time in the first message is the one that `settle` has filled in.
    after(r, to, _, quiet) {
      if (to === 'route' && !quiet) toast(`Клиент получил SMS: курьер в пути, будет около ${r.eta}`, 'info');
      if (to !== 'done') return;
      if (!quiet) toast('Получатель получил чек и ссылку на оценку курьера', 'info');
      // Hands on the function that takes the handover back, or nothing if there is nothing to
      // undo.
      return delivered(r);
    },
  },
  acts: [
    { l: 'Назначить курьера', icon: 'user', cls: 'pri', primary: true, when: (r) => r.st === 'new', to: 'assigned' },
    { l: 'Mirel: назначить ближайшего', icon: 'spark', primary: true, when: (r) => r.st === 'new', run: assignNearest },
    { l: 'Вручена', icon: 'check2', cls: 'okfill', primary: true, to: 'done' },
    { l: 'Не доставлена', icon: 'x', to: 'fail' },
    { l: 'Повторная доставка', icon: 'repeat', cls: 'pri', primary: true, when: (r) => r.st === 'fail', run: tryAgain },
    {
      l: 'Позвонить получателю',
      icon: 'call',
      perm: 'view',
      run: ({ ph }) => toast(`Звонок ${ph} через виртуальный номер: курьер и клиент не видят номера друг друга`, 'info'),
    },
  ],

  // A new delivery needs its date before `settle` looks at it, and gets its point on the map once,
  // from its zone.
  prep(r, mode, changes) {
    const isNew = mode === 'create';
    if (isNew) Object.assign(r, { date: r.date || dateStr(0) }, somewhereIn(r.zone));
    settle(r, isNew, changes);
  },
  // There are no changes to go by yet, so the courier is told whenever there is one.
  onCreate(r) {
    followDelivery(r, []);
    if (r.cour) tellCourier(r);
  },
  onUpdate(r, changes) {
    followDelivery(r, changes);
    // Covers a first assignment, another courier and a second attempt after a failure. Later steps
    // such as `picked` send nothing.
    if (isChanged(changes, 'cour', 'st') && r.st === 'assigned') tellCourier(r);
  },
  // What a delivery contributes to its courier: one for the day's count if it is of today, and the
  // cash in notes. Before it is `done` it contributes nothing.
  adds: (r) => (r.st === 'done' ? [['courier', r.cour, { done: isToday(r) ? 1 : 0, cash: inNotes(r) }]] : []),
  takes: 'cod',
  // Once its day is over, a delivery that is still waiting or underway counts as handed over.
  // Without a courier it gets the first one of its zone. Failed and returned ones stay as they
  // are.
  afterwards: (r) =>
    isOver(r.date) && (r.st === 'new' || isUnderway(r))
      ? { st: 'done', cour: r.cour || COURIERS.find(({ zone }) => zone === r.zone)?.id, pod: 'Код из SMS' }
      : {},
  anew: ['ord', 'date'],

  overview: deliveryOverview,
  mirel: deliveryHint,
  file: 'доставки',
});
