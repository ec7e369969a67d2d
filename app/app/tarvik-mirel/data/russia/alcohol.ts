import { daily, dateStr, minutesAgo, type Status, table } from '#kit';
import { KS_PTS } from '../industries/cash-shifts.ts';

/** The module through which the cafés reach the state's accounting of alcohol. */
export const EG = { ver: '4.2.0', key: (): string => dateStr(146) };

type Quantity = [product: string, q: number];

/** A supplier's waybill for beer or wine. */
export interface AlcoholWaybill {
  id: string;
  sup: string;
  date: string;
  items: Quantity[];
  st: 'new' | 'accepted' | 'rejected' | 'diff';
  /** What was wrong with it. */
  why: string;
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

/** What the state knows to lie in the warehouse (1) and on the trading floor (2). */
export const EG_REG: Record<'r1' | 'r2', Quantity[]> = {
  r1: [[LIGHT, 3], [DARK, 1], [WINE, 18], [BRUT, 9]],
  r2: [[LIGHT, 1], [WINE, 6], [BRUT, 3]],
};

/** The kegs that were opened, the latest first. */
export const EG_OPEN: { id: string; at: number; n: string; pt: string }[] = daily(() => [
  { id: 'first', at: minutesAgo(300), n: LIGHT, pt: KS_PTS[0] },
]);

/** What was sold from kegs before the receipts that are known here, the latest first; `v` in litres. */
export const EG_SOLD: { at: number; n: string; v: number }[] = daily(() => [
  { at: minutesAgo(40), n: 'Пиво светлое нефильтрованное 0,5 л × 2', v: 1 },
  { at: minutesAgo(95), n: 'Пиво светлое нефильтрованное 0,5 л × 1', v: 0.5 },
]);
