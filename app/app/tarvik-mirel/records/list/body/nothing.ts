/*
 * Fills the place of the rows when a list has none to show. While the list waits, a skeleton
 * stands there. After that, the records before view, search and filters decide: if there are some,
 * the criteria hide them, and if there are none, the type's own texts invite a first record.
 */
import { btn, empty, html, type Markup } from '#kit';
import { ENT } from '../../descriptor/registry.ts';
import { can } from '../../engine/rights.ts';
import { createButton } from '../create.ts';
import { xBase } from '../pipeline/rows.ts';
import { xl } from '../state.ts';

const LINES = Array.from({ length: 6 }, () => html`<p><i style="width:100%;height:20px"></i></p>`);

function noRecords(type: string): Markup {
  const { icon, emptyT, emptyX, createBtn, noCreate, noImport } = ENT[type]!;
  const text = emptyX ?? `Создайте первую запись${noImport ? '' : ' или импортируйте данные из файла'}`;
  // Without the right to create, this is false, and no row of buttons is drawn.
  const buttons = can(type, 'create') && [
    !noCreate && createButton(type, createBtn ?? 'Создать', { cls: 'pri' }),
    !noImport && btn('Импорт из CSV', { a: 'xImport', icon: 'upload', data: { t: type } }),
  ];
  return empty(icon, emptyT ?? 'Пока нет записей', text, buttons && html`<div class="row">${buttons}</div>`);
}

function nothingFound(type: string): Markup {
  const { q, fl } = xl(type);
  const search = q.trim();
  const filtered = Object.keys(fl).length > 0;
  const text = search
    ? `По запросу «${search}»${filtered ? ' с учётом фильтров' : ''} записей нет`
    : 'Под выбранные фильтры не подходит ни одна запись';
  // A view alone can hide every record; both are then falsy and no button appears.
  const reset = (search || filtered) && btn('Сбросить поиск и фильтры', { a: 'xlReset', data: { t: type } });
  return empty('search', 'Ничего не найдено', text, reset);
}

/** What a list shows in place of rows: that it loads, how to begin, or how to see more again. */
export function nothingHTML(type: string): Markup {
  const list = xl(type);
  const { waiting } = list;
  // `waiting` is also the height in pixels, so 0 means not waiting.
  if (waiting) return html`<div class="skeleton" aria-busy="true" style="height:${waiting}px">${LINES}</div>`;
  return xBase(list).length ? nothingFound(type) : noRecords(type);
}
