import { APPT_ST, APPTS, MASTERS, type SalonVisit, SDUR } from '#data';
import { A, count, dateStr, fmx, html, type Markup, money, S, sum } from '#kit';
import { xNew } from '#records';
import { type Book, ofDay, timetable } from '../engine/appointments.ts';
import { figures } from '../engine/vmod.ts';

export const APPT_BOOK: Book<SalonVisit> = {
  type: 'appt',
  icon: 'scissors',
  rows: APPTS,
  states: APPT_ST,
  client: ({ cl }) => cl,
  what: ({ svc }) => svc,
  whom: ({ master }) => master,
  minutes: ({ svc }) => SDUR[svc],
  taken: ({ cl }) => `У мастера в это время клиент: ${cl}`,
};

/** The half hours that each master has in a day, from 10:00 to 20:00. */
const WINDOWS = 20;

/** The masters' day, with what it brings in. */
export function salonSched(): Markup {
  const visits = ofDay(APPT_BOOK);
  const revenue = sum(visits.map((r) => (r.st === 'noshow' ? 0 : r.sum)));
  const free = MASTERS.length * WINDOWS - sum(visits.map(APPT_BOOK.minutes)) / 30;
  return html`${figures([
    ['Записей', visits.length, 'онлайн-запись 64%', 'scissors'],
    ['Выручка дня', money(revenue), 'по записям', 'coins'],
    ['Свободных окон', fmx(Math.max(0, free)), 'по 30 минут', 'clock'],
  ])}
  ${timetable(APPT_BOOK, {
    cols: MASTERS.map((n) => {
      const own = visits.filter(({ master }) => master === n).length;
      return { k: n, l: n, sub: count(own, 'запись', 'записи', 'записей') };
    }),
    from: 10,
    to: 20,
    about: ({ svc, sum }) => `${svc} · ${money(sum)}`,
    empty: 'vxAppt',
  })}`;
}

A.vxAppt = ({ dataset: { col, tm } }) => xNew('appt', { master: col, date: dateStr(S.vxDay), tm }, { focus: 'cl' });
