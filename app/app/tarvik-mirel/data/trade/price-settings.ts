import { daily, dateStr, type Status, table } from '#kit';
import { person } from '../people.ts';

/** The old and the new price of a product, by its article. */
export interface PriceChange {
  sku: string;
  old: number;
  nw: number;
}

/** A document that gives goods new prices of one type. */
export interface PriceSetting {
  id: string;
  date: string;
  /** The name of the price type. */
  pt: string;
  reason: string;
  items: PriceChange[];
  who: string;
  st: 'draft' | 'appr' | 'done';
  /** What a new one is made from: by how many percent the prices of which category change. */
  pct?: number;
  cat?: string;
}

export const PSET_ST: Status<PriceSetting['st']>[] = [
  ['draft', 'Черновик',       'warn'],
  ['appr',  'Утверждена',     'acc'],
  ['done',  'Цены применены', 'ok'],
];

const changes = (rows: [sku: string, old: number, nw: number][]) => table<PriceChange>()(['sku', 'old', 'nw'], rows);

export const PSETS: PriceSetting[] = daily(() => table<PriceSetting>()(
  ['id',      'date',      'pt',           'reason',                              'who',              'st',
    'items'], [
  ['УЦ-0413', dateStr(0),  'Оптовая',      'Курс USD вырос до 98 ₽',              person('u4').name,  'draft',
    changes([['EL-1042', 21_990, 22_650], ['EL-1188', 35_190, 36_250], ['EL-1301', 8790, 9050]])],
  ['УЦ-0412', dateStr(-1), 'Розничная',    'Изменились закупочные цены',          person('u4').name,  'appr',
    changes([['HM-2201', 129_990, 135_990], ['CF-5001', 11_200, 11_990], ['HM-2290', 34_990, 36_990]])],
  ['УЦ-0411', dateStr(-6), 'Маркетплейсы', 'Комиссия Wildberries выросла до 24%', person('u10').name, 'done',
    changes([['EL-1042', 25_490, 26_490], ['KD-3010', 15_890, 16_490]])],
]));
