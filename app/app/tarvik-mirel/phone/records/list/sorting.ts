/*
 * Shows what a list is sorted by and lets the user change it. The button opens a menu of sortable
 * columns, and a choice there writes `list.sort`, after which `onList` draws the screen again. The
 * current order is read through `sortNow` each time, so button, menu and the change of direction
 * agree.
 */
import { A, btn, html, type Markup, menuHTML, openPop } from '#kit';
import { ENT, type ListColumn, sortNow, xColDef } from '#records';
import { mList, onList, type PhoneList } from './state.ts';

/** Columns in which the largest or latest comes first. */
const isNumeric = ({ num, f }: ListColumn): boolean => num || f?.t === 'date' || f?.t === 'range';

/** What a list can be sorted by. */
const sortable = (type: string): ListColumn[] =>
  ENT[type]!.cols.map(({ k }) => xColDef(type, k)).filter(
    ({ sv, f }) => sv || (f && !f.sens && !['secret', 'lines', 'check', 'tags', 'users'].includes(f.t)),
  );

/** Says what the list is sorted by, and changes it. */
export function sortButton(list: PhoneList): Markup | undefined {
  const sort = sortNow(list);
  // With no order in force there is nothing to name, and the button is left out.
  if (!sort) return;
  const { l } = xColDef(list.type, sort.k);
  const after = sort.dir === 'desc' ? 'arrowd' : 'arrowu';
  return btn(l, { a: 'mxSort', cls: 'ghost', after, title: 'Сортировка', data: { t: list.type } });
}

A.mxSort = (button) => {
  const { t = '' } = button.dataset;
  const sort = sortNow(mList(t));
  const items = sortable(t).map((column) => {
    const isNow = column.k === sort?.k;
    const ways = isNumeric(column) ? ['по возрастанию', 'по убыванию'] : ['от А до Я', 'от Я до А'];
    // `Number` turns the direction into an index: ascending is 0, descending is 1. Other columns
    // get `false` and so no second line.
    const sub = isNow && ways[Number(sort.dir === 'desc')];
    return { label: column.l, sub, a: 'mxSortSet', data: { t, k: column.k }, check: isNow };
  });
  const head = html`<b>Сортировка</b><br>Нажмите ещё раз, чтобы сменить направление`;
  openPop(button, menuHTML([{ head }, ...items]));
};

onList('mxSortSet', (list, { dataset: { k = '' } }) => {
  const now = sortNow(list);
  // The current column flips its direction. Another one starts with its natural order: a date
  // column descending, latest first, and a plain text column ascending.
  const isDown = now?.k === k ? now.dir === 'asc' : isNumeric(xColDef(list.type, k));
  list.sort = { k, dir: isDown ? 'desc' : 'asc' };
});
