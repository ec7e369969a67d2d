import { A, btn, html, ic, type Markup, menuHTML, openPop, toast } from '#kit';
import {
  type AnyField,
  asksMore,
  bulkFields,
  can,
  changeSelected,
  cnt,
  DB,
  deleteSelected,
  ENT,
  idOf,
  onRecord,
  optionOf,
  setMark,
  xExport,
  xlRows,
  xOpts,
} from '#records';
import { selected } from '#records/list/selection/selected.ts';
import { mRender } from '../../shell/render.ts';
import { mList, onList, type PhoneList } from './state.ts';

/** How many records are ticked, as far as they are still there. */
export const ticked = (list: PhoneList): number => selected(list).length;

function isAll(list: PhoneList): boolean {
  const rows = xlRows(list);
  return rows.length > 0 && rows.every((r) => list.sel.has(idOf(list.type, r)));
}

/** The field that says how things stand with the records, where it can be set in several at once. */
const bulkStatus = (type: string): AnyField | undefined => bulkFields(type).find(({ k }) => k === ENT[type]!.status?.k);

export const allLabel = (list: PhoneList): string => (isAll(list) ? 'Снять' : 'Все');

/** Ticks all records that the list shows, however many that are, or none. */
export const allButton = (list: PhoneList): Markup =>
  btn(allLabel(list), { a: 'mxSelAll', cls: 'ghost', data: { t: list.type } });

/** What can be done with the ticked records. */
export function bulkBar(list: PhoneList): Markup {
  const { type: t } = list;
  const { noExport, noDelete } = ENT[t]!;
  const status = bulkStatus(t);
  const isNone = !ticked(list);
  const button = (label: string, icon: string, a: string, cls = '') =>
    html`<button type="button" class="${cls}" data-a="${a}" data-t="${t}"${isNone && html` disabled`}>${ic(icon, 22)}${label}</button>`;
  return html`<div class="m-bulk">
    ${status && can(t, 'edit') && button(status.l, 'flag', 'mxBulkSt')}
    ${button('В избранное', 'star', 'mxBulkFav')}
    ${!noExport && button('Экспорт', 'download', 'mxBulkExport')}
    ${noDelete !== true && can(t, 'delete') && button('Удалить', 'trash', 'mxBulkDel', 'danger')}
    <button type="button" data-a="mxSelDone" data-t="${t}">${ic('check', 22)}Готово</button>
  </div>`;
}

function leave(list: PhoneList): void {
  list.selecting = false;
  list.sel.clear();
}

onList('mxSelOn', (list) => {
  list.selecting = true;
});

onList('mxSelDone', leave);

onRecord('mxTog', (type, id) => {
  const { sel } = mList(type);
  if (!sel.delete(id)) sel.add(id);
  mRender();
});

onList('mxSelAll', (list) => {
  if (isAll(list)) list.sel.clear();
  // What was ticked in another search stays so.
  else for (const r of xlRows(list)) list.sel.add(idOf(list.type, r));
});

A.mxBulkSt = (button) => {
  const { t = '' } = button.dataset;
  const f = bulkStatus(t)!;
  const items = xOpts(f).map(([v, label]) => ({ label, a: 'mxBulkStSet', data: { t, v }, disabled: asksMore(t, v) }));
  const why = items.some(({ disabled }) => disabled)
    ? '. Статусы, для которых нужны подробности, меняются по одной записи'
    : '';
  const head = html`<b>${f.l}</b><br>Выбрано: ${cnt(t, ticked(mList(t)))}${why}`;
  openPop(button, menuHTML([{ head }, ...items]));
};

onList('mxBulkStSet', (list, { dataset: { v } }) => {
  const { type: t } = list;
  const f = bulkStatus(t)!;
  const [value, label] = optionOf(f, v)!;
  changeSelected(list, f, value, (n, barred) => {
    // Where nothing has changed, another status may be chosen for the same records.
    if (n) leave(list);
    return `${n ? `${label}: ${cnt(t, n)}` : 'Ничего не изменилось'}${barred ? `, ${barred} пропущено по правилам перехода` : ''}`;
  });
});

onList('mxBulkFav', (list) => {
  const { type: t } = list;
  const ids = selected(list).map((r) => idOf(t, r));
  for (const id of ids) {
    setMark(t, id, 'fav', true);
    DB.save(t, id, []);
  }
  leave(list);
  toast(`${cnt(t, ids.length)} в избранном`);
});

onList('mxBulkExport', (list) => {
  xExport(list, 'sel', 'csv');
  leave(list);
});

A.mxBulkDel = ({ dataset: { t = '' } }) => {
  const list = mList(t);
  deleteSelected(list, () => leave(list));
};
