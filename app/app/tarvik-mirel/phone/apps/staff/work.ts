/*
 * Lets a worker check in to a shift and finish it, each in two steps: a sheet that shows the
 * details, then a button on it that does the recording. The button carries only the shift's id, so
 * the second step looks the shift up again and refuses if its state no longer fits. Late arrivals
 * and finished shifts are also announced to the outstaff section.
 */
import type { StaffShift } from '#data';
import {
  A,
  btn,
  closeModal,
  facts,
  fnum,
  hhmm,
  html,
  inFull,
  type Markup,
  openModal,
  type Said,
  toast,
  verb,
} from '#kit';
import { payOf, workedHours } from '#record-types/outstaffing/hours.ts';
import { arrival, isAwaited, isHere } from '#record-types/outstaffing/shift.ts';
import { isCurrent } from '#record-types/today.ts';
import { xNotify, xSetStatus } from '#records';
import { mRow } from '../../shell/parts.ts';
import { shiftOf } from './own.ts';

// A shift begins and ends by the worker's own hand.

const passed = (title: string, sub: string): Markup => mRow({ icon: 'check', tone: 'ok', title, sub });

A.sIn = (el) => {
  const r = shiftOf(el);
  if (!r) return;
  openModal({
    title: 'Отметка прихода',
    sub: `${r.cl}, ${r.obj}`,
    body: html`${passed('Вы на объекте', '40 м от точки входа, точность 8 м')}
      ${passed('Селфи для подтверждения', 'Совпадает с фото в профиле')}`,
    foot: btn('Отметиться', { cls: 'pri', a: 'sInOk', data: { id: r.id } }),
  });
};

A.sInOk = (el) => {
  closeModal(true);
  // Looked up anew, since the shift may have changed while the sheet was open. Arrival can be
  // marked only while it is still awaited.
  const r = shiftOf(el);
  if (!r || !isAwaited(r)) return toast('На эту смену уже не отметиться', 'warn');
  const { st, chin } = arrival(r);
  const said: Said =
    st === 'late'
      ? ['Отмечено с опозданием. Менеджер Tarvik Staff получил уведомление', 'warn']
      : [`Вы на смене с ${chin}. Удачной работы!`];
  xSetStatus('osshift', r.id, st, { may: true, extra: { chin }, said });
  // Comes after the status change, because the notice takes the arrival time from the shift record
  // itself.
  if (st === 'late') tellLate(r);
};

function tellLate({ id, who, cl, chin }: StaffShift): void {
  xNotify({
    ic: 'clock',
    sev: 'warn',
    t: `Опоздание: ${who}`,
    d: `${cl}, на месте с ${chin}`,
    route: 'outstaff',
    tab: 'shifts',
    rec: ['osshift', id],
    st: 'late',
    work: true,
  });
}

/** Somebody has to have the client confirm the hours. */
function tellDone({ id, who, cl, hrs, st }: StaffShift): void {
  const about = { route: 'outstaff', tab: 'shifts', rec: ['osshift', id], st, work: true } as const;
  xNotify({
    ic: 'sqcheck',
    t: `${who} ${verb(who, 'завершил', 'завершила')} смену`,
    d: `${cl}, ${fnum(hrs, 1)} ч ждут подтверждения`,
    ...about,
  });
}

A.sOut = (el) => {
  const r = shiftOf(el);
  if (!r) return;
  openModal({
    title: 'Завершить смену',
    sub: 'Клиент подтвердит часы в своём кабинете',
    body: facts([
      ['Начало', r.chin || r.from],
      ['Конец', isCurrent(r) ? `${hhmm(new Date())}, смена до ${r.to}` : r.to],
      ['Перерыв', '1 ч, оплачивается'],
      ['К оплате', `${fnum(workedHours(r), 1)} ч × ${inFull(payOf(r))}`],
    ]),
    foot: btn('Завершить', { cls: 'pri', a: 'sOutOk', data: { id: r.id } }),
  });
};

A.sOutOk = (el) => {
  closeModal(true);
  const r = shiftOf(el);
  if (!r || !isHere(r)) return toast('Эту смену уже не завершить', 'warn');
  const said = `Смена завершена: ${fnum(workedHours(r), 1)} ч. Деньги придут после подтверждения клиентом`;
  xSetStatus('osshift', r.id, 'done', { may: true, said: [said] });
  // The record is read again after the change: the notice goes out only if the shift now stands at
  // done, so a change that did not go through announces nothing.
  if (r.st === 'done') tellDone(r);
};
