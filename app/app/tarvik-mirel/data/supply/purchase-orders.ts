import { daily, dateStr, type Status } from '#kit';
import type { Approval } from '../finance/approvals.ts';
import { type LineItem, xLinesNet } from '../items.ts';
import { PARTY } from '../parties.ts';
import { SKUS } from '../sales/stock.ts';
import { TAX, type VatRate } from '../taxes/index.ts';
import type { StockGoods } from '../trade/goods.ts';
import { supKZ } from './suppliers.ts';

/** An order to a supplier. */
export interface PurchaseOrder {
  id: string;
  /** The supplier's name. */
  sup: string;
  /** The warehouse that receives the goods. */
  wh: string;
  /** When they should arrive; "—" when nobody knows. */
  eta: string;
  st: 'draft' | 'appr' | 'sent' | 'transit' | 'recv';
  /** Prices are without VAT. */
  lines: LineItem[];
  /** Without and with VAT. */
  sum: number;
  total: number;
  items: number;
  /** The day when the supplier confirmed it in the portal. */
  vconf?: string;
  /** The sum that was approved: once the order is sent, it can't cost more. */
  agreed: number;
  note?: string;
  /** The department's request that it was made for. */
  prq?: string;
  /** The tender that its supplier has won. */
  rfq?: string;
  /** The request for approval that waits with it in the trash. */
  asked?: Approval;
  /** The goods that have come with the order itself, and not by a warehouse task. */
  goods?: StockGoods[];
}

export const PO_ST: Status<PurchaseOrder['st']>[] = [
  ['draft',   'Черновик',        'mute'],
  ['appr',    'На согласовании', 'warn'],
  ['sent',    'Отправлен',       'info'],
  ['transit', 'В пути',          'acc'],
  ['recv',    'Получен',         'ok'],
];

/** Whether the supplier has got it. */
export const isPlaced = ({ st }: PurchaseOrder): boolean => st !== 'draft' && st !== 'appr';

export const hasArrived = ({ st }: PurchaseOrder): boolean => st === 'recv';

/** The VAT that a supplier adds to an order; none comes from abroad. */
export const poVat = (order?: Partial<PurchaseOrder> | null): VatRate => (supKZ(order?.sup) ? TAX.docVat() : undefined);

/** What an order comes to. */
export function poAmounts(order: Pick<PurchaseOrder, 'sup' | 'lines'>): Pick<PurchaseOrder, 'sum' | 'total' | 'items'> {
  const net = xLinesNet(order.lines);
  return { sum: net, total: TAX.gross(net, poVat(order)), items: order.lines.length };
}

const goods = (sku: string, q: number, p: number): LineItem => ({ n: SKUS.find((item) => item.sku === sku)!.n, q, p, sku });

export const PO: PurchaseOrder[] = daily(() => [
  {
    id: 'ЗП-2209', sup: PARTY.coffee, wh: 'Москва', eta: dateStr(4), st: 'sent' as const,
    lines: [goods('CF-5001', 200, 9800), { n: 'Сироп ванильный 1 л', q: 80, p: 8750 }],
  },
  {
    id: 'ЗП-2207', sup: 'BeautyLab', wh: 'Москва', eta: dateStr(21), st: 'draft' as const,
    lines: [goods('BT-4120', 300, 7200)],
    note: 'Набор закончился на складе, нужна первая возможная отгрузка',
  },
  {
    id: 'ЗП-2206', sup: PARTY.coffee, wh: 'Москва', eta: dateStr(0), st: 'transit' as const,
    lines: [goods('CF-5001', 300, 9800), goods('CF-5002', 40, 11_500)],
  },
  {
    id: 'ЗП-2205', sup: PARTY.gadgets, wh: 'Москва', eta: dateStr(16), st: 'sent' as const,
    lines: [
      { n: 'Цифровая рация', q: 40, p: 32_000 },
      { n: 'Нагрудный видеорегистратор', q: 25, p: 68_000 },
      { n: 'Зарядная станция', q: 4, p: 42_000 },
    ],
  },
  {
    id: 'ЗП-2204', sup: 'CleanTech Ltd', wh: 'Санкт-Петербург', eta: dateStr(-2), st: 'recv' as const,
    lines: [goods('HM-2201', 40, 72_790), goods('HM-2245', 60, 10_630)],
    goods: [{ sku: 'HM-2201', n: 'Робот-пылесос S8', q: 40, unit: 'шт.' }],
  },
  {
    id: 'ЗП-2203', sup: PARTY.gadgets, wh: 'Москва', eta: dateStr(19), st: 'appr' as const,
    lines: [goods('EL-1042', 1200, 14_000), goods('EL-1188', 1000, 22_400), goods('EL-1301', 2000, 5500), goods('EL-1420', 4000, 1750)],
  },
].map((order) => ({ ...order, ...poAmounts(order), agreed: xLinesNet(order.lines) })));
