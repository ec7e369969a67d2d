import { daily, dateStr, type Status, table } from '#kit';
import type { LineItem } from '../items.ts';
import { goodsAt, type StockGoods, trL, trNet } from './goods.ts';

/** Goods on their way from one warehouse to another. */
export interface Transfer {
  id: string;
  date: string;
  from: string;
  to: string;
  lines: LineItem[];
  sum: number;
  /** The number of the transport waybill, once they are on their way. */
  snt: string;
  /** The trip that carries them. */
  drv: string;
  st: 'new' | 'transit' | 'done';
  /** What has left the one warehouse. */
  goods?: StockGoods[];
  /** What has come into the other one. */
  came?: StockGoods[];
  /** The carrier has signed, too, that the goods have been handed over. */
  handed?: boolean;
}

export const MOVE_ST: Status<Transfer['st']>[] = [
  ['new',     'Собирается', 'warn'],
  ['transit', 'В пути',     'acc'],
  ['done',    'Принято',    'ok'],
];

export const MOVES: Transfer[] = daily(() => table<Omit<Transfer, 'sum'>>()(
  ['id',     'date',      'from',   'to',              'lines',                                'snt',          'drv',           'st'], [
  ['ПМ-512', dateStr(0),  'Москва', 'Санкт-Петербург', trL([['HM-2290', 40], ['EL-1420', 300]]), '',             'Рейс РС-0882', 'new'],
  ['ПМ-511', dateStr(-1), 'Казань', 'Москва',          trL([['KD-3010', 60]]),                 'ЭТрН 2031987', 'Рейс РС-0879', 'transit'],
  ['ПМ-510', dateStr(-4), 'Москва', 'Казань',          trL([['SP-6107', 8]]),                  'ЭТрН 2030112', 'Рейс РС-0870', 'done'],
]).map((transfer) => ({
  ...transfer,
  sum: trNet(transfer),
  goods: transfer.st === 'new' ? undefined : goodsAt(transfer.from, transfer.lines),
  came: transfer.st === 'done' ? goodsAt(transfer.to, transfer.lines) : undefined,
  handed: transfer.st === 'done',
})));
