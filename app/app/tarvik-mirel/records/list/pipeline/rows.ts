import type { View } from '../../descriptor/descriptor.ts';
import type { Row } from '../../descriptor/field.ts';
import { attempt } from '../../engine/attempt.ts';
import { xShown } from '../../engine/rows.ts';
import { xl } from '../state.ts';
import { sortNow, xSysView } from './columns.ts';
import { xFlMatch } from './criteria.ts';
import { inGroups } from './groups.ts';
import { inOrder } from './order.ts';
import { type Entry, searchEntries } from './search.ts';

/** What a list has worked out about its records. */
interface Known {
  /** The records that belong to it. */
  base: Row[];
  /** How many of them each view of the type holds. */
  counts: Map<string, number>;
  /** What it shows without a search, and all that this depends on. */
  whole?: { by: string; rows: Row[] };
  /** What the last search has found of that. */
  found?: { q: string; entries: Entry[]; rows: Row[] };
}

const lists = new Map<string, Known>();

/**
 * Forgets what a list knows. `xView` does it, so that this is all there is to staleness:
 * whoever changes records ends with a redraw of the screen, and a redraw asks for `xView`.
 * Whoever reads a list that may be on no screen calls this first.
 */
export const forget = (type: string): boolean => lists.delete(type);

function known(type: string): Known {
  let list = lists.get(type);
  if (!list) {
    const { base = () => true } = xl(type).options ?? {};
    list = { base: xShown(type).filter((r) => base(r as never)), counts: new Map() };
    lists.set(type, list);
  }
  return list;
}

/** The records that belong to the list, before its view, search and filters. */
export const xBase = (type: string): Row[] => known(type).base;

/** How many records a view of the type holds. */
export function viewCount(type: string, { id, f }: View<Row>): number {
  const { base, counts } = known(type);
  if (!f) return base.length;
  let count = counts.get(id);
  if (count === undefined) {
    count = 0;
    for (const r of base) if (attempt(() => f(r))) count++;
    counts.set(id, count);
  }
  return count;
}

/** The records in order, as far as the view and the filters let them through. */
function sorted(type: string, base: Row[]): Row[] {
  const { fl, view, grp } = xl(type);
  const sort = sortNow(type);
  const inSort = sort ? inOrder(type, base, sort) : base;
  const inGroup = grp ? [...inGroups(type, inSort, grp).values()].flat() : inSort;
  const inView = xSysView(type, view)?.f;
  const filters = Object.entries(fl);
  if (!inView && !filters.length) return inGroup;
  return inGroup.filter(
    (r) => (!inView || attempt(() => inView(r))) && filters.every(([k, c]) => xFlMatch(type, r, k, c)),
  );
}

/** The records that the list shows without a search. */
function wholeRows(type: string): Row[] {
  const { fl, view, grp } = xl(type);
  const list = known(type);
  const by = JSON.stringify([sortNow(type), grp, view, fl]);
  if (list.whole?.by !== by) {
    list.whole = { by, rows: sorted(type, list.base) };
    list.found = undefined;
  }
  return list.whole.rows;
}

const searchOf = (type: string): string => xl(type).q.trim().toLowerCase();

function find(entries: readonly Entry[], q: string): Entry[] {
  const words = q.split(/\s+/);
  return entries.filter(({ text }) => words.every((word) => text.includes(word)));
}

/** What was found until now, where a further letter only narrows that. */
function foundBefore(type: string, q: string): Entry[] | undefined {
  const { found } = known(type);
  return found && q.startsWith(found.q) ? found.entries : undefined;
}

/** The first records that the list shows. Where a search finds many, that takes no time. */
export function firstRows(type: string, count: number): Row[] {
  const rows = wholeRows(type);
  const q = searchOf(type);
  if (!q) return rows.slice(0, count);
  const before = foundBefore(type, q);
  const part = (from: number, to: number) => before?.slice(from, to) ?? searchEntries(type, rows.slice(from, to));
  const found: Entry[] = [];
  for (let i = 0; i < (before ?? rows).length && found.length < count; i += 100)
    found.push(...find(part(i, i + 100), q));
  return found.slice(0, count).map(({ r }) => r);
}

/** The records that the list shows, in order, on all its pages. */
export function xlRows(type: string): Row[] {
  const all = wholeRows(type);
  const q = searchOf(type);
  if (!q) return all;
  const list = known(type);
  if (list.found?.q !== q) {
    const entries = find(foundBefore(type, q) ?? searchEntries(type, all), q);
    list.found = { q, entries, rows: entries.map(({ r }) => r) };
  }
  return list.found.rows;
}
