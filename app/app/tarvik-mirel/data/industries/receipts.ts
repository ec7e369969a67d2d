import { daily, dayNo, minutesAgo, table } from '#kit';
import { type LineItem, xLinesNet } from '../items.ts';
import type { VatRate } from '../taxes/index.ts';
import { KS_PTS } from './cash-shifts.ts';

/** The ways to pay, by the fields of a shift that collect what comes in by them. */
export type PaidBy = 'cash' | 'card' | 'sbp' | 'dr';

/** What a receipt says of something that was sold. */
export interface SoldItem extends LineItem {
  /** Its code in «Честный знак» was checked and is used up now. */
  mark?: boolean;
  /** Litres of alcohol in one piece. The state's journal of retail sales is read off the receipts that have any. */
  vol?: number;
}

/** A receipt of a cash desk. */
export interface Receipt {
  /** Ends with the number of the fiscal document. */
  id: string;
  /** When it was paid, in milliseconds. */
  at: number;
  /** The point of sale. */
  pt: string;
  /** The id of the shift, and which of its receipts this is. Those of older versions have neither. */
  shift?: string;
  no?: number;
  /** The id of the legal entity that has sold; that of the point where it is missing. */
  org?: string;
  /** The rate of then. It is filled in where it is missing, and never follows later changes. */
  vat?: VatRate;
  /** What was sold, at its price before the discount. */
  lines: SoldItem[];
  /** What of that has left the stock, by article. */
  goods?: { sku: string; q: number; unit: string }[];
  /** Roubles, after the discount. */
  sum: number;
  disc: number;
  /** How it was paid, in the words of the receipt. */
  pay: string;
  by: PaidBy;
  /** Cash that was handed over; 0 with other payments. */
  got: number;
  /** The fiscal sign. */
  fp: string;
  /** Whose club card it was. */
  card: string;
  cashier: string;
  /** The shift in which the buyer has brought everything back. */
  ret?: string;
}

/** The number of the last fiscal document on the first day. */
const FIRST_FD = 34_183;

/** The receipts. Those of the demo have just been made whenever the page starts. */
export const POS_RC: Receipt[] = daily(() => table<Pick<Receipt, 'pt' | 'cashier' | 'lines' | 'pay' | 'by' | 'shift' | 'no'> & { ago: number }>()(
  ['ago', 'shift',               'no', 'pt',      'cashier',         'pay',          'by',   'lines'], [
  [14,    `КС-${dayNo(5120)}`,   212,  KS_PTS[0], 'Дина Хасанова',   'СБП',          'sbp',  [{ n: 'Капучино 300 мл', q: 2, p: 290 }, { n: 'Круассан с миндалём', q: 1, p: 240 }]],
  [22,    `КС-${dayNo(5120)}`,   211,  KS_PTS[0], 'Дина Хасанова',   'Карта «Мир»',  'card', [{ n: 'Латте на овсяном', q: 1, p: 360 }, { n: 'Чизкейк Нью-Йорк', q: 1, p: 420 }]],
  [35,    `КС-${dayNo(5119)}`,   164,  KS_PTS[1], 'Ксения Лобачёва', 'Наличные',     'cash', [{ n: 'Флэт уайт', q: 1, p: 320 }]],
  [41,    `КС-${dayNo(5120)}`,   210,  KS_PTS[0], 'Дина Хасанова',   'СБП',          'sbp',  [{ n: 'Раф ванильный', q: 2, p: 380 }, { n: 'Чизкейк Нью-Йорк', q: 1, p: 420 }]],
]).map(({ ago, ...receipt }, i) => {
  const fd = dayNo(FIRST_FD - i);
  return {
    ...receipt,
    id: `Ч-М-${String(fd).padStart(6, '0')}`,
    at: minutesAgo(ago),
    sum: xLinesNet(receipt.lines),
    disc: 0,
    got: 0,
    fp: String(3_846_201_957 + 7919 * (fd - FIRST_FD)),
    card: '',
  };
}));
