/*
 * Lists open orders that an outstaffed worker can take shifts from. The worker's record decides
 * what is shown: a blocked worker gets a notice instead of offers, and without a record nothing is
 * found. Each offer shows its pay and a button that passes the order's id to sTake.
 */
import { OS_ORDERS, type StaffOrder, type StaffWorker } from '#data';
import { btn, empty, fmtD, fmx, html, inFull, type Markup, panel, pill, stats } from '#kit';
import { shiftTimes, workedHours } from '#record-types/outstaffing/hours.ts';
import { mHead } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';
import { isTaken, sWorker } from './own.ts';
import { BARRED, isOpenOrder, offeredDays } from './take.ts';

/** Who packs can also carry. */
const fits = (order: StaffOrder, { pos }: StaffWorker): boolean =>
  order.pos === pos || (order.pos === 'Грузчик' && pos === 'Комплектовщик');

function offer(order: StaffOrder, worker: StaffWorker): Markup {
  const { id, cl, obj, pos, qty, filled, from, shift, pay, note } = order;
  const [start, end] = shiftTimes(shift);
  // The planned start also serves as the arrival, so the hours are those of a worker who comes on
  // time. At 400 an hour and 11 counted hours the shift is shown as 4400.
  const hours = workedHours({ from: start, to: end, chin: start });
  // Fit changes only the pill and the button's emphasis; a worker of another position can still
  // press it.
  const isFit = fits(order, worker);
  // One free day among those offered is enough. With no days offered, every is true of the empty
  // list, and the button is disabled.
  const isFree = !offeredDays(order).every(isTaken);
  return panel(
    `${pos} · ${cl}`,
    html`<div class="stack">
      <p class="muted">${obj} · <span class="num">${shift}</span></p>
      ${stats([
        ['Ставка', `${inFull(pay)}/ч`],
        ['За смену', inFull(pay * hours)],
        ['Нужно', `${fmx(qty - filled)} чел.`],
        ['С', fmtD(from)],
      ])}
      ${note && html`<p class="prose">${note}</p>`}
      ${btn(isFree ? 'Взять смены' : 'В эти дни у вас уже есть смены', {
        cls: isFit ? 'pri wide' : 'wide',
        data: { a: 'sTake', id },
        disabled: !isFree,
        about: `${pos}, ${cl}`,
      })}
    </div>`,
    { acts: isFit ? pill('Подходит', 'ok') : pill('Нужен опыт', 'warn') },
  );
}

function offers(worker: StaffWorker): readonly Markup[] {
  if (worker.st !== 'blocked') return OS_ORDERS.filter(isOpenOrder).map((order) => offer(order, worker));
  return [empty('lock', BARRED, 'Обратитесь к менеджеру Tarvik Staff')];
}

function find(): Markup {
  const worker = sWorker();
  // The notice for a blocked worker counts as one found item, so the text about no free shifts
  // doesn't replace it.
  const found = worker ? offers(worker) : [];
  return html`${mHead('Найти смены', worker && `По вашему профилю: ${worker.pos.toLowerCase()}`)}
    ${found.length ? found : empty('search', 'Свободных смен нет', 'Включите уведомления — пришлём, когда появятся')}`;
}

MS.s_find = {
  title: 'Найти смены',
  app: 'staff',
  tab: 's_find',
  desc: 'Свободные смены у клиентов Tarvik Staff: ставка, расстояние, требования. Возьмите смены на удобные дни.',
  hints: ['Ставка и расстояние', 'Выбор дней', 'Подходит по профилю'],
  type: 'osshift',
  render: find,
};
