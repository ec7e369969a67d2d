import { SKUS, type TaskLine, type WarehouseTask, WTASKS } from '#data';
import { groupBy, hashStr } from '#kit';
import { zoneOf } from '#record-types/warehouse/zones.ts';

/** A line of a warehouse task, and whose it is. */
export interface CellLine extends TaskLine {
  task: string;
  kind: WarehouseTask['kind'];
}

export type CellLines = ReadonlyMap<string, readonly CellLine[]>;

/** What the tasks of a warehouse say of its cells, by address. What is moved lies in the cell that it comes from. */
export const linesByCell = (wh: string): CellLines =>
  groupBy(
    WTASKS.filter((task) => task.wh === wh).flatMap(({ id, kind, lines }) =>
      lines.map((line) => ({ ...line, task: id, kind })),
    ),
    ({ cell }) => cell.split(' ', 1)[0],
  );

/** For a single cell; a map of many asks `linesByCell` once. */
export const cellLines = (wh: string, cell: string, lines: CellLines = linesByCell(wh)): readonly CellLine[] =>
  lines.get(cell) ?? [];

/** How full a cell is, percent. One that a task names is never free. */
export function cellOcc(wh: string, cell: string, lines?: CellLines): number {
  if (cellLines(wh, cell, lines).length) return 55 + (hashStr(wh + cell) % 45);
  const full = hashStr(`${wh}:${cell}`) % 100;
  return full < 16 ? 0 : full;
}

export interface CellGoods {
  sku: string;
  n: string;
  q: number;
}

/** What lies in a cell: the goods of the tasks that name it, as counted last, or an item that belongs into its zone. */
export function cellSkus(wh: string, cell: string): CellGoods[] {
  const hash = hashStr(cell);
  const lines = cellLines(wh, cell);
  if (lines.length)
    return lines.map(({ sku, n, q, f, kind }) => ({ sku, n, q: kind === 'count' ? (f ?? q) : q + (hash % 40) }));
  const full = cellOcc(wh, cell);
  const { cats, room } = zoneOf(cell);
  const own = cats ? SKUS.filter(({ cat }) => cats.includes(cat)) : SKUS;
  const goods = own.length ? own : SKUS;
  if (!full || !goods.length) return [];
  const { sku, n } = goods[hash % goods.length];
  return [{ sku, n, q: Math.max(1, Math.round((full / 100) * room)) }];
}
