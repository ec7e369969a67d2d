/*
 * Lets a person order a list, from the head of a column or from a menu under the toolbar's button.
 * Both ways end in `list.sort`, a column's key with a direction, or null for the default order.
 * What is shown as chosen comes from `sortNow`, which gives the order in force.
 */
import { A, btn, html, type Markup, menuHTML, openPop, seg } from '#kit';
import { ENT } from '../../descriptor/registry.ts';
import { sortNow, xAllCols, xColDef, xCols } from '../pipeline/columns.ts';
import { listAction, xvRefreshFirst } from '../refresh.ts';
import { xl } from '../state.ts';

const MOST = 14;

export function sortButton(type: string): Markup {
  const sort = sortNow(xl(type));
  const label = sort ? `${xColDef(type, sort.k).l} ${sort.dir === 'desc' ? '↓' : '↑'}` : 'Сортировка';
  return btn(label, { a: 'xlSortMenu', icon: 'sort', title: 'Сортировка', data: { t: type } });
}

A.xlSortMenu = (button) => {
  const type = button.dataset.t!;
  const { F } = ENT[type]!;
  const list = xl(type);
  const sort = sortNow(list);
  // Shown columns come first, then the type's others; the Set keeps a repeated key at its first
  // place, so the cut at 14 drops columns from the end.
  const keys = [...new Set([...xCols(list).map(({ k }) => k), ...xAllCols(type)])];
  const columns = keys.map((k) => xColDef(type, k)).filter(({ k, sv }) => F[k] || sv);
  const items = columns
    .slice(0, MOST)
    .map(({ k, l }) => ({ label: l, a: 'xlSortSet', data: { t: type, k }, check: k === sort?.k }));
  const directions = [
    ['asc', 'По возрастанию'],
    ['desc', 'По убыванию'],
  ] as const;
  const menu = menuHTML([{ head: 'Сортировать по' }, ...items, 'sep']);
  openPop(button, html`${menu}${seg(directions, sort?.dir ?? 'asc', 'xlSortDir', { t: type })}`, { w: 260 });
};

/** A click on a column's head: up, then down, then back to the order of the view or the type. */
listAction(
  'xlSort',
  (list, { dataset: { k = '' } }) => {
    // An order may be in force while `list.sort` is unset. If that is this column descending,
    // there is nothing to take back, so the click turns it to ascending.
    const now = sortNow(list);
    if (now?.k !== k) list.sort = { k, dir: 'asc' };
    else if (now.dir === 'asc') list.sort = { k, dir: 'desc' };
    else list.sort = list.sort ? null : { k, dir: 'asc' };
  },
  'keep',
  xvRefreshFirst,
);

listAction(
  'xlSortSet',
  (list, { dataset: { k = '' } }) => {
    list.sort = { k, dir: sortNow(list)?.dir ?? 'asc' };
  },
  'keep',
);

listAction(
  'xlSortDir',
  (list, { dataset: { v } }) => {
    // Without an order in force, the direction applies to the first shown column.
    list.sort = { k: sortNow(list)?.k ?? xCols(list)[0].k, dir: v === 'desc' ? 'desc' : 'asc' };
  },
  'keep',
);
