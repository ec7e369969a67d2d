import { daily, seriesColor, table } from '#kit';

/** A part of the city with its own delivery tariff. */
export interface Zone {
  id: string;
  n: string;
  /** Roubles. */
  tariff: number;
  /** Minutes from the call to the door. */
  sla: number;
  /** The rectangle on the city map, as fractions of its width and height. */
  x: number;
  y: number;
  w: number;
  h: number;
  c: string;
}

export const ZONES: Zone[] = daily(() => table<Zone>()(
  ['id', 'n',             'tariff', 'sla', 'x',  'y',  'w',  'h'], [
  ['Z1', 'Пресненский',   1490,     90,    0.62, 0.38, 0.3,  0.26],
  ['Z2', 'Хамовники',     1290,     90,    0.36, 0.42, 0.26, 0.3],
  ['Z3', 'Тверской',      990,      60,    0.42, 0.16, 0.26, 0.26],
  ['Z4', 'Замоскворечье', 1290,     120,   0.08, 0.4,  0.28, 0.32],
  ['Z5', 'Басманный',     1690,     120,   0.14, 0.06, 0.28, 0.34],
]).map((zone, i) => ({ ...zone, c: seriesColor(i) })));

export const zoneN = (zone: string): string => ZONES.find(({ id }) => id === zone)?.n ?? zone;
