import { MONTHS_N, spokenDay } from '#kit';
import { ruWdAdd, ruWork } from './working-days.ts';

/** What is due for one period. */
export interface Deadline {
  period: string;
  /** The first day after the period. */
  end: Date;
  due: Date;
  /** What else there is to know; it follows the name of the form. */
  note?: string;
}

/** The deadline set for a day; months count from 0 and run on into the next year. */
export function on(year: number, month: number, day: number): Date {
  const date = ruWork(new Date(year, month, day));
  date.setHours(0);
  return date;
}

/** So many working days before a year is over. */
export function beforeNewYear(year: number, days: number): Date {
  const date = ruWdAdd(new Date(year + 1, 0), -days);
  date.setHours(0);
  return date;
}

/** The first deadline from a day on. Those of a year stand in their order and reach into the next year. */
export function nextOf<D extends Deadline>(deadlines: (year: number) => D[], today: Date): D {
  for (let year = today.getFullYear() - 1; ; year++) {
    const next = deadlines(year).find(({ due }) => due >= today);
    if (next) return next;
  }
}

// Each of these gives what is due for the periods of a year.

export const yearly = (year: number, due: Date): Deadline => ({ period: `${year} год`, end: new Date(year + 1, 0), due });

/** On a day of the month after each quarter. */
export const quarterly = (year: number, day = 25): Deadline[] =>
  [3, 6, 9, 12].map((month, i) => ({
    period: `${i + 1} квартал ${year}`,
    end: new Date(year, month),
    due: on(year, month, day),
  }));

/** On a day of the month after each month: payments by the 28th, notices of them by the 25th. */
export const monthly = (year: number, day = 28): Deadline[] =>
  MONTHS_N.map((name, month) => ({
    period: `${name} ${year}`,
    end: new Date(year, month + 1),
    due: on(year, month + 1, day),
  }));

/** Notices of computed tax. That of the last days of December is due before the year is over. */
export const notices = (year: number): Deadline[] =>
  monthly(year, 25).toSpliced(11, 0, yearly(year, beforeNewYear(year, 1)));

/** Reports on contributions cover all since January. */
export const contributions = (year: number): Deadline[] => [
  ...quarterly(year).slice(0, 3).map((one, i) => ({ ...one, period: `${['1 квартал', 'Полугодие', '9 месяцев'][i]} ${year}` })),
  yearly(year, on(year + 1, 0, 25)),
];

/** So do those on the income tax of employees, for which the whole year has a month more. */
export const incomeTax = (year: number): Deadline[] => contributions(year).with(3, yearly(year, on(year + 1, 1, 25)));

/** December has no advance: the year's tax is settled by the declaration. */
export const profitAdvance = (year: number): Deadline[] => monthly(year).slice(0, 11);

/** What the advances leave of the year's profit tax is paid by the 28th, after the declaration by the 25th. */
export const profit = (year: number, day = 28): Deadline[] => [yearly(year, on(year + 1, 2, day))];

/** The same for the simplified system. Sole traders have a month more. */
export const simplified = (year: number, day = 28, isTrader = false): Deadline[] => [
  yearly(year, on(year + 1, isTrader ? 3 : 2, day)),
];

/** From 2027 on the tax service counts the tax on vehicles itself: nothing is notified, and payment is due a month later. */
export function transport(year: number): Deadline[] {
  const counted = year >= 2027;
  const later = counted ? 1 : 0;
  const advances = quarterly(year).slice(0, 3).map((one, i) => ({
    ...one,
    due: on(year, 3 * i + 3 + later, 28),
    note: counted
      ? ' — авансовый платёж по сообщению ФНС'
      : ` — авансовый платёж (уведомление в ФНС до ${spokenDay(one.due)})`,
  }));
  const whole = {
    ...yearly(year, on(year + 1, 1 + later, 28)),
    note: counted
      ? ' — уплата по сообщению ФНС (уведомление не нужно)'
      : ` — уведомление в ФНС до ${spokenDay(on(year + 1, 1, 25))} и уплата`,
  };
  return [...advances, whole];
}
