/*
 * Builds the toolbar above a list out of the search field, the filter button with its count, and
 * buttons that depend on display mode, rights and options. Pressing reload puts the list into a
 * waiting state, then refreshes the screen and reports it.
 */
import { btn, html, ibtn, type Markup, toast } from '#kit';
import { refresh } from '#shell';
import { ENT } from '../../descriptor/registry.ts';
import { can } from '../../engine/rights.ts';
import { createButton } from '../create.ts';
import { listAction } from '../refresh.ts';
import { xl } from '../state.ts';
import { xFlCount } from './chips.ts';
import { groupButton } from './grouping.ts';
import { modeNow, modesHTML } from './modes.ts';
import { searchHTML } from './search.ts';
import { sortButton } from './sorting.ts';

/** The line above a list: search, filters, order, display and what can be done with the whole of it. */
export function xvTools(type: string): Markup {
  const d = ENT[type]!;
  const { options = {} } = xl(type);
  // Grouping and the choice of columns are offered in table mode alone.
  const table = modeNow(type) === 'table';
  const filters = xFlCount(type);
  const button = (icon: string, action: string, title: string) => ibtn(icon, action, title, { data: { t: type } });
  return html`<div class="tools">
    ${searchHTML(type)}
    <div role="toolbar" focusgroup="toolbar">
    ${btn(html`Фильтры${filters > 0 && html` <span class="cnt">${filters}</span>`}`, {
      a: 'xlFilters',
      icon: 'filter',
      cls: filters ? 'on' : '',
      title: 'Фильтры',
      data: { t: type },
    })}
    ${table && groupButton(type)}
    ${sortButton(type)}
    ${modesHTML(type)}
    <span class="icons">
      ${table && button('columns', 'xlColsMenu', 'Колонки и плотность')}
      ${button('refresh', 'xlReload', 'Обновить')}
      ${!d.noImport && can(type, 'create') && button('upload', 'xImport', 'Импорт из CSV')}
      ${!d.noExport && button('download', 'xlExportMenu', 'Экспорт')}
    </span>
    ${
      !(options.noCreate || d.noCreate) &&
      createButton(type, options.createLbl ?? d.createBtn ?? 'Создать', { title: 'Создать (N)' })
    }
    </div>
  </div>`;
}

listAction('xlReload', (list, button) => {
  // The body's height is read while the rows still stand there. Until the value is cleared, the
  // list draws what `nothingHTML` gives, even when it has records.
  list.waiting = button.closest('.xv')!.querySelector('.xv-body')!.clientHeight;
  setTimeout(() => {
    // Cleared before the refresh, or the list would be drawn as waiting once more.
    list.waiting = undefined;
    refresh();
    toast('Данные обновлены');
  }, 420);
});
