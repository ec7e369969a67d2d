import type { Row } from '../descriptor/field.ts';
import { isEmpty } from '../fields/empty.ts';
import { idOf, xGet } from './lookup.ts';
import { xUpdate } from './operations.ts';
import { xEq } from './plain.ts';

/** A record, and how it stood before one of its fields was changed and right after that. */
export interface Changed {
  r: Row;
  before: Row;
  after: Row;
}

/**
 * Takes back the change of a field, with what the type has worked out for it. What people have `entered` for it or since
 * then stays. Returns false when the record is gone or has something newer in that field.
 */
export function takeBack(type: string, key: string, { r, before, after }: Changed, entered: Row = {}): boolean {
  const now = xGet(type, idOf(type, r));
  if (!now || !xEq(now[key], after[key])) return false;
  const keys = Object.keys({ ...before, ...now }).filter((k) => isEmpty(entered[k]));
  const values = Object.fromEntries(keys.map((k) => [k, xEq(now[k], after[k]) ? before[k] : now[k]]));
  xUpdate(type, idOf(type, now), values, { exact: true });
  return true;
}
