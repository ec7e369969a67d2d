import { MKT, POSITIONS, type Position, TRADE_ACCOUNTS, type TradeOrder } from '#data';
import { fmx, fnum, parseNum, usd } from '#kit';
import { CASH_USD } from '#shell';

/** An order that isn't placed yet. */
export interface OrderDraft extends Pick<TradeOrder, 'k' | 'side' | 'qty' | 'exit'> {
  type: keyof typeof TYPES;
  /** Without a price of its own, it is at that of the market. */
  px?: number;
  acc: string;
  lev: number;
}

/** What the types of orders are called: as a choice, in a question, in the list of orders. */
export const TYPES = {
  market: { tab: 'Рыночный', name: 'Рыночный', short: '' },
  limit: { tab: 'Лимит', name: 'Лимитный', short: 'Лимит' },
  stop: { tab: 'Стоп', name: 'Стоп', short: 'Стоп' },
};

export const priceOf = ({ k, px = MKT[k].px }: OrderDraft): number => px;

export const total = (order: OrderDraft): number => priceOf(order) * order.qty;

export const fee = (order: OrderDraft): number => total(order) / 1000;

/** The position that purchases add to and sales take from. */
export const heldOf = (k: string): Position | undefined =>
  POSITIONS.find((position) => position.k === k && position.side === 'long');

/** The account through which a market is traded, unless somebody chooses another. */
export const accountOf = (k: string): string =>
  (TRADE_ACCOUNTS.find(({ venues }) => venues?.includes(MKT[k].venue)) ?? TRADE_ACCOUNTS[0]).n;

/** A quantity as somebody has typed it. A share or a sum of money is none. */
export const typedQuantity = (text: string): number =>
  /[₽$€%]/.test(text) ? Number.NaN : Number(parseNum(text).toFixed(8));

/** As it is typed: a share of what is held, or what that share of the free money buys, of which one order takes only a part. */
export function shareOf({ k, side }: Pick<OrderDraft, 'k' | 'side'>, share: number, part = 0.1): string {
  const { px } = MKT[k];
  return side === 'sell'
    ? fmx((heldOf(k)?.qty ?? 0) * share, 8)
    : fnum(((CASH_USD * share) / px) * part, px > 1000 ? 3 : 0);
}

const isAmount = (value: number): boolean => value > 0 && Number.isFinite(value);

/** Why an order can't be placed, and the field to mend: it lacks a quantity or a price, or takes more than there is. */
export function lacks(order: OrderDraft): readonly [text: string, field: 'Qty' | 'Px' | 'Tp' | 'Sl'] | undefined {
  const { k, side, qty, exit: { tp = Infinity, sl = 0 } = {} } = order;
  const held = heldOf(k)?.qty ?? 0;
  if (side === 'sell' && !held) return ['Продавать нечего: позиции «Лонг» нет', 'Qty'];
  if (!isAmount(qty)) return ['Укажите количество', 'Qty'];
  if (!isAmount(priceOf(order))) return ['Укажите цену', 'Px'];
  if (!(tp > priceOf(order))) return ['Тейк-профит должен быть выше цены', 'Tp'];
  if (!(sl < priceOf(order))) return ['Стоп-лосс должен быть ниже цены', 'Sl'];
  if (side === 'buy')
    return total(order) + fee(order) > CASH_USD
      ? [`Не хватает свободных денег: доступно ${usd(CASH_USD, 0)}`, 'Qty']
      : undefined;
  return qty > held ? [`Продать можно не больше, чем есть в позиции: ${fmx(held, 8)}`, 'Qty'] : undefined;
}
