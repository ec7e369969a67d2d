/*
 * Draws the tabs above a list: all records and the type's own views with their counts, then the
 * saved views, each with a menu button. The tab whose id equals `list.view` is marked as pressed.
 * A save button follows only when there is something to keep.
 */
import { btn, data, fmx, html, ibtn, icIf, type Markup } from '#kit';
import type { View } from '../../descriptor/descriptor.ts';
import type { Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { viewCount } from '../pipeline/rows.ts';
import { xl } from '../state.ts';
import { xDirty } from './chips.ts';
import { xUViews, xUvChanged } from './saved-views.ts';

/** The views of a list: all records, those of the type, those that the person has saved. */
export function xvViews(type: string): Markup {
  const list = xl(type);
  const tab = (
    id: string,
    label: string,
    icon?: string,
    count?: number,
  ) => html`<button type="button" aria-pressed="${String(id === list.view)}"
    class="tab ${id === list.view && 'on'}"${data({ a: 'xlView', t: type, v: id })}>
    ${icIf(icon, 14)}${label}${count !== undefined && html`<span class="cnt">${fmx(count)}</span>`}
  </button>`;
  const saved = xUViews(type);
  const open = saved.find(({ id }) => id === list.view);
  // With a saved view open, the button appears once `xUvChanged` tells of a difference. With none
  // open, it depends on `xDirty`. Otherwise `save` is false and no button is drawn.
  const save = open ? xUvChanged(type, open) && 'Сохранить изменения' : xDirty(type) && 'Сохранить вид';
  return html`<div class="views strip" role="toolbar" focusgroup="toolbar">
    ${[{ id: 'all', l: 'Все' }, ...ENT[type]!.views].map((own: View<Row>) => tab(own.id, own.l, own.icon, viewCount(list, own)))}
    ${saved.map(
      ({ id, name }) =>
        html`<span class="saved">${tab(id, name, 'bookmark')}${ibtn('more', 'xlViewMenu', 'Действия с видом', { cls: 'ghost xs', s: 14, data: { t: type, v: id }, about: name })}</span>`,
    )}
    ${save && btn(save, { a: 'xlViewSave', icon: 'save', cls: 'ghost sm', data: { t: type } })}
  </div>`;
}
