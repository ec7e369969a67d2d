import { daily, dateStr, dayNo, dDiff, minutesAgo, type Status, table } from '#kit';

/** A batch of medicine packs of one series. */
export interface MedicineBatch {
  id: string;
  n: string;
  ser: string;
  /** The last day on which it may be sold. */
  exp: string;
  /** Packs in stock. */
  q: number;
  /** Follows from the date. */
  st: 'ok' | 'soon' | 'expired';
}

export const PH_ST: Status<MedicineBatch['st']>[] = [
  ['ok',      'В норме',   'ok'],
  ['soon',    'Истекает',  'warn'],
  ['expired', 'Просрочен', 'err'],
];

/** So many days before the end, a batch should find its buyers. */
const SOON = 60;

/** How many days are left until the last one on which a batch may be sold. */
export const daysLeft = ({ exp }: { exp: string }): number => dDiff(exp) ?? Infinity;

/** Where a batch stands today. */
export function expiryOf(batch: { exp: string }): MedicineBatch['st'] {
  const days = daysLeft(batch);
  return days < 0 ? 'expired' : days < SOON ? 'soon' : 'ok';
}

export const BATCHES: MedicineBatch[] = daily(() => table<Omit<MedicineBatch, 'st'>>()(
  ['id',     'n',                       'ser',     'exp',        'q'], [
  ['ПТ-601', 'Парацетамол 500 мг №20',  'П-23114', dateStr(95),  420],
  ['ПТ-602', 'Амоксициллин 500 мг №16', 'А-11872', dateStr(18),  64],
  ['ПТ-603', 'Лоратадин 10 мг №10',     'Л-55102', dateStr(260), 180],
  ['ПТ-604', 'Ибупрофен 400 мг №30',    'И-77421', dateStr(-4),  12],
  ['ПТ-605', 'Омепразол 20 мг №28',     'О-90213', dateStr(42),  96],
  ['ПТ-606', 'Парацетамол 500 мг №20',  'П-22987', dateStr(30),  40],
]).map((batch) => ({ ...batch, st: expiryOf(batch) })));

/** What is only sold on prescription. */
export const PH_RX = ['Амоксициллин 500 мг №16', 'Омепразол 20 мг №28'];

/** Roubles a pack. */
const PH_P: Record<string, number | undefined> = {
  'Парацетамол 500 мг №20':  620,
  'Амоксициллин 500 мг №16': 2480,
  'Лоратадин 10 мг №10':     1290,
  'Ибупрофен 400 мг №30':    1450,
  'Омепразол 20 мг №28':     2150,
};

export const packPrice = (medicine: string): number => PH_P[medicine] ?? 1000;

/** A sale of the pharmacy. */
export interface Dispensed {
  /** In milliseconds. */
  at: number;
  n: string;
  ser: string;
  q: number;
  /** The number of the prescription. */
  rx?: string;
  /** Roubles. */
  sum: number;
}

/** What was sold, the latest first. The sales of the demo have just been made whenever the page starts. */
export const DISP: Dispensed[] = daily(() => table<Dispensed>()(
  ['at',           'n',                       'ser',     'q', 'rx',                       'sum'], [
  [minutesAgo(18), 'Лоратадин 10 мг №10',     'Л-55102', 1,   undefined,                  1290],
  [minutesAgo(40), 'Амоксициллин 500 мг №16', 'А-11872', 1,   `ЭР-2026-${dayNo(881204)}`, 2480],
  [minutesAgo(75), 'Парацетамол 500 мг №20',  'П-22987', 2,   undefined,                  1240],
]));
