import { daily, dateStr, type Status, table } from '#kit';
import type { LineItem } from '../items.ts';
import { goodsAt, type StockGoods, trL, trNet } from './goods.ts';

/** Goods that go back to their supplier. */
export interface SupplierReturn {
  id: string;
  date: string;
  /** The supplier's name. */
  sup: string;
  /** The id of the receipt that has brought them; empty when nobody knows. */
  rcpt: string;
  /** The warehouse that sends them. */
  wh: string;
  reason: string;
  lines: LineItem[];
  sum: number;
  st: 'draft' | 'sent' | 'done';
  /** What has left the warehouse with it. */
  goods?: StockGoods[];
}

export const RETSP_ST: Status<SupplierReturn['st']>[] = [
  ['draft', 'Черновик',            'warn'],
  ['sent',  'Отправлен',           'acc'],
  ['done',  'Принят поставщиком',  'ok'],
];

export const RETSP_WHY = ['Брак', 'Пересорт', 'Истёк срок годности', 'Излишек по поставке'];

export const RETSP: SupplierReturn[] = daily(() => table<Omit<SupplierReturn, 'sum'>>()(
  ['id',    'date',      'sup',           'rcpt',    'wh',              'reason',              'lines',               'st'], [
  ['ВП-41', dateStr(-1), 'CleanTech Ltd', 'ПТ-2211', 'Санкт-Петербург', 'Брак',                trL([['HM-2245', 3]]),  'sent'],
  ['ВП-40', dateStr(-9), 'BeautyLab',     '',        'Москва',          'Истёк срок годности', trL([['BT-4120', 12]]), 'done'],
]).map((back) => ({ ...back, sum: trNet(back), goods: goodsAt(back.wh, back.lines) })));
