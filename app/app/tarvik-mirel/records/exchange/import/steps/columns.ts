/*
 * Builds the step in which the user confirms or changes the field of each column. A select carries
 * the index of its column, by which xImpMap writes the choice into wizard.map.
 */
import { btn, count, html, sel, tableHTML } from '#kit';
import { ENT } from '../../../descriptor/registry.ts';
import { idLabel } from '../../cells.ts';
import { entersIds, importable } from '../columns.ts';
import type { Step } from '../wizard.ts';

/** Shows which field each column of the file goes to. */
export const columnsStep: Step = ({ t, head, rows, map }) => {
  const d = ENT[t]!;
  const fields = importable(d).map(({ k, l, req }) => [k, req ? `${l} *` : l] as const);
  // The key isn't importable here, yet it is offered, because a column of ids can still tell which
  // record a row means.
  if (!entersIds(d)) fields.unshift([d.key, `${idLabel(d)}: найти запись`]);
  // Spreadsheet programs also save columns in which nothing stands.
  const columns = map.flatMap((k, i) =>
    head[i].trim() || rows.some(({ cells }) => cells[i]?.trim())
      ? [{ k, i, name: head[i].trim() || 'Без названия' }]
      : [],
  );
  const table = tableHTML(
    [
      { l: 'Колонка в файле', r: ({ name }) => html`<b>${name}</b>` },
      { l: 'Пример', r: ({ i }) => html`<span class="muted">${rows[0].cells[i]}</span>` },
      {
        l: 'Поле в Tarvik Mirel',
        w: 280,
        // The index is the place in the file, not in this table: if the second of three columns is
        // empty and left out, the third still has 2.
        r: ({ k, i, name }) =>
          sel(
            `xImp${i}`,
            [['', 'Не импортировать'], ...fields],
            k,
            html`data-ch="xImpMap" data-i="${i}" aria-label="${name}"`,
          ),
      },
    ],
    columns,
    { cls: 'dense' },
  );
  return {
    body: html`<p>Найдено ${count(rows.length, 'строка', 'строки', 'строк')} и ${count(columns.length, 'колонка', 'колонки', 'колонок')}. Mirel сопоставил ${
      map.filter(Boolean).length
    } из них. Проверьте и поправьте при необходимости.</p>${table}`,
    foot: btn('Проверить данные', { cls: 'pri', a: 'xImpNext' }),
  };
};
