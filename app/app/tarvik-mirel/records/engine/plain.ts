import type { AnyField, Row } from '../descriptor/field.ts';
import { isEmpty } from '../fields/empty.ts';
import { KIND } from '../fields/kinds.ts';

/** A value as people would write it, without markup: for the history, messages and the search. */
export function xPlain(f: AnyField | undefined, value: unknown, r: Row = {}): string {
  if (isEmpty(value)) return '—';
  return (f && KIND[f.t].plain?.(value, f, r)) ?? String(value);
}

/** Whether two values are the same to people: 5 and "5"; nothing, an empty text and an empty list. Lists are compared whole. */
export const xEq = (a: unknown, b: unknown): boolean => {
  if (isEmpty(a) || isEmpty(b)) return isEmpty(a) && isEmpty(b);
  return typeof a === 'object' || typeof b === 'object'
    ? JSON.stringify(a) === JSON.stringify(b)
    : String(a) === String(b);
};
