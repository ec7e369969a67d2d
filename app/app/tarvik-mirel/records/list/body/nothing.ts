import { btn, empty, html, type Markup } from '#kit';
import { ENT } from '../../descriptor/registry.ts';
import { can } from '../../engine/rights.ts';
import { xl } from '../state.ts';

/** What stands there while a list loads. */
export const LINES = html`<div class="skeleton" aria-busy="true">${Array.from(
  { length: 6 },
  () => html`<p><i style="width:100%;height:20px"></i></p>`,
)}</div>`;

/** What a type without records shows: how to begin. */
export function noRecords(type: string): Markup {
  const { icon, emptyT, emptyX, createBtn, noCreate, noImport } = ENT[type]!;
  const text = emptyX ?? 'Создайте первую запись или импортируйте данные из файла';
  const buttons = can(type, 'create') && [
    !noCreate && btn(createBtn ?? 'Создать', { a: 'xlNew', cls: 'pri', icon: 'plus', data: { t: type } }),
    !noImport && btn('Импорт из CSV', { a: 'xImport', icon: 'upload', data: { t: type } }),
  ];
  return empty(icon, emptyT ?? 'Пока нет записей', text, buttons && html`<div class="row">${buttons}</div>`);
}

/** What a list shows when the view, the search and the filters leave nothing. */
export function nothingFound(type: string): Markup {
  const { q, fl } = xl(type);
  const search = q.trim();
  const filtered = Object.keys(fl).length > 0;
  const text = search
    ? `По запросу «${search}»${filtered ? ' с учётом фильтров' : ''} записей нет`
    : 'Под выбранные фильтры не подходит ни одна запись';
  const reset = (search || filtered) && btn('Сбросить поиск и фильтры', { a: 'xlReset', data: { t: type } });
  return empty('search', 'Ничего не найдено', text, reset);
}
