import { digits } from '#kit';
import type { Ent } from '../descriptor/descriptor.ts';
import type { AnyField, Row } from '../descriptor/field.ts';
import { ENT, persisted } from '../descriptor/registry.ts';
import { isAwaited, RECEIVERS } from './figures/sums.ts';
import { xGet } from './lookup.ts';
import { META, mkey } from './meta.ts';
import { inTrash, TRASH } from './trash.ts';

/** A new id that no other call gives: the prefix, the time and a random tail. */
export const freshId = (prefix: string): string =>
  `${prefix}${Date.now().toString(36)}${Math.random().toString(36).slice(2, 7)}`;

function lastNumber(id: unknown, prefix: string): number {
  const text = String(id ?? '');
  // Nearly all ids are the prefix and a number, which is read ten times as fast.
  const number = text.startsWith(prefix) ? Number(text.slice(prefix.length)) : Number.NaN;
  return Number.isInteger(number) ? number : Number(/(\d+)\D*$/.exec(text)?.[1] ?? 0);
}

/** The highest number in each table, and the rows at its ends when it was read. */
const highest = new WeakMap<readonly object[], { key: string; number: number; rows: number; ends: unknown[] }>();

/** The highest number among a table's ids, each read by `numberOf`. */
function highestOf<R extends object>(
  rows: readonly R[],
  key: keyof R & string,
  numberOf: (id: unknown) => number,
): number {
  const known = highest.get(rows);
  const isAsKnown = (first?: R, last?: R) => first === known?.ends[0] && last === known?.ends[1];
  // Most tables have only got one record since, at one of their ends. A new day may bring as many, but other ones.
  const grown =
    known?.key === key &&
    rows.length === known.rows + 1 &&
    (isAsKnown(rows[1], rows.at(-1)) || isAsKnown(rows[0], rows.at(-2)));
  const unread = grown ? [rows[0], rows[rows.length - 1]] : rows;
  let number = grown ? known.number : 0;
  for (const r of unread) number = Math.max(number, numberOf(r[key]));
  highest.set(rows, { key, number, rows: rows.length, ends: [rows[0], rows.at(-1)] });
  return number;
}

/** What stands before the last number of an id, and that number: "ДГ-2026-" and "138". */
export const serial = (id: string): string[] => /^(.*?)(\d+)$/.exec(id)?.slice(1) ?? [];

/** The highest numbers that deleted records have had, by what stands before them. */
export const GONE = new Map<string, number>();

/** The id, or the next one that no deleted record has had: journals and papers still name those. */
export function unused(id: string): string {
  const [series, number] = serial(id);
  const gone = GONE.get(series);
  return gone === undefined || Number(number) > gone ? id : series + String(gone + 1).padStart(number.length, '0');
}

/** The next id of a table whose ids end in a number: `xSeq('D-', DEALS, 'id')` after D-1042 is "D-1043". */
export const xSeq = <R extends object>(prefix: string, rows: readonly R[], key: keyof R & string, width = 0): string =>
  unused(prefix + String(highestOf(rows, key, (id) => lastNumber(id, prefix)) + 1).padStart(width, '0'));

/** The same where all digits of an id make up its number: after P8-17 comes LM-818. */
export const xSeqAll = <R extends { id: string }>(prefix: string, rows: readonly R[]): string =>
  unused(prefix + (highestOf(rows, 'id', (id) => Number(digits(id))) + 1));

/** `xSeq` over the field `id`. */
export const maxId = <R extends { id: string }>(rows: readonly R[], prefix: string, width = 0): string =>
  xSeq(prefix, rows, 'id', width);

/** The id that a type gives to a new record, if it gives any. */
export function newId({ newId, rows, key }: Ent, r: Row): string | undefined {
  if (typeof newId !== 'string') return newId?.(r);
  const prefix = newId.replace(/0+$/, '');
  return xSeq(prefix, rows(), key, newId.length - prefix.length);
}

/** The same id with the next number, for when it is taken. */
const nextId = (id: string): string =>
  /\d/.test(id)
    ? id.replace(/(\d+)(\D*)$/, (_, n: string, tail: string) => String(Number(n) + 1).padStart(n.length, '0') + tail)
    : `${id}-1`;

/** Whether documents still name a record of that id, which may be gone for good. Whatever they add to it is meant for that one. */
function isNamed(type: string, id: string): boolean {
  if (!RECEIVERS.has(type)) return false;
  const { key } = ENT[type]!;
  const holds = ({ ref, items }: AnyField) => !!items && ref === type;
  const itemsOf = (fields: AnyField[], r: Row) => fields.filter(holds).flatMap(({ k }) => (r[k] ?? []) as Row[]);
  const documents = persisted().filter(({ fields }) => fields.some(holds));
  return (
    isAwaited(type, id) ||
    documents.some(({ type: t, fields, rows }) =>
      [...rows(), ...TRASH.flatMap((entry) => (entry.t === t ? [entry.r] : []))].some((r) =>
        itemsOf(fields, r).some((item) => item[key] === id),
      ),
    )
  );
}

/** Whether no record of the type has the id, had it, or could be taken for having it. */
export const isIdFree = (type: string, id: string): boolean =>
  id !== 'all' &&
  !isNamed(type, id) &&
  !xGet(type, id) &&
  !META.has(mkey(type, id)) &&
  !Object.values(ENT).some((d) => d?.persist === type && META.has(mkey(d.type, id))) &&
  !inTrash(type, id);

/** The wanted id, or the next one that is free. */
export function freeId(type: string, wanted: unknown): string {
  let id = String(wanted || freshId('X').toUpperCase());
  while (!isIdFree(type, id)) id = nextId(id);
  return id;
}
