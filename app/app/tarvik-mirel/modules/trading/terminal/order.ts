import { MKT, type TradeOrder } from '#data';

/** An order that isn't placed yet. */
export interface Order extends Pick<TradeOrder, 'k' | 'side' | 'qty'> {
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

export const priceOf = ({ k, px = MKT[k].px }: Order): number => px;

export const total = (order: Order): number => priceOf(order) * order.qty;

const isAmount = (value: number): boolean => value > 0 && Number.isFinite(value);

/** What an order lacks before it can be placed: a quantity or a price. */
export const lacks = (order: Order): 'Qty' | 'Px' | undefined =>
  !isAmount(order.qty) ? 'Qty' : !isAmount(priceOf(order)) ? 'Px' : undefined;
