import type { AnyField, Row, RowOf } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';

/** What is known of a type's records for the moment: any section may change a table by hand, so nothing is kept longer. */
const moments = new Map<string, { asked: number; index?: Map<string, Row> }>();

/** From so many questions on, an index is quicker than going through the table. */
const MANY = 5;

/** The record's id as text, the form in which ids are compared everywhere. */
export const idOf = (type: string, r: Row): string => String(r[ENT[type]!.key]);

/** The record of that id, or null. */
export function xGet<T extends string>(type: T, id: unknown): RowOf<T> | null;
export function xGet(type: string, id: unknown): Row | null {
  const d = ENT[type];
  if (!d) return null;
  const rows = d.rows();
  let moment = moments.get(type);
  if (!moment) {
    moment = { asked: 0 };
    moments.set(type, moment);
    queueMicrotask(() => forgetIds(type));
  }
  const wanted = String(id);
  if (moment.asked++ < MANY) return rows.find((r) => String(r[d.key]) === wanted) ?? null;
  let { index } = moment;
  // Records come and go at the ends of a table, so these tell whether the index still fits it.
  if (index) for (const r of [rows[0], rows[rows.length - 1]]) if (r) index.set(String(r[d.key]), r);
  if (index?.size !== rows.length) {
    index = new Map(rows.toReversed().map((r) => [String(r[d.key]), r]));
    moment.index = index;
  }
  return index.get(wanted) ?? null;
}

/** To be called when a record's id itself has changed. */
export const forgetIds = (type: string): boolean => moments.delete(type);

/** For references that keep a name in place of the id: a type's records by the texts of such a field. */
const names = new Map<string, { rows: number; fields: Map<string, Map<string, Row>> }>();

/** To be called when a record's fields have changed. */
export const forgetNames = (type: string): boolean => names.delete(type);

/** The first record that has the value in that field. */
function named(type: string, key: string, value: unknown): Row | undefined {
  const rows = ENT[type]!.rows();
  let known = names.get(type);
  if (known?.rows !== rows.length) {
    known = { rows: rows.length, fields: new Map() };
    names.set(type, known);
    queueMicrotask(() => forgetNames(type));
  }
  let index = known.fields.get(key);
  if (!index) {
    index = new Map(rows.toReversed().map((r) => [String(r[key]), r]));
    known.fields.set(key, index);
  }
  return index.get(String(value));
}

/** The record that a reference field points to, or null. */
export function xRefGet(f: Partial<AnyField>, value: unknown): Row | null {
  if (!f.ref || !ENT[f.ref] || value == null || value === '') return null;
  return (f.vkey && named(f.ref, f.vkey, value)) || xGet(f.ref, value);
}

export const xTitle = (type: string, r: Row | null | undefined): string => (r ? String(ENT[type]?.title(r) ?? '') : '');

/**
 * The record at the beginning of a message: "Сделка «Оснащение склада»". Titles with quotes of their own get no others, and
 * "Возврат ВК-118" says already what it is.
 */
export function xNamed(type: string, r: Row): string {
  const { one } = ENT[type]!;
  const title = xTitle(type, r);
  if (title.startsWith(one.split(' ')[0])) return title;
  return `${one} ${title.includes('«') ? title : `«${title}»`}`;
}

/** The record for journals: its id and title. */
export function xRef(type: string, r: Row): string {
  const id = idOf(type, r);
  const title = xTitle(type, r);
  return title.startsWith(id) ? title : `${id}, ${title}`;
}
