import { daily, dateStr, type Status, table } from '#kit';
import type { LineItem } from '../items.ts';
import { TAX } from '../taxes/index.ts';
import { goodsAt, type StockGoods, trL } from './goods.ts';
import { SALES, trGross } from './sales.ts';

/** Goods that a buyer brings back. */
export interface ClientReturn {
  id: string;
  date: string;
  /** The buyer's name, or `RETAIL_BUYER`. */
  cp: string;
  /** The id of the sale that they came from; empty when there is none. */
  sale: string;
  wh: string;
  reason: string;
  /** At the prices of the sale. */
  lines: LineItem[];
  /** What the buyer gets for them. */
  act: string;
  /** The document that corrects the one of the sale. */
  corr: string;
  /** With VAT. */
  sum: number;
  st: 'new' | 'check' | 'accepted' | 'refunded' | 'rej';
  /** What has come into the warehouse. */
  goods?: StockGoods[];
}

export const RETC_ST: Status<ClientReturn['st']>[] = [
  ['new',      'Новый',             'info'],
  ['check',    'Проверка качества', 'warn'],
  ['accepted', 'Принят на склад',   'acc'],
  ['refunded', 'Деньги возвращены', 'ok'],
  ['rej',      'Отказ',             'err'],
];

const RETAIL_BUYER = 'Розничный покупатель';

/** Whether nobody has decided about it. */
export const isToCheck = ({ st }: ClientReturn): boolean => st === 'new' || st === 'check';

/** Whether the goods are in the warehouse again. */
export const isBack = ({ st }: ClientReturn): boolean => st === 'accepted' || st === 'refunded';

export const RETC: ClientReturn[] = daily(() => table<Omit<ClientReturn, 'cp' | 'corr' | 'sum'>>()(
  ['id',     'date',      'sale',    'wh',     'reason',                 'lines',                    'act',            'st'], [
  ['ВК-118', dateStr(0),  'РТ-3301', 'Москва', 'Брак',                   trL([['EL-1042', 2]], .82), 'Заменить товар', 'check'],
  ['ВК-117', dateStr(-2), 'РТ-3302', 'Москва', 'Повреждён при доставке', trL([['CF-5002', 1]], .88), 'Вернуть деньги', 'refunded'],
  ['ВК-116', dateStr(-4), '',        'Москва', 'Не подошёл',             trL([['EL-1188', 1]], 1),   'Вернуть деньги', 'accepted'],
]).map((r) => {
  const sale = SALES.find(({ id }) => id === r.sale);
  const goods = r.st === 'check' ? undefined : goodsAt(r.wh, r.lines);
  const sum = trGross({ lines: r.lines, vat: TAX.docVat() });
  return { ...r, cp: sale?.cp ?? RETAIL_BUYER, corr: sale ? 'УКД через ЭДО' : 'Чек возврата', sum, goods };
}));
