import { daily, dateStr, type Status, table } from '#kit';
import type { LineItem } from '../items.ts';
import { person } from '../people.ts';
import { goodsAt, type StockGoods, trL, trNet } from './goods.ts';

export const WOFF_KINDS = ['Списание недостач', 'Оприходование излишков', 'Порча', 'Внутреннее потребление', 'Пересортица'] as const;

/** A document by which goods leave the stock without being sold, or by which surplus ones enter it. */
export interface WriteOff {
  id: string;
  date: string;
  kind: (typeof WOFF_KINDS)[number];
  wh: string;
  /** What it rests on: an act, or the id of a stock count. */
  basis: string;
  lines: LineItem[];
  sum: number;
  /** Who has approved it. */
  appr: string;
  st: 'draft' | 'appr' | 'done';
  /** What has left or entered the stock with it. */
  goods?: StockGoods[];
}

/** Whether it brings goods into the stock. */
export const isSurplus = ({ kind }: WriteOff): boolean => kind === 'Оприходование излишков';

export const WOFF_ST: Status<WriteOff['st']>[] = [
  ['draft', 'Черновик',  'warn'],
  ['appr',  'Утверждён', 'acc'],
  ['done',  'Проведён',  'ok'],
];

export const WOFFS: WriteOff[] = daily(() => table<Omit<WriteOff, 'sum' | 'goods'>>()(
  ['id',     'date',      'kind',                   'wh',              'basis',       'lines',                'st',    'appr'], [
  ['СП-205', dateStr(-7), 'Списание недостач',      'Санкт-Петербург', 'ИН-76',       trL([['CF-5002', 1]]),  'done',  person('u20').name],
  ['СП-204', dateStr(-3), 'Порча',                  'Москва',          'Акт о браке', trL([['HM-2245', 2]]),  'appr',  person('u20').name],
  ['СП-203', dateStr(-2), 'Внутреннее потребление', 'Москва',          'Заявка АХО',  trL([['CF-5002', 2]]),  'draft', ''],
]).map((document) => ({
  ...document,
  sum: trNet(document),
  goods: document.st === 'done' ? goodsAt(document.wh, document.lines) : undefined,
})));
