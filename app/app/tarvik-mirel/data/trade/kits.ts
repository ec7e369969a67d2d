import { daily, dateStr, type Status, table } from '#kit';
import type { LineItem } from '../items.ts';
import { goodsAt, type StockGoods, trL } from './goods.ts';

/** The assembly of goods from the stock into kits, or the dismantling of kits that have come back. */
export interface Kit {
  id: string;
  date: string;
  kind: 'Сборка' | 'Разборка';
  /** The kit's name. It is no item of the stock list. */
  n: string;
  wh: string;
  /** How many kits. */
  qty: number;
  /** What goes into all of them together. */
  lines: LineItem[];
  st: 'new' | 'done';
  /** What has left the stock, or has come back to it. */
  goods?: StockGoods[];
}

export const KIT_ST: Status<Kit['st']>[] = [
  ['new',  'К выполнению', 'acc'],
  ['done', 'Выполнено',    'ok'],
];

export const KITS: Kit[] = daily(() => table<Omit<Kit, 'goods'>>()(
  ['id',    'date',      'kind',     'n',                                'wh',     'qty', 'lines',                                'st'], [
  ['СБ-19', dateStr(0),  'Сборка',   'Подарочный набор «Кофейное утро»', 'Москва', 40,    trL([['CF-5001', 40], ['CF-5002', 1]]), 'new'],
  ['СБ-18', dateStr(-6), 'Разборка', 'Комплект «Умный дом» (возврат)',   'Москва', 3,     trL([['HM-2201', 3], ['HM-2245', 3]]),  'done'],
]).map((kit) => ({ ...kit, goods: kit.st === 'done' ? goodsAt(kit.wh, kit.lines) : undefined })));
