/*
 * Opens the card of one storage cell and, from there, the form of a new warehouse task for it.
 * Both actions get the cell's address from the clicked element and ask cellsWh for the warehouse,
 * so the address alone is passed along. What the card says comes from the tasks' lines, or from
 * the cell's computed filling when no task names it. New lines start with f as null, which
 * cellSkus reads as not counted yet, so it shows q instead.
 */
import { A, btn, closeModal, html, item, note, openModal, ring, says } from '#kit';
import { cellAt, zoneOf } from '#record-types/warehouse/zones.ts';
import { can, xNew, xRows } from '#records';
import { cellsWh } from '../warehouse.ts';
import { cellLines, cellOcc, cellSkus } from './contents.ts';
import { levelColor } from './levels.ts';

/** The tasks at work on a cell. */
function openTasks(wh: string, cell: string): string[] {
  // The lines know their tasks only by id. Whether one is still open has to be looked up in the
  // task rows.
  const named = new Set(cellLines(wh, cell).map(({ task }) => task));
  return xRows('wtask')
    .filter(({ id, st }) => named.has(id) && st !== 'done')
    .map(({ id }) => id);
}

/** Shows what lies in a cell, and what can be done about it. */
A.cellOpen = ({ dataset: { c: cell = '' } }) => {
  const wh = cellsWh();
  const full = cellOcc(wh, cell);
  // The address has three parts joined by hyphens: "A-05-3" would be read as zone A, rack 05, tier
  // 3.
  const [zone, rack, tier] = cell.split('-');
  const goods = cellSkus(wh, cell);
  const tasks = openTasks(wh, cell);
  const makes = can('wtask', 'create');
  openModal({
    title: `Ячейка ${cell}`,
    sub: `Склад ${wh}, зона ${zone}, стеллаж ${rack}, ярус ${tier}`,
    body: html`<div class="stack">
      <div class="named">
        ${ring(full, 56, 6, levelColor(full))}
        <span class="name"><b>${full ? `${full}%` : 'Свободна'}</b><small>${full ? 'заполнено по объёму' : 'можно разместить товар при приёмке'}</small></span>
      </div>
      ${goods.length > 0 && html`<div>${goods.map(({ sku, n, q }) => item(html`<div><b>${n}</b><small><code>${sku}</code></small></div><b class="num">${q} шт.</b>`))}</div>`}
      ${tasks.length > 0 && note('info', `Есть открытые задания по ячейке: ${tasks.join(', ')}`, 'info')}
    </div>`,
    foot: html`
      ${btn('Печать этикетки', { icon: 'printer', data: says(`Этикетка ячейки ${cell} отправлена на принтер Zebra`, 'info') })}
      ${makes && btn('Перемещение', { icon: 'repeat', a: 'cellTask', data: { c: cell, k: 'move' } })}
      ${makes && btn('Инвентаризация', { cls: 'pri', icon: 'scan', a: 'cellTask', data: { c: cell, k: 'count' } })}`,
  });
};

/** Opens the form of a task to move or count what lies in a cell. */
A.cellTask = ({ dataset: { c: cell = '', k } }) => {
  const wh = cellsWh();
  // Anything other than "move" is taken as a count, a missing kind included.
  const kind = k === 'move' ? 'move' : 'count';
  // A move is written as source, arrow, target, where the target is the first rack and tier of the
  // same zone. The space after the source matters: linesByCell cuts the address at the first
  // space, and so still finds the goods under the cell they come from.
  const place = kind === 'move' ? `${cell} → ${cellAt(zoneOf(cell).id, 1, 1)}` : cell;
  closeModal();
  xNew(
    'wtask',
    {
      kind,
      wh,
      ref: `${kind === 'move' ? 'Из ячейки' : 'Ячейка'} ${cell}`,
      lines: cellSkus(wh, cell).map((goods) => ({ ...goods, cell: place, f: null })),
    },
    { single: true },
  );
};
