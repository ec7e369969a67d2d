import { person, type StaffShift } from '#data';
import { A, btn, closeModal, confirmBox, dDiff, facts, fmtD, html, inFull, note, openModal, toast } from '#kit';
import { lowerRating, workerOf } from '#record-types/outstaffing/assignment.ts';
import { payOf } from '#record-types/outstaffing/hours.ts';
import { tmSpan, xDelete, xGet, xNotify, xRestore } from '#records';
import { worth } from './shifts.ts';

const ROUTE = 'Маршрут построен: 38 минут на автобусе 126';

A.sShift = ({ dataset: { id } }) => {
  const r = xGet('osshift', id);
  if (!r) return;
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
    foot: html`${btn('Не смогу выйти', { a: 'sCancel', data: { id } })}${btn('Маршрут до объекта', { cls: 'pri', data: { a: 'toast', type: 'info', msg: ROUTE } })}`,
  });
};

/** Whether giving a shift up leaves the manager hardly any time to find somebody else. */
const isSoon = ({ date }: StaffShift): boolean => (dDiff(date) ?? 0) <= 1;

A.sCancel = ({ dataset: { id } }) => {
  closeModal(true);
  const r = xGet('osshift', id);
  if (!r) return;
  confirmBox({
    title: 'Отменить выход?',
    text: isSoon(r)
      ? 'До смены меньше суток: отмена снизит рейтинг на 0,2. Менеджер срочно будет искать замену.'
      : 'Менеджер найдёт замену. Рейтинг не изменится.',
    ok: 'Отменить выход',
    danger: true,
    onOk: () => giveUp(r.id),
  });
};

/** The worker won't come. That can be taken back for a few seconds. */
function giveUp(id: string): void {
  const r = xGet('osshift', id);
  if (r?.st !== 'confirmed') return void toast('Этот выход уже нельзя отменить', 'warn');
  const [tid] = xDelete('osshift', id, { quiet: true });
  const worker = workerOf(r);
  const giveBack = isSoon(r) && worker && lowerRating(worker, 0.2);
  const tell = (ic: string, t: string, sev: 'ok' | 'warn') =>
    xNotify({ ic, sev, t: `${t}: ${r.who}`, d: `${r.cl}, ${r.date}`, route: 'outstaff', tab: 'shifts' });
  tell('userx', 'Отмена выхода', 'warn');
  const fn = () => {
    if (!xRestore(tid, true)) return;
    if (giveBack) giveBack();
    tell('usercheck', 'Выход состоится', 'ok');
  };
  toast('Выход отменён. Менеджер ищет замену', 'info', { label: 'Вернуть', fn, ms: 6000, bar: true });
}
