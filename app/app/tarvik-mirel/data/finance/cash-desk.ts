import { daily, dateStr, dDiff, type Status, sum, table } from '#kit';
import { PEOPLE, person } from '../people.ts';
import { PLACE } from '../places.ts';
import { TAX } from '../taxes/index.ts';

/** Money that came into the cash desk or went out of it. */
export interface CashOrder {
  id: string;
  kind: 'in' | 'out';
  date: string;
  /** From whom or to whom. */
  cp: string;
  sum: number;
  basis: string;
  /** The cashier. */
  who: string;
  st: 'done' | 'void';
  /** Its posting. */
  entry?: string;
  /** The courier who has handed the money in, and has it again if this comes to nothing. */
  cour?: string;
}

export const CASH_ST: Status<CashOrder['st']>[] = [
  ['done', 'Проведён',    'ok'],
  ['void', 'Аннулирован', 'err'],
];

/** Who keeps the cash desk, by the name that she has now. Once she has left, it is nobody. */
export const cashier = (): string => PEOPLE.find(({ id }) => id === 'u37')?.name ?? '';

export const CASHOPS: CashOrder[] = daily(() => table<CashOrder>()(
  ['id',      'kind', 'date',      'cp',                           'sum',   'basis',                                     'who',     'st',   'cour'], [
  ['ПКО-311', 'in',   dateStr(0),  `Курьер ${person('u28').name}`, 184_500, 'Наложенный платёж, сдача выручки курьером', cashier(), 'done', 'K-07'],
  ['ПКО-310', 'in',   dateStr(0),  `Курьер ${person('u32').name}`, 96_200,  'Наложенный платёж, сдача выручки курьером', cashier(), 'done', 'K-11'],
  ['РКО-208', 'out',  dateStr(-2), person('u12').name,             150_000, 'Под отчёт: командировка в Казань',          cashier(), 'done', undefined],
  ['РКО-207', 'out',  dateStr(-6), person('u26').name,             42_000,  'Под отчёт: хозтовары для офиса',            cashier(), 'done', undefined],
  ['ПКО-309', 'in',   dateStr(-1), PLACE.cafe,                     612_000, 'Выручка кофейни за смену',                  cashier(), 'done', undefined],
]));

/** What has come in today, from all or from those who have this in their name. */
export const takenToday = (from = ''): number =>
  sum(
    CASHOPS.filter(({ kind, st, cp, date }) => kind === 'in' && st === 'done' && cp.includes(from) && dDiff(date) === 0)
      .map((r) => r.sum),
  );

/** What the cash desk had before these orders. */
const OPENING = 2_400_000;

export interface CashDesk {
  id: string;
  bal: number;
}

/** The only one. */
export const CASH_DESKS: CashDesk[] = [
  { id: 'main', bal: TAX.r2(OPENING + sum(CASHOPS.map(({ kind, sum }) => (kind === 'in' ? sum : -sum)))) },
];

/** The money in the cash desk. */
export const cashBal = (): number => sum(CASH_DESKS.map(({ bal }) => bal));
