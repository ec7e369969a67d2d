import { S } from '#kit';
import type { Sort } from '../../descriptor/descriptor.ts';
import type { Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { XVOPT } from '../options.ts';
import { xl } from '../state.ts';
import { sortNow, xSysView } from './columns.ts';
import { xFlMatch } from './criteria.ts';
import { inOrder } from './order.ts';
import { xSearchText } from './search.ts';

/** What a list has worked out about its records. */
interface Known {
  /** The records that belong to it. */
  base: Row[];
  /** How many of them each view of the type holds. */
  counts?: Map<string, number>;
  texts: Map<Row, string>;
  /** The rows of the last search, and everything but the search that they depend on. */
  last?: { rest: string; q: string; rows: Row[] };
}

const lists = new Map<string, Known>();

/**
 * Forgets what a list knows. `xView` does it, so that this is all there is to staleness:
 * whoever changes records ends with a redraw of the screen, and a redraw asks for `xView`.
 */
export const forget = (type: string): boolean => lists.delete(type);

function known(type: string): Known {
  let list = lists.get(type);
  if (!list) {
    const d = ENT[type]!;
    const { base } = XVOPT[type] ?? {};
    const business = (r: Row) => !d.bizK || S.biz === 'all' || r[d.bizK] === S.biz || r[d.bizK] === 'all';
    list = { base: d.rows().filter((r) => business(r) && (!base || base(r as never))), texts: new Map() };
    lists.set(type, list);
  }
  return list;
}

/** The records that belong to the list, before its view, search and filters. */
export const xBase = (type: string): Row[] => known(type).base;

export function viewCount(type: string, id: string): number {
  const list = known(type);
  list.counts ??= new Map(
    ENT[type]!.views.map(({ id, f }) => [id, f ? list.base.filter((r) => f(r)).length : list.base.length]),
  );
  return list.counts.get(id) ?? list.base.length;
}

/** The records that the list shows, in order, on all its pages. */
export function xlRows(type: string): Row[] {
  const { q, fl, view, grp } = xl(type);
  const list = known(type);
  const search = q.trim().toLowerCase();
  const order = [grp && { k: grp, dir: 'asc' }, sortNow(type)].filter(Boolean) as Sort[];
  const rest = JSON.stringify([order, view, fl]);
  let { last } = list;
  if (last?.rest !== rest || !search.startsWith(last.q)) {
    const inView = xSysView(type, view)?.f;
    const filters = Object.entries(fl);
    const rows = inOrder(type, list.base, order).filter(
      (r) => (!inView || inView(r)) && filters.every(([k, c]) => xFlMatch(type, r, k, c)),
    );
    last = { rest, q: '', rows };
  }
  // Every further letter is looked for only where those before it were found.
  if (search !== last.q) {
    const words = search.split(/\s+/);
    const found = (r: Row) => {
      const text = list.texts.get(r) ?? xSearchText(type, r);
      list.texts.set(r, text);
      return words.every((word) => text.includes(word));
    };
    last = { rest, q: search, rows: last.rows.filter(found) };
  }
  list.last = last;
  return last.rows;
}
