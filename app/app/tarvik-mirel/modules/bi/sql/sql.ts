/*
 * Lays out the SQL screen: the query field above its result, with saved queries and table names
 * beside them. Choosing a saved query or asking the assistant goes through putQuery, which fills
 * the field and doesn't run anything.
 */
import { A, aboutItem, html, ic, item, type Markup, panel } from '#kit';
import { SHORTCUTS } from '#shell';
import { SAVED, SQL_AI, TABLES } from './queries.ts';
import { putQuery, queryField } from './query-field.ts';
import { sqlResult } from './result.ts';

export const sql = (): Markup => html`<div class="grid">
  ${aboutItem('sql', html`${panel(null, queryField(), { flush: true })}${sqlResult()}`, html`class="stack c9"`)}
  <div class="cards c3" style="--min:240px;--row:32px;align-content:start">
    ${panel(
      'Сохранённые запросы',
      Object.keys(SAVED).map((name) => item(html`${ic('db')}<div>${name}</div>`, { a: 'sqlLoad', name })),
      { flush: true },
    )}
    ${panel(
      'Схема',
      TABLES.map((name) => item(html`${ic('table')}<code>${name}</code>`)),
      { flush: true },
    )}
  </div>
</div>`;

// The name on the clicked item is the key in SAVED, so both must stay the same text.
A.sqlLoad = ({ dataset }) => putQuery(SAVED[dataset.name!], 'Запрос загружен в редактор', 'info');
A.sqlAi = () => putQuery(SQL_AI, 'Mirel написал запрос');

SHORTCUTS.push([
  'В редакторе SQL',
  [
    ['Выполнить запрос', 'Ctrl Enter'],
    ['Сдвинуть строки', 'Tab'],
    ['Выйти из поля', 'Esc Tab'],
  ],
]);
