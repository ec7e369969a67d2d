/*
 * Draws the storage cells of one warehouse as a grid for each zone, coloured by how full they are,
 * with totals above. fillOf works out the filling of all cells once, and both the totals and the
 * grids read from that map. A click on a cell hands its address to the cellOpen action, which
 * card.ts registers; that is why it is imported without a name.
 */
import { count, data, html, kpi, legend, type Markup, note, panel, plural, S } from '#kit';
import { can, xRows } from '#records';
import { cellsWh } from '../warehouse.ts';
import './card.ts';
import { type CellZone, cellAt, rackNo, TIERS, WH_ZONES } from '#record-types/warehouse/zones.ts';
import { cellOcc, linesByCell } from './contents.ts';
import { FULL, LEVELS, levelColor } from './levels.ts';

type Fill = (cell: string) => number;

function cellHTML(cell: string, full: number, isStop: boolean): Markup {
  // A cell at 0 is called free. The same wording serves the tooltip and the label for screen
  // readers.
  const state = full ? `заполнена на ${full}%` : 'свободна';
  const use = data({ a: 'cellOpen', c: cell, tt: `${cell}: ${state}` });
  return html`<button type="button" role="gridcell" tabindex="${isStop ? 0 : -1}" aria-label="Ячейка ${cell}, ${state}" style="--full:${full}%;--level:${levelColor(full)}"${use}></button>`;
}

/** The racks of a zone side by side. For Tab it is one stop, from which the arrows lead to the other cells. */
function zoneHTML({ id, n, racks }: CellZone, fill: Fill): Markup {
  // Racks are numbered from 1, as in fillOf. The two must agree, or the addresses drawn here would
  // not be found in its map.
  const numbers = Array.from({ length: racks }, (_, i) => i + 1);
  const row = (tier: number, at: number) => {
    const cells = numbers.map((rack) => cellAt(id, rack, tier));
    // Just the very first cell, with row 0 and column 0, has both indexes falsy and becomes the
    // Tab stop. The others get a tabindex of -1.
    return html`<div role="row">${cells.map((cell, i) => cellHTML(cell, fill(cell), !(at || i)))}</div>`;
  };
  // The rows follow the order of TIERS, so the caption at the foot holds as long as that list runs
  // from tier 4 down to 1.
  return panel(
    `Зона ${id}`,
    html`<div class="heat racks" role="grid" aria-label="Зона ${id}" style="--racks:${racks}">
      ${TIERS.map(row)}
      <div role="row">${numbers.map((rack) => html`<span role="columnheader">${rackNo(rack)}</span>`)}</div>
    </div>`,
    {
      sub: n,
      cls: 'c6',
      foot: html`<small class="muted">Сверху ярус 4, внизу ярус 1. Номер под столбцом — стеллаж</small>`,
    },
  );
}

/** How full each cell is. All tasks are looked through once, however many cells there are. */
export function fillOf(wh: string): ReadonlyMap<string, number> {
  // Built here and handed to each cellOcc call. Without it, cellOcc would group the tasks of the
  // warehouse again for every single cell.
  const lines = linesByCell(wh);
  const cells = WH_ZONES.flatMap(({ id, racks }) =>
    Array.from({ length: racks }, (_, i) => TIERS.map((tier) => cellAt(id, i + 1, tier))).flat(),
  );
  // Keyed by the full address. Each cell of WH_ZONES gets an entry, also when it is empty with 0,
  // so the lookup while drawing can rely on finding one.
  return new Map(cells.map((cell) => [cell, cellOcc(wh, cell, lines)]));
}

/** The orders on their way to the warehouse whose cells are shown. */
export const coming = (): number => xRows('po').filter(({ st, wh }) => st === 'transit' && wh === cellsWh()).length;

/** The storage cells of a warehouse, rack by rack. */
export function erpCellsHTML(): Markup {
  const wh = cellsWh();
  // Taken once for the whole page, so the totals and the colours can't differ.
  const fill = fillOf(wh);
  const all = [...fill.values()];
  // The share shown further down counts cells in use, not volume: with 200 cells and 30 of them
  // free it is 170 / 200, or 85%, however little lies in the others.
  const free = all.filter((full) => !full).length;
  // Uses the same limit as the colours, so this number matches the cells painted as full: one at
  // 85 counts, one at 84 doesn't.
  const full = all.filter((one) => one >= FULL).length;
  return html`
    ${S.wh === 'all' && note('info', 'Показан склад Москва. Выберите другой склад в списке вверху страницы.')}
    <div class="kpis">
      ${kpi({ label: 'Ячеек на складе', value: all.length, icon: 'grid' })}
      ${kpi({ label: 'Заполненность', value: `${Math.round(((all.length - free) / all.length) * 100)}%`, dl: `${count(full, 'ячейка заполнена', 'ячейки заполнены', 'ячеек заполнены')} полностью`, icon: 'box' })}
      ${kpi({ label: 'Свободно', value: free, dl: 'для приёмки', icon: 'sqcheck' })}
      ${can('po', 'view') && kpi({ label: 'Ожидается поступление', value: coming(), dl: `${plural(coming(), 'заказ', 'заказа', 'заказов')} в пути`, icon: 'truck' })}
    </div>
    <div class="ends">${legend(LEVELS)}<span class="muted">Нажмите на ячейку, чтобы увидеть товары и создать задание</span></div>
    <div class="grid">${WH_ZONES.map((zone) => zoneHTML(zone, (cell) => fill.get(cell)!))}</div>`;
}
