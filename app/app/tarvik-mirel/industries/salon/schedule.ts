/*
 * Describes the salon's visits for the shared booking code and draws the masters' day: three
 * figures above a timetable with a column for each master. A click on an empty place there starts
 * a new visit.
 */
import { APPT_ST, APPTS, MASTERS, type SalonVisit, SDUR } from '#data';
import { A, count, dateStr, fmx, html, type Markup, money, S, sum } from '#kit';
import { xNew, xRows } from '#records';
import { type Book, revenue } from '../engine/appointments.ts';
import { onDay, timetable } from '../engine/timetable.ts';
import { figures } from '../engine/vmod.ts';

export const APPT_BOOK: Book<SalonVisit> = {
  type: 'appt',
  icon: 'scissors',
  rows: APPTS,
  states: APPT_ST,
  client: ({ cl }) => cl,
  what: ({ svc }) => svc,
  whom: ({ master }) => master,
  // A service that isn't in the table counts as an hour.
  minutes: ({ svc }) => SDUR[svc] ?? 60,
  taken: ({ cl }) => `У мастера в это время клиент: ${cl}`,
};

/** The hours of the salon. */
const [OPENS, CLOSES] = [10, 20];

/** The masters' day, with what it brings in. */
export function salonSched(): Markup {
  const visits = onDay(xRows('appt'));
  // Those that the user may not see take time too.
  const all = onDay(APPTS);
  // Minutes, from all visits of the day: 5 masters × 10 hours × 60 are 3000, and 600 taken leave
  // 2400, or 80 windows of 30.
  const free = MASTERS.length * (CLOSES - OPENS) * 60 - sum(all.map(APPT_BOOK.minutes));
  return html`${figures([
    ['Записей', visits.length, 'онлайн-запись 64%', 'scissors'],
    ['Выручка дня', money(revenue(visits)), 'по записям', 'coins'],
    ['Свободных окон', fmx(Math.max(0, free / 30)), 'по 30 минут', 'clock'],
  ])}
  ${timetable(APPT_BOOK, {
    cols: MASTERS.map((n) => {
      const own = all.filter(({ master }) => master === n).length;
      return { k: n, l: n, sub: count(own, 'запись', 'записи', 'записей') };
    }),
    from: OPENS,
    to: CLOSES,
    about: ({ svc, sum }) => `${svc} · ${money(sum)}`,
    empty: 'vxAppt',
  })}`;
}

// The column key is the master's name, so it goes into the record as it is.
A.vxAppt = ({ dataset: { col, tm } }) => xNew('appt', { master: col, date: dateStr(S.vxDay), tm }, { focus: 'cl' });
