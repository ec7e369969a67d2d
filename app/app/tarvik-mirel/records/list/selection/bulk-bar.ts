/*
 * Draws the bar of actions for the ticked records of a list and runs two of those actions, the
 * type's own and deletion. The bar is built from the size of the list's selection and from the
 * user's rights, and each button carries the type in its data, by which a click finds the same
 * list state again. Deletion goes through checks and a question before the selection is emptied.
 */
import { A, btn, fmx, html, ibtn, type Markup, plural, toast } from '#kit';
import { cntAcc, ENT } from '../../descriptor/registry.ts';
import { guard } from '../../engine/allow.ts';
import { idOf } from '../../engine/lookup.ts';
import { can } from '../../engine/rights.ts';
import { TRASH_SIZE } from '../../engine/trash.ts';
import type { List } from '../pipeline/list.ts';
import { askDelete, deleteConfirmed, isKept, keptMsg, trashPlace } from '../row/delete.ts';
import { xl } from '../state.ts';
import { bulkFields } from './bulk-change.ts';
import { selected } from './selected.ts';

/** The type's own actions on several records, as far as the user may do them. */
const actions = (type: string) => (ENT[type]!.bulk ?? []).filter(({ perm = 'edit' }) => can(type, perm));

/** What can be done with the selected records; `count` is the number of rows in the list. */
export function xvBulk(type: string, count: number): Markup {
  // Only `true` takes the delete button away; any other value of `noDelete` leaves it to the
  // user's rights.
  const { noExport, noDelete } = ENT[type]!;
  const { size } = xl(type).sel;
  const about = `${fmx(size)} ${plural(size, 'выбрана', 'выбрано', 'выбрано')}`;
  const button = (label: string, icon: string, a: string, data = {}) =>
    btn(label, { a, icon, cls: 'sm', data: { t: type, ...data }, about });
  return html`<div class="bulk"${size === 0 && html` hidden`}>
    <b>${about}</b>
    <div class="strip grow">
      ${count > size && html`<button type="button" class="link" data-a="xlSelAll" data-t="${type}">Выбрать все ${fmx(count)}</button>`}
      ${can(type, 'edit') && bulkFields(type).length > 0 && button('Изменить', 'edit', 'xlBulkSet')}
      ${actions(type).map(({ l, icon }, i) => button(l, icon, 'xlBulkRun', { i }))}
      ${!noExport && button('Экспорт', 'download', 'xlExport', { scope: 'sel', fmt: 'csv' })}
      ${noDelete !== true && can(type, 'delete') && button('Удалить', 'trash', 'xlBulkDel')}
    </div>
    ${ibtn('x', 'xlSelNone', 'Снять выделение', { cls: 'ghost sm', s: 16, data: { t: type } })}
  </div>`;
}

// `i` is a place among the permitted actions, not in `bulk` itself, so the same filter has to run
// here as when the bar was drawn. If the second of three actions isn't permitted, the third has
// `i` 1.
A.xlBulkRun = (button) => {
  const { t = '', i } = button.dataset;
  return actions(t)[Number(i)]?.run(selected(xl(t)), button);
};

/** Deletes the records that are ticked in a list, after a question; `agreed` runs once the person has said yes. */
export function deleteSelected(list: List, agreed = () => {}): void {
  const { type: t, sel } = list;
  if (!sel.size || !guard(t, 'delete')) return;
  // Kept records are taken out before the question: with 5 ticked and 2 kept, it asks about 3 and
  // opens with the message on kept ones. If nothing remains, only that message is shown.
  const kept = selected(list)
    .filter((r) => isKept(t, r))
    .map((r) => idOf(t, r));
  const ids = [...sel].filter((id) => !kept.includes(id));
  if (!ids.length) return void toast(keptMsg(t), 'warn');
  const text =
    ids.length > TRASH_SIZE
      ? `В корзину поместятся только ${TRASH_SIZE} записей. Остальные можно вернуть лишь сразу, кнопкой «Отменить».`
      : `Записи переместятся в корзину. Их можно восстановить в течение 30 дней: ${trashPlace()}.`;
  // `ids` is an array of its own, so emptying the selection first doesn't touch what is then
  // deleted.
  askDelete(t, ids, cntAcc(t, ids.length), kept.length ? `${keptMsg(t)}. ${text}` : text, () => {
    sel.clear();
    agreed();
    deleteConfirmed(t, ids);
  });
}

A.xlBulkDel = ({ dataset: { t = '' } }) => deleteSelected(xl(t));
