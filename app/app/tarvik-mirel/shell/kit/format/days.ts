/** By the numbers that dates have for them. */
export const WEEKDAYS = ['Воскресенье', 'Понедельник', 'Вторник', 'Среда', 'Четверг', 'Пятница', 'Суббота'];

export const DAY = 86_400_000;

/** Today at midnight. */
export function today0(): Date {
  const now = new Date();
  return new Date(now.getFullYear(), now.getMonth(), now.getDate());
}

/** The same time of day that many calendar days later. */
export function addDays(date: Date, days: number): Date {
  const moved = new Date(date);
  moved.setDate(moved.getDate() + days);
  return moved;
}

/** A day of the month which lies that many months from the date's. Day 0 is the last one of the month before. */
export const monthDay = (date: Date, months: number, day = 1): Date =>
  new Date(date.getFullYear(), date.getMonth() + months, day);

/** The same day of another month, or its last one. */
export const monthOn = (date: Date, months: number): Date =>
  monthDay(date, months, Math.min(date.getDate(), monthDay(date, months + 1, 0).getDate()));

export const daysFromToday = (date: Date): number => (date.getTime() - today0().getTime()) / DAY;

/** "2026-09-01", by the local clock: texts of this form compare as their dates do. */
export const isoDay = (date: Date): string =>
  [date.getFullYear(), date.getMonth() + 1, date.getDate()].map((part) => String(part).padStart(2, '0')).join('-');
