import { compareKeys, parseRu } from '#kit';
import type { Sort } from '../../descriptor/descriptor.ts';
import type { Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { xPlain } from '../../engine/plain.ts';
import { xOpts } from '../../fields/options.ts';

type Key = number | string;

/** How a column sorts. `read` gives what a record holds, `key` turns that into a number or a text. */
interface Sorting {
  read(r: Row): unknown;
  key(value: unknown): Key;
}

const text = (value: unknown): string => String(value ?? '').toLowerCase();
/** Records without a number come first, those without a date last. */
const number = (value: unknown): number => (value == null || value === '' ? -Infinity : Number(value) || 0);
const time = (value: unknown): number => parseRu(value)?.getTime() ?? Infinity;

function sorting(type: string, k: string): Sorting {
  const d = ENT[type]!;
  const f = d.F[k];
  const { sv } = d.cols.find((column) => column.k === k) ?? {};
  const read = (r: Row) => r[k];
  if (sv) return { read: sv, key: (value) => (typeof value === 'number' ? value : text(value)) };
  switch (f?.t) {
    case 'money':
    case 'number':
    case 'pct':
    case 'range':
      return { read, key: number };
    case 'date':
      return { read, key: time };
    case 'bool':
      return { read: (r) => !!r[k], key: Number };
    case 'select': {
      const place = (value: unknown, r?: Row) => {
        const at = xOpts(f, r).findIndex(([option]) => String(option) === String(value));
        return at < 0 ? 999 : at;
      };
      return typeof f.opts === 'function' ? { read: (r) => place(r[k], r), key: Number } : { read, key: place };
    }
    case 'ref':
    case 'biz':
      return { read: (r) => r[k] && xPlain(f, r[k], r), key: text };
    default:
      return { read: (r) => (typeof r[k] === 'object' ? String(r[k] ?? '') : r[k]), key: text };
  }
}

/** What a record is sorted by in a column. */
export function xSortVal(type: string, k: string, r: Row): Key {
  const { read, key } = sorting(type, k);
  return key(read(r));
}

/** Numbers by which the values are sorted: they themselves, or else their places among all that occur. */
function places(values: readonly unknown[], key: (value: unknown) => Key): number[] {
  if (values.every((value) => typeof value === 'number')) return values.map(key) as number[];
  const keys = new Map([...new Set(values)].map((value) => [value, key(value)]));
  const order = new Map([...new Set(keys.values())].sort(compareKeys).map((one, i) => [one, i]));
  const place = new Map([...keys].map(([value, one]) => [value, order.get(one)!]));
  return values.map((value) => place.get(value)!);
}

/** Orders that were worked out, each with all that it came from. */
const orders = new Map<string, { rows: Row[]; values: unknown[]; sorted: Row[] }>();

const same = (a: readonly unknown[], b: readonly unknown[]): boolean =>
  a.length === b.length && a.every((value, i) => value === b[i]);

/**
 * The rows sorted by a column; equal ones keep their order.
 * An order is used again as long as the same rows hold the same values, which is quick to see.
 */
export function inOrder(type: string, rows: Row[], { k, dir }: Sort): Row[] {
  const { read, key } = sorting(type, k);
  const values = rows.map(read);
  const name = `${type} ${k} ${dir}`;
  const known = orders.get(name);
  if (known && same(known.rows, rows) && same(known.values, values)) return known.sorted;
  const at = places(values, key);
  const sign = dir === 'desc' ? -1 : 1;
  const sorted = rows
    .map((_, i) => i)
    .sort((a, b) => sign * (at[a] - at[b]))
    .map((i) => rows[i]);
  orders.set(name, { rows, values, sorted });
  return sorted;
}
