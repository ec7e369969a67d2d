import type { StaffOrder } from '#data';
import {
  $$,
  A,
  btn,
  closeModal,
  count,
  dateStr,
  dDiff,
  fmtD,
  html,
  type Markup,
  openModal,
  toast,
  topModal,
  verb,
} from '#kit';
import { isSearching } from '#modules/outstaff/overview.ts';
import { isShort } from '#record-types/outstaffing/assignment.ts';
import { takeShifts } from '#record-types/outstaffing/planning.ts';
import { xGet, xNotify } from '#records';
import { openScreen } from '../../shell/navigation.ts';
import { isTaken, sWorker } from './own.ts';

/** So many days of an order are offered at a time. */
const DAYS = 3;

/** The days on which people can come for an order next. */
export function offeredDays({ from, to }: StaffOrder): string[] {
  const first = Math.max(1, dDiff(from) ?? 1);
  const last = dDiff(to) ?? Infinity;
  return Array.from({ length: DAYS }, (_, i) => first + i).flatMap((day) => (day > last ? [] : dateStr(day)));
}

/** Whether somebody can take shifts of an order: it looks for people, for days that are still to come. */
export const isOpenOrder = (order: StaffOrder): boolean =>
  isSearching(order) && isShort(order) && offeredDays(order).length > 0;

/** What somebody is told whom the manager has blocked. */
export const BARRED = 'Вы пока не можете брать смены';

A.sTake = ({ dataset: { id } }) => {
  const order = xGet('osorder', id);
  if (!order) return;
  const days = offeredDays(order);
  const first = days.find((date) => !isTaken(date));
  const line = (date: string): Markup => {
    const taken = isTaken(date);
    return html`<label class="item">
      <input type="checkbox" value="${date}"${date === first && html` checked`}${taken && html` disabled`}>
      <div><b>${fmtD(date, { rel: true })}, ${order.shift}</b>${taken && html`<small>У вас уже есть смена</small>`}</div>
    </label>`;
  };
  openModal({
    title: 'Выберите дни',
    sub: `${order.cl} · ${order.shift}`,
    noFocus: true,
    body: html`${days.map(line)}`,
    foot: btn('Подтвердить', { cls: 'pri', a: 'sTakeOk', data: { id } }),
  });
};

A.sTakeOk = ({ dataset: { id } }) => {
  const ticked = $$<HTMLInputElement>('.body :checked', topModal()).map(({ value }) => value);
  if (!ticked.length) return toast('Выберите хотя бы один день', 'warn');
  closeModal(true);
  const worker = sWorker();
  if (!worker || worker.st === 'blocked') return toast(BARRED, 'warn');
  const order = xGet('osorder', id);
  // Somebody else may have been quicker, or the manager has planned those days.
  if (!order || !isOpenOrder(order)) return toast('Заявке больше не нужны исполнители', 'warn');
  const days = offeredDays(order).filter((date) => ticked.includes(date) && !isTaken(date));
  if (!days.length) return toast('Смены в эти дни уже не взять', 'warn');
  takeShifts(order, worker, days);
  xNotify({
    ic: 'usercheck',
    sev: 'ok',
    t: `${worker.n} ${verb(worker.n, 'взял', 'взяла')} смены`,
    d: `${order.cl}, ${count(days.length, 'день', 'дня', 'дней')}`,
    route: 'outstaff',
    tab: 'shifts',
    rec: ['osorder', order.id],
    work: true,
  });
  openScreen('s_shifts');
  toast(`Смены добавлены: ${days.length}. Напомним за день и за 2 часа`);
};
