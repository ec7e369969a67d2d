import { daily, dateStr, type Status, table } from '#kit';
import type { Approval } from '../finance/approvals.ts';
import { type LineItem, xLinesNet } from '../items.ts';
import { B2B } from '../partners/client-orders.ts';
import { person } from '../people.ts';
import { TAX } from '../taxes/index.ts';
import { AGREES } from './agreements.ts';
import { goodsAt, type StockGoods, trL } from './goods.ts';

/** The shipment of goods to a client, with its transfer document (УПД). */
export interface Sale {
  id: string;
  date: string;
  /** The buyer's name. */
  cp: string;
  /** The number of the client's order: of one in the warehouse, or in the client's portal. */
  ord: string;
  /** The id of the agreement on whose terms the client buys. */
  agree: string;
  wh: string;
  /** Prices are without VAT, unless `incl` says so. */
  lines: LineItem[];
  vat: string;
  incl?: boolean;
  /** The document that goes with the goods. */
  doc: string;
  /** With VAT. */
  sum: number;
  /** How far the transfer document has come with the buyer. */
  edo: 'none' | 'sent' | 'dlv' | 'sign' | 'rej';
  /** The number of the transfer document, once there is one, and that of the one which it has replaced. */
  esf?: string;
  annulled?: string;
  /** Why the buyer has rejected it. */
  why?: string;
  mgr: string;
  st: 'draft' | 'ship' | 'done' | 'ret';
  /** The finance department lets it go although the client's credit is blocked. */
  exc?: boolean;
  /** While it is in the trash: what to ask again about that once it is back. */
  asked?: Approval;
  /** The invoice that bills it. */
  inv?: string;
  /** How many invoices it can still get: one, until it has it. */
  unbilled: number;
  /** What has left the warehouse, and the draft that holds what wasn't there. */
  goods?: StockGoods[];
  rest?: string;
  /** How many units have come back. */
  back?: number;
}

export const SALE_ST: Status<Sale['st']>[] = [
  ['draft', 'Черновик',     'warn'],
  ['ship',  'Отгружена',    'acc'],
  ['done',  'Закрыта',      'ok'],
  ['ret',   'Есть возврат', 'mute'],
];

export const EDO_ST: Status<Sale['edo']>[] = [
  ['none', 'Не отправлен', 'mute'],
  ['sent', 'Отправлен',    'info'],
  ['dlv',  'Доставлен',    'acc'],
  ['sign', 'Подписан',     'ok'],
  ['rej',  'Отклонён',     'err'],
];

/** What the buyer has to pay for it. */
export const trGross = ({ lines, vat, incl }: Pick<Sale, 'lines' | 'vat' | 'incl'>): number =>
  incl ? xLinesNet(lines) : TAX.gross(xLinesNet(lines), vat);

/** Whether its goods have left the warehouse. */
export const isShipped = ({ st }: Pick<Sale, 'st'>): boolean => st !== 'draft';

/** Whether the buyer has yet to sign for goods that have left. */
export const isUnsigned = (r: Sale): boolean => isShipped(r) && r.edo !== 'sign';

/** The buyer of each agreement. */
const buyer = (agree: string): string => AGREES.find(({ id }) => id === agree)!.cp;

/** What a wholesale client has ordered, at prices with VAT. */
const ordered = (id: string): LineItem[] => structuredClone(B2B.find((order) => order.id === id)!.lines);

export const SALES: Sale[] = daily(() => table<Omit<Sale, 'cp' | 'vat' | 'doc' | 'sum' | 'unbilled'>>()(
  ['id',      'date',      'ord',      'agree',  'wh',              'lines',                                       'incl',    'st',    'edo',  'esf',     'mgr',              'inv',          'back',    'why'], [
  ['РТ-3305', dateStr(0),  'B2B-2043', 'СГ-101', 'Москва',          ordered('B2B-2043'),                           true,      'draft', 'none', undefined, person('u10').name, undefined,      undefined, undefined],
  ['РТ-3304', dateStr(0),  'ЗК-48190', 'СГ-103', 'Санкт-Петербург', trL([['EL-1188', 40], ['EL-1301', 100]], .84), undefined, 'draft', 'none', undefined, person('u4').name,  undefined,      undefined, undefined],
  ['РТ-3303', dateStr(-1), 'B2B-2042', 'СГ-101', 'Москва',          trL([['EL-1042', 60], ['EL-1420', 200]], .88), undefined, 'ship',  'dlv',  '184512',  person('u10').name, 'СЧ-2026-0912', undefined, undefined],
  ['РТ-3302', dateStr(-2), 'ЗК-48177', 'СГ-104', 'Москва',          trL([['CF-5001', 120], ['CF-5002', 10]], .88), undefined, 'ret',   'sign', '184377',  person('u10').name, undefined,      1,         undefined],
  ['РТ-3301', dateStr(-3), 'ЗК-48160', 'СГ-102', 'Москва',          trL([['EL-1042', 25], ['EL-1188', 15]], .82),  undefined, 'done',  'sign', '184250',  person('u4').name,  undefined,      undefined, undefined],
  ['РТ-3300', dateStr(-5), 'ЗК-48121', 'СГ-105', 'Казань',          trL([['KD-3010', 80]], .82),                   undefined, 'ship',  'rej',  '184101',  person('u10').name, undefined,      undefined,
    'Покупатель: неверный адрес доставки в УПД'],
]).map((sale) => {
  const vat = TAX.docVat();
  const goods = isShipped(sale) ? goodsAt(sale.wh, sale.lines) : undefined;
  const sum = trGross({ ...sale, vat });
  return { ...sale, cp: buyer(sale.agree), vat, doc: 'УПД через ЭДО', sum, goods, unbilled: sale.inv ? 0 : 1 };
}));
