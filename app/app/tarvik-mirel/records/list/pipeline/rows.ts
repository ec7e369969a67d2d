import type { View } from '../../descriptor/descriptor.ts';
import type { Row } from '../../descriptor/field.ts';
import { xShown } from '../../engine/rows.ts';
import { XVOPT } from '../options.ts';
import { xl } from '../state.ts';
import { sortNow, xSysView } from './columns.ts';
import { xFlMatch } from './criteria.ts';
import { inGroups } from './groups.ts';
import { inOrder } from './order.ts';
import { xSearchText } from './search.ts';

/** What a list has worked out about its records. */
interface Known {
  /** The records that belong to it. */
  base: Row[];
  /** How many of them each view of the type holds. */
  counts: Map<string, number>;
  texts: Map<Row, string>;
  /** The rows of the last search, and everything but the search that they depend on. */
  last?: { rest: string; q: string; rows: Row[] };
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
    const { base = () => true } = XVOPT[type] ?? {};
    list = { base: xShown(type).filter((r) => base(r as never)), counts: new Map(), texts: new Map() };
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
    for (const r of base) if (f(r)) count++;
    counts.set(id, count);
  }
  return count;
}

/** The records that the list shows, in order, on all its pages. */
export function xlRows(type: string): Row[] {
  const { q, fl, view, grp } = xl(type);
  const list = known(type);
  const search = q.trim().toLowerCase();
  const sort = sortNow(type);
  const rest = JSON.stringify([sort, grp, view, fl]);
  let { last } = list;
  if (last?.rest !== rest || !search.startsWith(last.q)) {
    const sorted = sort ? inOrder(type, list.base, sort) : list.base;
    const grouped = grp ? [...inGroups(type, sorted, grp).values()].flat() : sorted;
    const inView = xSysView(type, view)?.f;
    const filters = Object.entries(fl);
    const passes = (r: Row) => (!inView || inView(r)) && filters.every(([k, c]) => xFlMatch(type, r, k, c));
    last = { rest, q: '', rows: inView || filters.length ? grouped.filter(passes) : grouped };
  }
  // Every further letter is looked for only where those before it were found.
  if (search !== last.q) {
    const { texts } = list;
    for (const r of last.rows) if (!texts.has(r)) texts.set(r, xSearchText(type, r));
    const words = search.split(/\s+/);
    const found = (r: Row) => words.every((word) => texts.get(r)!.includes(word));
    last = { rest, q: search, rows: last.rows.filter(found) };
  }
  list.last = last;
  return last.rows;
}
