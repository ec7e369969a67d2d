import { addDays, dDiff, dStore, parseRu, today0 } from '#kit';

/** The day a year after that one, or after today where there is none. */
export const yearLater = (date: string): string => dStore(addDays(parseRu(date) ?? today0(), 365));

/** Whether the day comes within a month. One that is past doesn't. */
export function isNear(date: string): boolean {
  const days = dDiff(date);
  return days !== null && days >= 0 && days <= 30;
}
