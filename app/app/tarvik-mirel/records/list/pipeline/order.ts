import { compareKeys, groupBy, once, parseRu, sameItems } from '#kit';
import type { Sort } from '../../descriptor/descriptor.ts';
import type { AnyField, Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { attempt } from '../../engine/attempt.ts';
import { serial } from '../../engine/ids.ts';
import { xPlain } from '../../engine/plain.ts';
import { xOpts } from '../../fields/options.ts';

type Key = number | string;

const keyOf = (value: unknown): Key => (typeof value === 'number' ? value : String(value ?? '').toLowerCase());

/** Records without a number come first, those without a date last. */
const number = (value: unknown): number => (value == null || value === '' ? -Infinity : Number(value) || 0);
const time = (value: unknown): number => parseRu(value)?.getTime() ?? Infinity;

function place(f: AnyField, value: unknown, r?: Row): number {
  const at = xOpts(f, r).findIndex(([option]) => String(option) === String(value));
  return at < 0 ? 999 : at;
}

/** Reads what the records are sorted by in a column. */
function reader(type: string, k: string): (r: Row) => Key {
  const d = ENT[type]!;
  const f = d.F[k];
  const { sv } = d.cols.find((column) => column.k === k) ?? {};
  if (sv) return (r) => keyOf(attempt(() => sv(r)));
  switch (f?.t) {
    case 'money':
    case 'number':
    case 'pct':
    case 'range':
      return (r) => number(r[k]);
    case 'date': {
      const timeOf = once(time);
      return (r) => timeOf(r[k]);
    }
    case 'bool':
      return (r) => Number(!!r[k]);
    case 'select': {
      if (typeof f.opts === 'function') return (r) => place(f, r[k], r);
      const placeOf = once((value: unknown) => place(f, value));
      return (r) => placeOf(r[k]);
    }
    case 'ref':
    case 'biz': {
      const nameOf = once((value: unknown) => keyOf(value && xPlain(f, value)));
      return (r) => nameOf(r[k]);
    }
    default:
      // Numbers are put in order much quicker than texts.
      if (k === d.key && typeof d.newId === 'string') return (r) => Number(serial(String(r[k]))[1] ?? 0);
      return (r) => String(r[k] ?? '').toLowerCase();
  }
}

/** What a record is sorted by in a column. */
export const xSortVal = (type: string, k: string, r: Row): Key => reader(type, k)(r);

/** The texts of each column that was sorted by, in order. */
const texts = new Map<string, Key[]>();

/** Puts different keys of a column in order. */
function ordered(column: string, keys: Key[]): Key[] {
  if (keys.every((key) => typeof key === 'number')) return [...new Float64Array(keys as number[]).sort()];
  // Comparing texts takes long. What is in order but for a few takes few comparisons.
  const now = new Set(keys);
  let sorted = texts.get(column)?.filter((key) => now.has(key)) ?? [];
  if (sorted.length < keys.length) sorted = [...new Set([...sorted, ...keys])].sort(compareKeys);
  texts.set(column, sorted);
  return sorted;
}

/** The orders that were worked out, each with all that it came from: to see that it still holds is quick. */
const orders = new Map<string, { rows: readonly Row[]; keys: Key[]; sorted: Row[] }>();

/** The rows sorted by a column; equal ones keep their order. */
export function inOrder(type: string, rows: readonly Row[], { k, dir }: Sort): Row[] {
  const keys = rows.map(reader(type, k));
  const name = `${type} ${k} ${dir}`;
  const known = orders.get(name);
  if (known && sameItems(known.rows, rows) && sameItems(known.keys, keys)) return known.sorted;
  let at = 0;
  const groups = groupBy(rows, () => keys[at++]);
  const order = ordered(`${type} ${k}`, [...groups.keys()]);
  const sorted = (dir === 'desc' ? order.toReversed() : order).flatMap((key) => groups.get(key)!);
  orders.set(name, { rows, keys, sorted });
  return sorted;
}
