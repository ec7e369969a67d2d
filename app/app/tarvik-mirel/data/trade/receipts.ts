import { daily, dateStr, type Status, table } from '#kit';
import type { LineItem } from '../items.ts';
import { PARTY } from '../parties.ts';
import { person } from '../people.ts';
import { SKUS } from '../sales/stock.ts';
import { goodsAt, type StockGoods, trL, trNet } from './goods.ts';

/** Goods from a supplier, as the warehouse takes them in. */
export interface GoodsReceipt {
  id: string;
  date: string;
  /** The supplier's name. */
  sup: string;
  /** The id of the purchase order; empty when there is none. */
  po: string;
  wh: string;
  lines: LineItem[];
  sum: number;
  /** The number of the customs declaration, or of the statement on import. */
  gtd: string;
  /** What the check of the marking codes has come to. */
  mk: string;
  /** How the veterinary certificate stands. */
  vsd: 'Не требуется' | 'Ожидает гашения' | 'Погашен';
  /** What isn't as the supplier's papers say. */
  diff: string;
  /** The storekeeper. */
  who: string;
  st: 'new' | 'check' | 'diff' | 'done';
  /** What has come into the warehouse with it. */
  goods?: StockGoods[];
}

export const RCPT_ST: Status<GoodsReceipt['st']>[] = [
  ['new',   'Ожидается',   'info'],
  ['check', 'Приёмка',     'warn'],
  ['diff',  'Расхождения', 'err'],
  ['done',  'Принято',     'ok'],
];

const COFFEE = SKUS.find(({ sku }) => sku === 'CF-5001')!.n;

export const RCPTS: GoodsReceipt[] = daily(() => table<Omit<GoodsReceipt, 'sum'>>()(
  ['id',      'date',      'sup',         'po',      'wh',              'lines',
    'gtd',                          'mk',                       'vsd',             'diff',                     'who',              'st'], [
  ['ПТ-2213', dateStr(0),  PARTY.coffee,  'ЗП-2206', 'Москва',          [{ n: COFFEE, q: 300, p: 9800, sku: 'CF-5001' }, { n: 'Молоко 3,2% 1 л', q: 480, p: 690 }],
    '',                             '—',                        'Ожидает гашения', '',                         person('u30').name, 'check'],
  ['ПТ-2212', dateStr(-1), PARTY.gadgets, 'ЗП-2201', 'Москва',          trL([['EL-1042', 400], ['EL-1301', 300]]),
    'ДТ 10005020/171026/0451877',   'Проверено 700 из 700',     'Не требуется',    '',                         person('u30').name, 'done'],
  ['ПТ-2211', dateStr(-2), 'CleanTech Ltd', 'ЗП-2204', 'Санкт-Петербург', trL([['HM-2201', 40], ['HM-2245', 58]]),
    'Заявление о ввозе 0451',       'Не маркируется',           'Не требуется',    'Недостача 2 шт. HM-2245',  person('u20').name, 'diff'],
]).map((receipt) => ({
  ...receipt,
  sum: trNet(receipt),
  goods: receipt.st === 'done' ? goodsAt(receipt.wh, receipt.lines) : undefined,
})));
