import { daily, dateStr, table } from '#kit';
import { person } from '../people.ts';
import { PLACE } from '../places.ts';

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
}

export const CASHOPS: CashOrder[] = daily(() => table<CashOrder>()(
  ['id',      'kind', 'date',      'cp',               'sum',   'basis',                                     'who',              'st'], [
  ['ПКО-311', 'in',   dateStr(0),  person('u28').name, 184_500, 'Наложенный платёж, сдача выручки курьером', person('u37').name, 'done'],
  ['ПКО-310', 'in',   dateStr(0),  person('u32').name, 96_200,  'Наложенный платёж, сдача выручки курьером', person('u37').name, 'done'],
  ['РКО-208', 'out',  dateStr(-2), person('u12').name, 150_000, 'Под отчёт: командировка в Казань',          person('u37').name, 'done'],
  ['РКО-207', 'out',  dateStr(-6), person('u26').name, 42_000,  'Под отчёт: хозтовары для офиса',            person('u37').name, 'done'],
  ['ПКО-309', 'in',   dateStr(-1), PLACE.cafe,         612_000, 'Выручка кофейни за смену',                  person('u37').name, 'done'],
]));
