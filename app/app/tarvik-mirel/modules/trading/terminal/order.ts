import { MKT, POSITIONS, type Position, type TradeOrder } from '#data';
import { fmx, usd } from '#kit';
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

const isAmount = (value: number): boolean => value > 0 && Number.isFinite(value);

/** Why an order can't be placed, and the field to mend: it lacks a quantity or a price, or takes more than there is. */
export function lacks(order: OrderDraft): readonly [text: string, field: 'Qty' | 'Px' | 'Tp' | 'Sl'] | undefined {
  const { k, side, qty, exit: { tp = Infinity, sl = 0 } = {} } = order;
  if (!isAmount(qty)) return ['Укажите количество', 'Qty'];
  if (!isAmount(priceOf(order))) return ['Укажите цену', 'Px'];
  if (!(tp > priceOf(order))) return ['Тейк-профит должен быть выше цены', 'Tp'];
  if (!(sl < priceOf(order))) return ['Стоп-лосс должен быть ниже цены', 'Sl'];
  if (side === 'buy')
    return total(order) + fee(order) > CASH_USD
      ? [`Не хватает свободных денег: доступно ${usd(CASH_USD, 0)}`, 'Qty']
      : undefined;
  const held = heldOf(k)?.qty ?? 0;
  return qty > held ? [`Продать можно не больше, чем есть в позиции: ${fmx(held, 8)}`, 'Qty'] : undefined;
}
