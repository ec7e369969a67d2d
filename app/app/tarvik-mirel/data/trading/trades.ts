import { table } from '#kit';

/** A purchase or sale that has been carried out. */
export interface Trade {
  /** The time of day, or "сегодня, 14:05" with the moment at which that was said. */
  t: string;
  at?: number;
  /** A key of `MKT`. */
  k: string;
  side: 'buy' | 'sell';
  px: number;
  qty: number;
  /** The id of the bot that has traded; nothing if it was a person. */
  bot?: string;
}

/** The latest trades, the last one first. */
export const TRADES: Trade[] = table<Trade>()(
  ['t',     'k',    'side', 'px',      'qty', 'bot'], [
  ['17:58', 'BTC',  'buy',  104_120.5, 0.12, 'b1'],
  ['17:41', 'NVDA', 'sell', 168.3,     50,   undefined],
  ['17:02', 'ETH',  'buy',  3879.2,    1.5,  'b2'],
  ['16:45', 'BTC',  'sell', 104_410,   0.12, 'b1'],
]);
