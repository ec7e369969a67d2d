import { giveWay, once, sameItems, soundsLike } from '#kit';
import type { AnyField, Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { attempt } from '../../engine/attempt.ts';
import { xPlain } from '../../engine/plain.ts';
import { isSensitive } from '../../fields/sensitive.ts';

const texts = (value: unknown): unknown =>
  value && typeof value === 'object' ? Object.values(value).map(texts).join(' ') : value;

/** Reads what a field lets its records be found by. */
export function searchReader(f: AnyField): (r: Row) => unknown {
  if (f.sens) {
    const read = searchReader({ ...f, sens: undefined });
    return (r) => (isSensitive(f, r) ? '' : read(r));
  }
  // A select among thousands of records holds the name of one, which needn't be looked for.
  const isName = f.t === 'select' && f.vkey;
  if (isName || !['select', 'ref', 'biz'].includes(f.t)) return (r) => texts(r[f.k]);
  const name = (value: unknown, r?: Row) => (value == null ? value : xPlain(f, value, r));
  if (typeof f.opts === 'function') return (r) => name(r[f.k], r);
  const nameOf = once((value) => name(value));
  return (r) => nameOf(r[f.k]);
}

/** A record with all that it can be found by, in lower case. */
export interface Entry {
  r: Row;
  text: string;
}

/** The entries that were made, and what each text is made of: to see that it still holds is quick. */
const known = new WeakMap<Row, Entry & { parts: unknown[] }>();

function readersOf(type: string): ((r: Row) => unknown)[] {
  const { search, fields, key } = ENT[type]!;
  const shown = fields.filter(({ t, sens }) => sens !== true && t !== 'secret' && t !== 'bool' && t !== 'range');
  return search ? [(r) => attempt(() => search(r))] : [...shown.map(searchReader), (r) => r[key]];
}

export function searchEntries(type: string, rows: readonly Row[], readers = readersOf(type)): Entry[] {
  return rows.map((r) => {
    const parts = readers.map((read) => read(r));
    const before = known.get(r);
    if (before && sameItems(before.parts, parts)) return before;
    const entry = { r, text: parts.join(' ').toLowerCase(), parts };
    known.set(r, entry);
    return entry;
  });
}

/** The entries in which all words of a search stand, which is in lower case. */
export function findEntries(entries: readonly Entry[], q: string): Entry[] {
  const words = q.split(/\s+/).map(soundsLike);
  return entries.filter(({ text }) => words.every((isIn) => isIn(text)));
}

/** So many take a few milliseconds. Between two, what is known of other tables is forgotten. */
const PIECE = 500;

/** `searchEntries` piece by piece, so that many thousands of records don't hold up the page. */
export async function* searchPieces(type: string, rows: readonly Row[]): AsyncGenerator<Entry[]> {
  const readers = readersOf(type);
  for (let at = 0; at < rows.length; at += PIECE) {
    await giveWay();
    yield searchEntries(type, rows.slice(at, at + PIECE), readers);
  }
}

export const xSearchText = (type: string, r: Row): string => searchEntries(type, [r])[0].text;
