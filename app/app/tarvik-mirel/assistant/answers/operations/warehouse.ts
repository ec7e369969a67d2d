/*
 * Answers questions about the warehouse: how many cells are free, and which tasks are open. Both
 * answers concern one warehouse, the first through cellsWh and the second through isOfWarehouse.
 * The task answer also mentions new orders that wait for picking.
 */
import { WT_KIND, WT_ST } from '#data';
import { count, html, labelOf } from '#kit';
import { fillOf } from '#modules/erp/cells/cells.ts';
import { newOrders } from '#modules/erp/tasks/wave.ts';
import { cellsWh, isOfWarehouse } from '#modules/erp/warehouse.ts';
import { xRows } from '#records';
import { listFirst, recordLink } from '../../wording/parts.ts';
import type { Topic } from '../topics.ts';

export const aboutWarehouse: Topic[] = [
  {
    words: String.raw`ячейк ячеек заполнен мест\S*\sна\sскладе`,
    module: 'erp',
    answer() {
      const cells = [...fillOf(cellsWh()).values()];
      // Only a cell with a fill of zero is free; a partly filled one counts as taken. Fills of 0,
      // 0.4 and 1 give 1 free of 3.
      const free = cells.filter((full) => !full).length;
      return {
        html: html`<p>Склад ${cellsWh()}: свободно <b>${free} из ${count(cells.length, 'ячейки', 'ячеек', 'ячеек')}</b>.</p>`,
        acts: [['Открыть ячейки', 'go:erp.cells']],
      };
    },
  },
  {
    words: 'сборк сборщик кладовщик приемк задани',
    unless: 'приложен релиз билд верси деплой',
    module: 'erp',
    answer() {
      // Priorities are compared as text, so their codes must sort alphabetically in order of
      // urgency.
      const open = xRows('wtask')
        .filter((task) => isOfWarehouse(task) && task.st !== 'done')
        .sort((a, b) => a.pri.localeCompare(b.pri));
      const orders = newOrders().length;
      // The number comes from the whole array of open tasks, however many of them listFirst shows.
      return {
        html: html`<p>Открытых заданий: <b>${open.length}</b>${orders > 0 && `, новых заказов для сборки: ${orders}`}.</p>
          ${listFirst(open, ({ id, kind, ref, who, st, due }) => html`${recordLink('wtask', id, `${WT_KIND[kind][0]}: ${ref}`)}, ${labelOf(WT_ST, st).toLowerCase()}, ${who}, срок ${due}`)}`,
        acts: [['Задания склада', 'go:erp.wtasks']],
      };
    },
  },
];
