import type { View } from '../../descriptor/descriptor.ts';
import type { Row } from '../../descriptor/field.ts';
import { attempt } from '../../engine/attempt.ts';
import { xShown } from '../../engine/rows.ts';
import { sortNow, xSysView } from './columns.ts';
import { xFlMatch } from './criteria.ts';
import { inGroups } from './groups.ts';
import type { List } from './list.ts';
import { inOrder } from './order.ts';
import { type Entry, findEntries, searchEntries } from './search.ts';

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

const lists = new WeakMap<List, Known>();

/**
 * Forgets what a list knows. `xView` does it, so that this is all there is to staleness:
 * whoever changes records ends with a redraw of the screen, and a redraw asks for `xView`.
 * Whoever reads a list that may be on no screen, or draws it without `xView`, calls this first.
 */
export const forget = (list: List): boolean => lists.delete(list);

function known(list: List): Known {
  let now = lists.get(list);
  if (!now) {
    const { base = () => true } = list.options ?? {};
    now = { base: xShown(list.type).filter((r) => base(r as never)), counts: new Map() };
    lists.set(list, now);
  }
  return now;
}

/** The records that belong to the list, before its view, search and filters. */
export const xBase = (list: List): Row[] => known(list).base;

/** How many records of the list a view of its type holds. */
export function viewCount(list: List, { id, f }: View<Row>): number {
  const { base, counts } = known(list);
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
function sorted(list: List): Row[] {
  const { type, fl, view, grp } = list;
  const base = xBase(list);
  const sort = sortNow(list);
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
function wholeRows(list: List): Row[] {
  const { fl, view, grp } = list;
  const now = known(list);
  const by = JSON.stringify([sortNow(list), grp, view, fl]);
  if (now.whole?.by !== by) {
    now.whole = { by, rows: sorted(list) };
    now.found = undefined;
  }
  return now.whole.rows;
}

const searchOf = ({ q }: List): string => q.trim().toLowerCase();

/** What was found until now, where a further letter only narrows that. */
function foundBefore(list: List, q: string): Entry[] | undefined {
  const { found } = known(list);
  return found && q.startsWith(found.q) ? found.entries : undefined;
}

/** The first records that the list shows. Where a search finds many, that takes no time. */
export function firstRows(list: List, count: number): Row[] {
  const rows = wholeRows(list);
  const q = searchOf(list);
  if (!q) return rows.slice(0, count);
  const before = foundBefore(list, q);
  const part = (from: number, to: number) => before?.slice(from, to) ?? searchEntries(list.type, rows.slice(from, to));
  const found: Entry[] = [];
  for (let i = 0; i < (before ?? rows).length && found.length < count; i += 100)
    found.push(...findEntries(part(i, i + 100), q));
  return found.slice(0, count).map(({ r }) => r);
}

/** The records that the list shows, in order, on all its pages. */
export function xlRows(list: List): Row[] {
  const all = wholeRows(list);
  const q = searchOf(list);
  if (!q) return all;
  const now = known(list);
  if (now.found?.q !== q) {
    const entries = findEntries(foundBefore(list, q) ?? searchEntries(list.type, all), q);
    now.found = { q, entries, rows: entries.map(({ r }) => r) };
  }
  return now.found.rows;
}
