import { compareKeys, groupBy } from '#kit';
import type { Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { xSortVal } from './order.ts';

/** What a record is grouped by, as text; an empty one where it holds nothing. */
export const groupOf = (type: string, k: string, r: Row): string =>
  ENT[type]!.F[k]?.t === 'bool' ? String(!!r[k]) : String(r[k] ?? '');

/** The rows by groups, in the order of the field that they share. */
export function inGroups(type: string, rows: readonly Row[], k: string): Map<string, Row[]> {
  const groups = [...groupBy(rows, (r) => groupOf(type, k, r))];
  const key = ([, [first]]: (typeof groups)[number]) => xSortVal(type, k, first);
  return new Map(groups.sort((a, b) => compareKeys(key(a), key(b))));
}
