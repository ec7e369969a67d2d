import { addDays, dDiff, dStore, monthOn, parseRu, today0 } from '#kit';

/** The day a year after that one, or after today where there is none. */
export const yearLater = (date: string): string => dStore(monthOn(parseRu(date) ?? today0(), 12));

/** The day on which a term that ends with that one is over. */
export function dayAfter(date: string): string | undefined {
  const last = parseRu(date);
  return last ? dStore(addDays(last, 1)) : undefined;
}

/** Whether the day is past, or comes in less than so many days. */
export const isDue = (date: string, days: number): boolean => (dDiff(date) ?? Infinity) < days;

/** Whether the day comes within a month. One that is past doesn't. */
export function isNear(date: string): boolean {
  const days = dDiff(date);
  return days !== null && days >= 0 && days <= 30;
}

/** Whether the day is no older than the last so many, today among them. */
export const isRecent = (date: string, days: number): boolean => (dDiff(date) ?? 0) > -days;

/** Whether a term would end before it begins. */
export function isReversed(from: string, to: string): boolean {
  const [first, last] = [parseRu(from), parseRu(to)];
  return !!first && !!last && last < first;
}

/** The `check` of types whose records have a term: it may not end before it begins. */
export const termErr = ({ from, to }: { from: string; to: string }): { to: string } | undefined =>
  isReversed(from, to) ? { to: 'Дата окончания раньше даты начала' } : undefined;
