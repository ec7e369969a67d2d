import { btn, count, html, sel, tableHTML } from '#kit';
import { ENT } from '../../../descriptor/registry.ts';
import { importable } from '../columns.ts';
import type { Step } from '../wizard.ts';

/** Shows which field each column of the file goes to. */
export const columnsStep: Step = ({ t, head, rows, map }) => {
  const fields = importable(ENT[t]!).map(({ k, l, req }) => [k, req ? `${l} *` : l] as const);
  const table = tableHTML(
    [
      { l: 'Колонка в файле', r: (_, i) => html`<b>${head[i]}</b>` },
      { l: 'Пример', r: (_, i) => html`<span class="muted">${rows[0].cells[i]}</span>` },
      {
        l: 'Поле в Tarvik Mirel',
        w: 280,
        r: (k, i) =>
          sel(
            `xImp${i}`,
            [['', 'Не импортировать'], ...fields],
            k,
            html`data-ch="xImpMap" data-i="${i}" aria-label="${head[i]}"`,
          ),
      },
    ],
    map,
    { cls: 'dense' },
  );
  return {
    body: html`<p>Найдено ${count(rows.length, 'строка', 'строки', 'строк')} и ${count(head.length, 'колонка', 'колонки', 'колонок')}. Mirel сопоставил ${
      map.filter(Boolean).length
    } из них. Проверьте и поправьте при необходимости.</p>${table}`,
    foot: btn('Проверить данные', { cls: 'pri', a: 'xImpNext' }),
  };
};
