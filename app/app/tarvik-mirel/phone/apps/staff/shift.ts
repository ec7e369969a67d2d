/*
 * Shows one shift of the worker and lets them give it up. The path runs from sShift to sCancel,
 * then through a confirmation to giveUp, and the shift is looked up again at each step because the
 * office may change it meanwhile. Giving up deletes the shift, may lower the rating and notifies
 * the manager; the message that follows offers to undo all of it.
 */
import { person, type StaffShift } from '#data';
import { A, closeModal, confirmBox, dDiff, facts, fmtD, html, inFull, note, openModal, says, toast } from '#kit';
import { lowerRating, workerOf } from '#record-types/outstaffing/assignment.ts';
import { payOf, workedHours } from '#record-types/outstaffing/hours.ts';
import { tmSpan, xDelete, xGet, xNotify, xRestore, xSeen } from '#records';
import { mBtn } from '../../shell/parts.ts';
import { isTaken, shiftOf } from './own.ts';

/** What a shift brings whose hours are as planned. */
export const worth = (r: StaffShift): string => inFull(workedHours(r) * payOf(r));

const ROUTE = 'Маршрут построен: 38 минут на автобусе 126';

A.sShift = (el) => {
  const r = shiftOf(el);
  if (!r) return;
  // The order may be gone. Its position then shows as a dash, the manager falls back to a fixed
  // person, and the note is left out.
  const order = xGet('osorder', r.ord);
  openModal({
    title: r.cl,
    sub: `${fmtD(r.date, { rel: true })}, ${tmSpan(r)}`,
    body: html`<div class="stack">
      ${facts([
        ['Объект', r.obj],
        ['Должность', order?.pos ?? '—'],
        ['Ставка', `${inFull(payOf(r))} в час`],
        ['За смену', worth(r)],
        ['Менеджер', order?.mgr || person('u24').name],
      ])}
      ${order?.note && note('info', order.note)}
    </div>`,
    foot: html`${mBtn('Не смогу выйти', { a: 'sCancel', id: r.id }, 'ghost')}${mBtn('Маршрут до объекта', says(ROUTE, 'info'), 'pri', 'nav')}`,
  });
};

/** Whether giving a shift up leaves the manager hardly any time to find somebody else. */
const isSoon = ({ date }: StaffShift): boolean => (dDiff(date) ?? 0) <= 1;

const tooLate = () => toast('Этот выход уже нельзя отменить', 'warn');

A.sCancel = (el) => {
  closeModal(true);
  const r = shiftOf(el);
  if (!r) return tooLate();
  confirmBox({
    title: 'Отменить выход?',
    text: isSoon(r)
      ? 'До смены меньше суток: отмена снизит рейтинг на 0,2. Менеджер срочно будет искать замену.'
      : 'Менеджер найдёт замену. Рейтинг не изменится.',
    ok: 'Отменить выход',
    danger: true,
    // Only the id is handed on, so giveUp judges the shift as it is at confirmation.
    onOk: () => giveUp(r.id),
  });
};

/** Why a shift can't take place any more that was given up a moment ago. */
function barrier({ date, ord }: StaffShift): string | undefined {
  // By now the shift given up is deleted, so a hit here means another one taken for that day.
  if (isTaken(date)) return 'В этот день у вас уже есть смена';
  // An order that no longer exists counts as closed.
  if ((xGet('osorder', ord)?.st ?? 'closed') === 'closed') return 'Заявке больше не нужны исполнители';
}

/** The worker won't come. That can be taken back for a few seconds. */
function giveUp(id: string): void {
  const r = xSeen('osshift', id);
  if (r?.st !== 'confirmed') return void tooLate();
  // The id of the deletion is what xRestore needs later. The record r stays in use for the
  // notices.
  const [tid] = xDelete('osshift', id, { quiet: true });
  const worker = workerOf(r);
  // A shift today or tomorrow costs 0.2 of the rating, one in two days nothing. lowerRating
  // returns the function that reverts it; otherwise giveBack is falsy.
  const giveBack = isSoon(r) && worker && lowerRating(worker, 0.2);
  const tell = (ic: string, t: string, sev: 'ok' | 'warn') =>
    xNotify({
      ic,
      sev,
      t: `${t}: ${r.who}`,
      d: `${r.cl}, ${r.date}`,
      route: 'outstaff',
      tab: 'shifts',
      rec: ['osorder', r.ord],
      work: true,
    });
  tell('userx', 'Отмена выхода', 'warn');
  const fn = () => {
    // Checked when the button is pressed, as things may have changed since. The rating and the
    // second notice come only after the restore has succeeded, or the manager would hear of a
    // shift that doesn't exist.
    const why = barrier(r);
    if (why) return void toast(why, 'warn');
    if (!xRestore(tid, true)) return;
    if (giveBack) giveBack();
    tell('usercheck', 'Выход состоится', 'ok');
  };
  toast('Выход отменён. Менеджер ищет замену', 'info', { label: 'Вернуть', fn, ms: 6000, bar: true });
}
