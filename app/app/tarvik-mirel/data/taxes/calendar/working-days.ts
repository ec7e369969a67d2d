import { addDays, isoDay } from '#kit';
import { dateOf, type When } from '../dates.ts';

const HOLIDAYS = new Set([
  '01-01', '01-02', '01-03', '01-04', '01-05', '01-06', '01-07', '01-08',
  '02-23', '03-08', '05-01', '05-09', '06-12', '11-04',
]);

/** Days that the government moved: `off` are free in addition, `work` are Saturdays at work. */
export const RU_XFER: Record<number, { off: string[]; work: string[] } | undefined> = {
  2026: { off: ['2026-01-09', '2026-12-31'],               work: [] },
  2027: { off: ['2027-02-22', '2027-11-05', '2027-12-31'], work: ['2027-02-20'] },
};

/** A copy at noon, where a change of the clocks can't push it into another day. */
function noon(when: When): Date {
  const date = new Date(dateOf(when));
  date.setHours(12, 0, 0, 0);
  return date;
}

const isWeekend = (date: Date) => date.getDay() % 6 === 0;
const isHoliday = (date: Date) => HOLIDAYS.has(isoDay(date).slice(5));

/**
 * Whether the day is the free one that a holiday on a weekend gives in exchange:
 * the first day after it that is neither. In January only the government moves days.
 */
function replacesHoliday(date: Date): boolean {
  for (let day = addDays(date, -1); isWeekend(day) || isHoliday(day); day = addDays(day, -1)) {
    if (isWeekend(day) && isHoliday(day) && day.getMonth() > 0) return true;
  }
  return false;
}

/** Whether people in Russia don't work on that day. */
export function ruOff(when: When): boolean {
  const date = noon(when);
  const day = isoDay(date);
  const moved = RU_XFER[date.getFullYear()];
  if (moved?.work.includes(day)) return false;
  return !!moved?.off.includes(day) || isWeekend(date) || isHoliday(date) || replacesHoliday(date);
}

/** That day, or the next working one: where a deadline on a free day falls. */
export function ruWork(when: When): Date {
  let date = noon(when);
  while (ruOff(date)) date = addDays(date, 1);
  return date;
}

/** The date so many working days later, or earlier when negative. The day itself doesn't count. */
export function ruWdAdd(when: When, days: number): Date {
  let date = noon(when);
  for (let left = Math.abs(days); left > 0; ) {
    date = addDays(date, Math.sign(days));
    if (!ruOff(date)) left--;
  }
  return date;
}
