import { daily, dateStr, type Status, table } from '#kit';
import { person } from '../people.ts';

/** An item that is to be counted. It has both figures once somebody has counted it. */
export interface CountedItem {
  sku: string;
  /** How much there was by the books at that moment. */
  exp?: number;
  fact?: number;
  /** By how much other counts had put the books right until then. */
  known?: number;
}

/** A stock count (инвентаризация): what really lies in a warehouse. */
export interface StockCount {
  id: string;
  date: string;
  wh: string;
  /** The part of the warehouse. */
  zone: string;
  who: string;
  items: CountedItem[];
  st: 'plan' | 'count' | 'check' | 'done';
}

export const COUNT_ST: Status<StockCount['st']>[] = [
  ['plan',  'Запланирована',         'info'],
  ['count', 'Идёт пересчёт',         'acc'],
  ['check', 'Проверка расхождений',  'warn'],
  ['done',  'Результаты оформлены',  'ok'],
];

const counted = (items: readonly (readonly [sku: string, exp: number, fact: number])[]): CountedItem[] =>
  items.map(([sku, exp, fact]) => ({ sku, exp, fact }));

export const INVS: StockCount[] = daily(() => table<StockCount>()(
  ['id',    'date',      'wh',              'zone',                   'who',              'st',    'items'], [
  ['ИН-77', dateStr(0),  'Москва',          'Зона B, стеллажи 1–6',   person('u30').name, 'count',
    counted([['EL-1042', 42, 42], ['EL-1188', 18, 17], ['HM-2245', 7, 7], ['EL-1420', 1240, 1243], ['BT-4120', 0, 0]])],
  ['ИН-76', dateStr(-7), 'Санкт-Петербург', 'Весь склад',             person('u20').name, 'done',
    counted([['HM-2201', 64, 64], ['CF-5002', 13, 12], ['EL-1301', 356, 356]])],
]));
