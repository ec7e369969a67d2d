import { parseRu } from '#kit';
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
const number = (value: unknown): number => (value == null || value === '' ? -Infinity : Number(value));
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

const russian = new Intl.Collator('ru', { numeric: true });

/** The place of each value among all of them, worked out once for each that occurs. Equal values share a place. */
function places(values: readonly unknown[], key: (value: unknown) => Key): number[] {
  const keys = new Map(values.map((value) => [value, undefined as Key | undefined]));
  for (const value of keys.keys()) keys.set(value, key(value));
  const distinct = [...new Set(keys.values())] as Key[];
  if (distinct.every((one) => typeof one === 'number')) return values.map((value) => keys.get(value) as number);
  const order = new Map(distinct.sort((a, b) => russian.compare(String(a), String(b))).map((one, i) => [one, i]));
  return values.map((value) => order.get(keys.get(value)!)!);
}

/** Orders that were worked out, each with all that it came from. */
const orders = new Map<string, { rows: Row[]; values: unknown[][]; sorted: Row[] }>();

const same = (a: readonly unknown[], b: readonly unknown[]): boolean =>
  a.length === b.length && a.every((value, i) => value === b[i]);

/**
 * The rows in order; the first column decides, the next ones where it leaves rows equal.
 * An order is used again as long as the same rows hold the same values, which is quick to see.
 */
export function inOrder(type: string, rows: Row[], by: readonly Sort[]): Row[] {
  if (!by.length) return rows;
  const columns = by.map(({ k }) => sorting(type, k));
  const values = columns.map(({ read }) => rows.map(read));
  const name = JSON.stringify([type, by]);
  const known = orders.get(name);
  if (known && same(known.rows, rows) && known.values.every((old, i) => same(old, values[i]))) return known.sorted;

  const keys = values.map((column, i) => places(column, columns[i].key));
  const signs = by.map(({ dir }) => (dir === 'desc' ? -1 : 1));
  const compare = (a: number, b: number): number => {
    for (let i = 0; i < keys.length; i++) {
      const [x, y] = [keys[i][a], keys[i][b]];
      if (x !== y) return x < y ? -signs[i] : signs[i];
    }
    return 0;
  };
  const sorted = rows
    .map((_, i) => i)
    .sort(compare)
    .map((i) => rows[i]);
  orders.set(name, { rows, values, sorted });
  return sorted;
}
