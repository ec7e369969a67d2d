import { parseRu } from '#kit';

/** A date in any form that reads as one; nothing means now. */
export type When = Date | string | number | null;

export function dateOf(when?: When): Date {
  const date = parseRu(when) ?? new Date(String(when));
  return Number.isNaN(date.getTime()) ? new Date() : date;
}

/** "2026-09-01", by the local clock: texts of this form compare as their dates do. */
export const isoDay = (date: Date): string =>
  [date.getFullYear(), date.getMonth() + 1, date.getDate()].map((part) => String(part).padStart(2, '0')).join('-');
