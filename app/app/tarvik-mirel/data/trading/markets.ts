import { leadTo, table, walk } from '#kit';

/** Something that the trading desk watches or trades. */
export interface Market {
  /** Its key in `MKT`. */
  k: string;
  sym: string;
  name: string;
  cls: string;
  px: number;
  /** The price at which the day opened. */
  open: number;
  /** How far one live tick may move the price, as a fraction. */
  vol: number;
  /** Decimals shown. */
  dec: number;
  venue: string;
  /** The last 48 prices, the current one at the end. */
  hist: number[];
  /** Where the price last moved. */
  dir?: 1 | -1;
}

const QUOTES = table<Market>()(
  ['k',      'sym',      'name',           'cls',              'px',    'open',  'vol',  'dec', 'venue'], [
  ['BTC',    'BTC/USDT', 'Bitcoin',        'Крипто',           104_250, 101_820, 0.0016, 2,     'Binance'],
  ['ETH',    'ETH/USDT', 'Ethereum',       'Крипто',           3884,    3812,    0.002,  2,     'Binance'],
  ['SOL',    'SOL/USDT', 'Solana',         'Крипто',           182.4,   186.9,   0.0026, 2,     'Bybit'],
  ['NVDA',   'NVDA',     'NVIDIA',         'Акции США',        168.42,  165.1,   0.0012, 2,     'NASDAQ'],
  ['AAPL',   'AAPL',     'Apple',          'Акции США',        236.18,  237.4,   0.0009, 2,     'NASDAQ'],
  ['TSLA',   'TSLA',     'Tesla',          'Акции США',        312.66,  305.9,   0.0018, 2,     'NASDAQ'],
  ['KSPI',   'KSPI',     'Kaspi.kz',       'Акции Казахстана', 96.3,    95.12,   0.0011, 2,     'NASDAQ'],
  ['HSBK',   'HSBK',     'Halyk Bank',     'Акции Казахстана', 19.42,   19.55,   0.0012, 2,     'KASE'],
  ['XAU',    'XAU/USD',  'Золото',         'Металлы',          3418.5,  3402.2,  0.0006, 1,     'IBKR'],
  ['USDKZT', 'USD/KZT',  'Доллар к тенге', 'Валюта',           515.42,  514.8,   0.0003, 2,     'KASE'],
]);

/** The day so far: from about the opening price to exactly the current one. */
const history = ({ px, open, vol }: (typeof QUOTES)[number], seed: number): number[] =>
  leadTo(walk(48, open, vol * 6, 0, seed), px);

export const MKT: Record<string, Market> = Object.fromEntries(
  QUOTES.map((quote, i) => [quote.k, { ...quote, hist: history(quote, 100 + i) }]),
);
