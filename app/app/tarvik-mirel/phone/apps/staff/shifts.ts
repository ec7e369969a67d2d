/*
 * Draws the worker's list of shifts and the one button for the next step. Each shift lands in one
 * place: the present one in a card on top, those still to come under it, and the rest among the
 * past. The button takes its shift from the same function as the card, so the two agree. Texts
 * depend on the recorded status as well as on the clock, because a shift can be over without
 * having been marked so.
 */
import { OSS_ST, type StaffShift } from '#data';
import { dDiff, fmtD, fnum, html, inFull, type Markup, pillOf } from '#kit';
import { isAwaited, isHere } from '#record-types/outstaffing/shift.ts';
import { ahead, hasEnded, isCurrent } from '#record-types/today.ts';
import { tmSpan } from '#records';
import { mBtn, mCard, mRow, mSec, mTopHead } from '../../shell/parts.ts';
import { MS, toScreen } from '../../shell/screens.ts';
import { gDur } from '../duty.ts';
import { sMine, sWorker } from './own.ts';
import { worth } from './shift.ts';
import './work.ts';

/**
 * Positive for days ahead, 0 today, negative for the past. A date that gives no difference counts
 * as today.
 */
const daysTo = ({ date }: StaffShift): number => dDiff(date) ?? 0;

/** What comes first of the shifts of these days: the one that goes on, then the next one to begin. */
const rank = (r: StaffShift): string => `${isHere(r) ? 0 : isAwaited(r) ? 1 : 2} ${r.from}`;

/** The shift that the worker is busy with today, or was. One that goes on since last night is still that. */
const present = (): StaffShift | undefined =>
  sMine()
    .filter((r) => isHere(r) || isCurrent(r))
    .sort((a, b) => rank(a).localeCompare(rank(b)))[0];

/** What is still to be noted of a shift that is over. */
const unmarked = (r: StaffShift): string => (isHere(r) ? 'Смена не завершена' : 'Приход не отмечен');

function state(r: StaffShift): Markup | false {
  // Being on site is not enough: a shift never ended on an earlier day skips this line, so no
  // running time is shown for it, and it can get the text about what is unmarked below.
  if (isHere(r) && isCurrent(r))
    return html`<p class="muted">На объекте с ${r.chin}</p><p class="value">${gDur(r.chin)}</p>`;
  if (r.st === 'done') return html`<p class="muted">Смена отработана: ${fnum(r.hrs, 1)} ч</p>`;
  return r.st !== 'noshow' && hasEnded(r) && html`<p class="muted">${unmarked(r)}</p>`;
}

function now(r: StaffShift): Markup {
  // Today gives index 0 and yesterday, at -1, index 1. Two days ago gives 2 and tomorrow -1,
  // neither of which is in the list, so the date is shown.
  const day = ['Сегодня', 'Вчера'][-daysTo(r)] ?? fmtD(r.date);
  const title = html`${day}, <span class="num">${tmSpan(r)}</span>`;
  return mCard(title, html`<p>${r.cl} · ${r.obj}</p>${state(r)}`, pillOf(OSS_ST, r.st));
}

const coming = (r: StaffShift): Markup =>
  mRow({
    icon: 'cal',
    title: html`${fmtD(r.date, { rel: true })}, <span class="num">${tmSpan(r)}</span>`,
    sub: `${r.cl} · ${r.obj} · ${worth(r)}`,
    use: { a: 'sShift', id: r.id },
  });

const nothing = (): Markup =>
  mRow({ icon: 'search', title: 'Смен пока нет', sub: 'Найдите смены во вкладке «Найти»', use: toScreen('s_find') });

function past(r: StaffShift): Markup {
  const title = `${fmtD(r.date)}, ${r.cl}`;
  // The order of the tests matters: after a missed shift and an unfinished one are dealt with, the
  // last row can rely on hours and earnings of a finished one.
  if (r.st === 'noshow') return mRow({ icon: 'x', tone: 'err', title, sub: 'Невыход' });
  if (r.st !== 'done') return mRow({ icon: 'clock', tone: 'warn', title, sub: unmarked(r) });
  return mRow({
    icon: 'check',
    tone: 'ok',
    title,
    sub: `${fnum(r.hrs, 1)} ч · ${r.ok ? 'подтверждено клиентом' : 'ждёт подтверждения клиента'}`,
    right: html`<b class="num">${inFull(r.earned)}</b>`,
  });
}

function shifts(): Markup {
  // The rank is compared as text: a shift on site since 20:00 gives "0 20:00" and goes before an
  // awaited "1 08:00".
  const today = present();
  const others = sMine().filter((r) => r !== today);
  // Only confirmed shifts whose time has not run out can still be attended or given up.
  const next = ahead(others).filter((r) => r.st === 'confirmed' && !hasEnded(r));
  // Takes whatever is not in next, so no shift gets lost between the lists. Latest first:
  // yesterday at -1 goes before -3. The sort works on the filtered copy.
  const over = others.filter((r) => !next.includes(r)).sort((a, b) => daysTo(b) - daysTo(a));
  const worker = sWorker();
  return html`${mTopHead(`Tarvik Staff${worker ? ` · рейтинг ${fnum(worker.r, 1)}` : ''}`)}
    ${today && now(today)}
    ${mSec('Ближайшие', next.length ? next.map(coming) : nothing())}
    ${mSec('Отработано', over.map(past))}`;
}

/** What the worker does next. */
function nextStep(): Markup | undefined {
  // Someone on site is offered the end, someone awaited the arrival. In any other state, such as a
  // finished shift, there is no button.
  const today = present();
  if (!today) return;
  const { id } = today;
  if (isHere(today)) return mBtn('Завершить смену', { a: 'sOut', id });
  if (isAwaited(today)) return mBtn('Я на месте', { a: 'sIn', id }, 'pri', 'mappin');
}

MS.s_shifts = {
  title: 'Мои смены',
  app: 'staff',
  tab: 's_shifts',
  desc: 'Смены исполнителя у клиентов: отметка прихода по геолокации, завершение смены, ближайшие выходы и отмена.',
  hints: ['Я на месте', 'Завершить смену', 'Отменить выход'],
  type: 'osshift',
  card: 'osshift',
  render: shifts,
  foot: nextStep,
};
