import { daily, earlier, table } from '#kit';

/** The prices at which what an order buys is sold again: one to take the profit, one to stop the loss. */
export interface Exit {
  tp?: number;
  sl?: number;
}

/** What the desk holds now. */
export interface Position {
  id: string;
  /** A key of `MKT`. */
  k: string;
  side: 'long' | 'short';
  qty: number;
  entry: number;
  /** The leverage: 2 for "2x". */
  lev: number;
  /** The exchange or broker that holds it. */
  acc: string;
}

export const POSITIONS: Position[] = daily(() => table<Position>()(
  ['id', 'k',    'side',  'qty', 'entry', 'lev', 'acc'], [
  ['p1', 'BTC',  'long',  1.8,   98_640,  2,     'Binance'],
  ['p2', 'ETH',  'long',  24,    3710,    1,     'Binance'],
  ['p3', 'SOL',  'short', 420,   191.2,   3,     'Bybit'],
  ['p4', 'NVDA', 'long',  600,   151.3,   1,     'Interactive Brokers'],
  ['p5', 'KSPI', 'long',  1500,  88.4,    1,     'Freedom Broker'],
  ['p6', 'XAU',  'long',  12,    3360,    1,     'Interactive Brokers'],
]));

/** An order at an exchange that is not filled yet. */
export interface TradeOrder {
  id: string;
  /** A key of `MKT`. */
  k: string;
  side: 'buy' | 'sell';
  type: string;
  /** The limit, or the price that triggers it. */
  px: number;
  qty: number;
  filled: number;
  st: string;
  /** The id of the bot that has placed it; nothing if it was a person. */
  bot?: string;
  /** What the position will have that somebody wants by it. */
  acc?: string;
  lev?: number;
  exit?: Exit;
  /** What the take profit and the stop loss of a purchase have in common. The first one that is carried out ends the other. */
  pair?: string;
  /** When it was placed, as shown: "сегодня, 14:05". */
  t: string;
}

/** The latest order is the last one. */
export const ORDERS_T: TradeOrder[] = daily(() => table<TradeOrder>()(
  ['id', 'k',    'side', 'type',        'px',    'qty', 'filled', 'st',      'bot',     't'], [
  ['o3', 'TSLA', 'buy',  'Стоп-лимит',  300,     200,   0,        'Ожидает', undefined, earlier('09:30', '14:02')],
  ['o2', 'ETH',  'sell', 'Тейк-профит', 4100,    10,    0,        'Открыт',  'b2',      earlier('11:47', '14:02')],
  ['o1', 'BTC',  'buy',  'Лимит',       101_500, 0.5,   0,        'Открыт',  'b1',      earlier('14:02')],
]));
