import type { Sku } from '#data';
import { hashStr } from '#kit';

export interface CellZone {
  id: string;
  n: string;
  racks: number;
  /** How many pieces fill a cell. */
  room: number;
  /** The categories that lie here. Where none are named, all others do. */
  cats?: readonly string[];
}

/** The zones of a warehouse: all are laid out alike. */
export const WH_ZONES: readonly CellZone[] = [
  { id: 'A', n: 'Кофе и расходники Tarvik Café', racks: 8, room: 60, cats: ['Tarvik Café'] },
  { id: 'B', n: 'Электроника', racks: 12, room: 60, cats: ['Электроника'] },
  { id: 'C', n: 'Дом и техника', racks: 8, room: 60, cats: ['Дом', 'Детские товары', 'Красота'] },
  { id: 'D', n: 'Резерв, паллетное хранение', racks: 6, room: 240 },
];

/** The tiers of a rack, from the top down. */
export const TIERS = [4, 3, 2, 1];

/** "07" */
export const rackNo = (rack: number): string => String(rack).padStart(2, '0');

/** A cell's address: "B-11-3". */
export const cellAt = (zone: string, rack: number, tier: number): string => `${zone}-${rackNo(rack)}-${tier}`;

export const zoneOf = (cell: string): CellZone => WH_ZONES.find(({ id }) => cell.startsWith(id)) ?? WH_ZONES[3];

/** Where an item has its place. */
export function skuCell({ sku, cat }: Sku): string {
  const zone = WH_ZONES.find(({ cats }) => cats?.includes(cat)) ?? WH_ZONES[3];
  const hash = hashStr(sku);
  return cellAt(zone.id, 1 + (hash % Math.min(8, zone.racks)), 1 + (hash % TIERS.length));
}
