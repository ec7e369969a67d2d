import { daily, dateStr, minutesAgo, type Status, table, today0 } from '#kit';
import { KS_PTS } from '../industries/cash-shifts.ts';

/** The module through which the cafés reach the state's accounting of alcohol. */
export const EG = { ver: '4.2.0', key: (): string => dateStr(146) };

export type Quantity = [product: string, q: number];

/** A supplier's waybill for beer or wine. */
export interface AlcoholWaybill {
  id: string;
  sup: string;
  date: string;
  items: Quantity[];
  st: 'new' | 'accepted' | 'rejected' | 'diff';
  /** What was wrong with it. */
  why: string;
  /** How much of its first product came, where people have accepted it here. All of the others came. */
  came?: number;
}

export const EG_ST: Status<AlcoholWaybill['st']>[] = [
  ['new',      'Новая',           'warn'],
  ['accepted', 'Принята',         'ok'],
  ['rejected', 'Отказ',           'err'],
  ['diff',     'Акт расхождений', 'warn'],
];

const BREWERY = 'ООО «Московская пивоварня»';
const [LIGHT, DARK, WINE, BRUT] = [
  'Пиво светлое нефильтрованное, кег 30 л',
  'Пиво тёмное, кег 30 л',
  'Вино красное сухое 0,75 л',
  'Игристое брют 0,75 л',
];

export const EG_TTN: AlcoholWaybill[] = daily(() => table<AlcoholWaybill>()(
  ['id',          'sup',                       'date',      'st',       'why',                                          'items'], [
  ['ТТН-0001842', BREWERY,                     dateStr(0),  'new',      '',                                             [[LIGHT, 4], [DARK, 2]]],
  ['ТТН-0001796', 'ООО «Винный склад Север»',  dateStr(-3), 'accepted', '',                                             [[WINE, 24], [BRUT, 12]]],
  ['ТТН-0001771', BREWERY,                     dateStr(-6), 'diff',     'Пришло 5 кег из 6 — акт расхождений отправлен', [[LIGHT, 6]]],
]));

/** What lay in the warehouse (1) and on the trading floor (2) before people here accepted a waybill or opened a keg. */
export const EG_REG: Record<'r1' | 'r2', Quantity[]> = {
  r1: [[LIGHT, 4], [DARK, 1], [WINE, 18], [BRUT, 9]],
  r2: [[LIGHT, 0], [WINE, 6], [BRUT, 3]],
};

/** The moment so many minutes before the start, but today: the state's journal has something of each day. */
const earlierToday = (minutes: number): number => Math.max(today0().getTime(), minutesAgo(minutes));

/** A keg that was opened, and so came from the warehouse to the trading floor. */
export interface OpenedKeg {
  id: string;
  /** In milliseconds. */
  at: number;
  n: string;
  /** The café. */
  pt: string;
}

export const EG_OPEN: OpenedKeg[] = daily(() => [
  { id: 'first', at: earlierToday(300), n: LIGHT, pt: KS_PTS[0] },
]);

/** What was sold from kegs at once, in litres. */
export interface DraughtSale {
  at: number;
  n: string;
  v: number;
}

/** Sales besides those of the receipts that are known here. */
export const EG_SOLD: DraughtSale[] = daily(() => [
  { at: earlierToday(40), n: 'Пиво светлое нефильтрованное 0,5 л × 2', v: 1 },
  { at: earlierToday(95), n: 'Пиво светлое нефильтрованное 0,5 л × 1', v: 0.5 },
]);
