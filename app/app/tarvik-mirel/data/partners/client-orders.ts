import { daily, dateStr, hhmm, minutesAgo, type Status } from '#kit';
import { type LineItem, xLinesNet } from '../items.ts';
import { SKUS } from '../sales/stock.ts';
import { b2bPrice, CL } from './client.ts';

/** What the wholesale client has ordered. Prices include VAT. */
export interface ClientOrder {
  id: string;
  /** The day of delivery, and the hours. */
  date: string;
  slot: string;
  addr: string;
  lines: LineItem[];
  pay: string;
  st: 'new' | 'conf' | 'pick' | 'ship' | 'done' | 'cancel';
  /** The client's own number for it. */
  po?: string;
  cmt?: string;
  /** The invoice, and the warehouse's order, that were made for it. */
  inv?: string;
  wo?: string;
  /** The day when it was made. */
  at: string;
  sum: number;
  /** Who brings it: the driver, the lorry, when it arrives, and how much of the way is done, percent. */
  track?: { drv: string; car: string; eta: string; p: number };
  /** What the warehouse hasn't got of it. */
  lack?: string;
  /** Why it was cancelled. */
  why?: string;
}

export const B2B_ST: Status<ClientOrder['st']>[] = [
  ['new',    'Отправлен',   'info'],
  ['conf',   'Подтверждён', 'acc'],
  ['pick',   'Собирается',  'acc'],
  ['ship',   'В пути',      'acc'],
  ['done',   'Доставлен',   'ok'],
  ['cancel', 'Отменён',     'err'],
];

export const B2B_SLOTS = ['09:00–12:00', '12:00–15:00', '15:00–18:00'];

export const B2B_PAY = ['Отсрочка 30 дней по договору', 'Предоплата по счёту', 'QR по СБП при получении'];

/** Whether the client pays weeks after the order, which the credit limit has to allow. */
export const paysLater = (pay: string): boolean => pay.startsWith('Отсрочка');

/** Whether the client pays when the goods come. */
export const paysAtDoor = (pay: string): boolean => pay.startsWith('QR');

/** How the client may pay now: later only where the agreement lets it. */
export const payWays = (): string[] => [...(paysLater(CL.terms) ? [`${CL.terms} по договору`] : []), ...B2B_PAY.slice(1)];

/** Within how many days an order has to be paid. */
export const daysToPay = (pay: string): number => (paysLater(pay) ? Number(/\d+/.exec(pay)) : 3);

/** A line of an order: so many of an item, at the client's price. */
function bl(sku: string, q: number): LineItem {
  const item = SKUS.find((row) => row.sku === sku)!;
  return { n: item.n, q, p: b2bPrice(item) };
}

/** What the client pays for a product of that name; nothing comes back for what isn't in the catalogue. */
export function clientPrice(name: string): number | undefined {
  // Where several warehouses keep it, the price that it had first holds.
  const item = SKUS.findLast(({ n }) => n === name);
  return item && b2bPrice(item);
}

/** Lines at the prices of the catalogue, whatever they came with. */
export const atClientPrices = (lines: readonly LineItem[]): LineItem[] =>
  lines.map((line) => ({ ...line, p: clientPrice(line.n) ?? line.p }));

/** Neither delivered nor cancelled. */
export const isOpenB2b = ({ st }: ClientOrder): boolean => st !== 'done' && st !== 'cancel';

/** When the lorry comes that is on its way now. */
function arrival(): string {
  const soon = hhmm(new Date(minutesAgo(-25)));
  return `сегодня, ${soon > '13:40' ? soon : '13:40'}`;
}

export const B2B: ClientOrder[] = daily(() => [
  {
    id: 'B2B-2043', date: dateStr(1), slot: B2B_SLOTS[0], addr: CL.addrs[1], pay: B2B_PAY[0], st: 'pick' as const, at: dateStr(-1), po: 'VEL-PO-318',
    lines: [bl('EL-1042', 120), bl('EL-1420', 300), bl('EL-1301', 80)],
    cmt: 'Разгрузка с 9 до 11, въезд со двора, вторые ворота',
  },
  {
    id: 'B2B-2042', date: dateStr(0), slot: B2B_SLOTS[1], addr: CL.addrs[0], pay: B2B_PAY[0], st: 'ship' as const, at: dateStr(-3), po: 'VEL-PO-315',
    lines: [bl('EL-1188', 40), bl('EL-1042', 60)], inv: 'СЧ-2026-0912',
    track: { drv: 'Михаил Карпинюк', car: 'ГАЗон Next, Х417ЕР 799', eta: arrival(), p: 62 },
  },
  {
    id: 'B2B-2039', date: dateStr(-9), slot: B2B_SLOTS[0], addr: CL.addrs[2], pay: B2B_PAY[1], st: 'done' as const, at: dateStr(-14), po: 'VEL-PO-309',
    lines: [bl('HM-2290', 30), bl('HM-2245', 25)], inv: 'СЧ-2026-0884',
  },
  {
    id: 'B2B-2036', date: dateStr(-21), slot: B2B_SLOTS[2], addr: CL.addrs[3], pay: B2B_PAY[0], st: 'done' as const, at: dateStr(-26), po: 'VEL-PO-301',
    lines: [bl('EL-1420', 500), bl('EL-1301', 150)], inv: 'СЧ-2026-0871',
  },
].map((order) => ({ ...order, sum: Math.round(xLinesNet(order.lines)) })));
