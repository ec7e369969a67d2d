import { parseRu } from '#kit';

/** A date in any form that reads as one; nothing means now. */
export type When = Date | string | number | null;

export function dateOf(when?: When): Date {
  const date = parseRu(when) ?? new Date(String(when));
  return Number.isNaN(date.getTime()) ? new Date() : date;
}
