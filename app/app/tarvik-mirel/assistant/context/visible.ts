import { digits } from '#kit';
import { type AnyField, can, ENT, type Row, xRows } from '#records';
import { isSensitive } from '#records/fields/sensitive.ts';

// What a language model may see: as much as the user, but for what isn't meant for anybody outside.

/** What stands in place of a value that the model doesn't see. */
export const HIDDEN = '[скрыто]';

/** Secrets and keys, pay, addresses, phones, and the taxpayer numbers of people, which have twelve digits. */
export const isHidden = (f: AnyField, value: unknown, r: Row): boolean =>
  f.t === 'secret' ||
  f.t === 'phone' ||
  f.k === 'addr' ||
  f.csv === false ||
  isSensitive(f, r) ||
  (f.t === 'bin' && digits(value).length === 12);

/** The records of a type that the model doesn't hear of at all. */
const UNTOLD: Record<string, ((r: Row) => boolean) | undefined> = {
  // Who is ill is told to nobody.
  leave: ({ type }) => type === 'sick',
};

/** Whether there is such a type of record, and the user may see some. */
export const lmOkT = (type: string): boolean => Object.hasOwn(ENT, type) && can(type, 'view');

export const isTold = (type: string, r: Row): boolean => can(type, 'view', r) && !UNTOLD[type]?.(r);

export function lmRows(type: string): readonly Row[] {
  const untold = UNTOLD[type];
  return untold ? xRows(type).filter((r) => !untold(r)) : xRows(type);
}
