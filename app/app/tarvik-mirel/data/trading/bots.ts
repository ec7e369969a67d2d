import { daily, table } from '#kit';

/** A program that trades by itself. */
export interface TradeBot {
  id: string;
  n: string;
  /** A key of `MKT`. */
  k: string;
  strat: string;
  on: boolean;
  /** When somebody has last switched it on or off. */
  at?: number;
  /** Profit in dollars, and in percent of the capital. */
  pnl: number;
  pnlp: number;
  /** How much of the day's loss limit is used up, percent. */
  dd: number;
  trades: number;
  /** The capital in dollars. */
  alloc: number;
  risk: 'ok' | 'warn' | 'mute';
  /** What else somebody has set. */
  set?: BotSettings;
}

/** The limits that a bot keeps to. */
export interface BotSettings {
  lev: string;
  /** The prices between which it trades, in dollars, and how many levels there are. */
  low: number;
  high: number;
  levels: number;
  /** The loss at which it stops, in percent. */
  stop: number;
}

export const BOTS: TradeBot[] = daily(() => table<TradeBot>()(
  ['id', 'n',                          'k',      'strat',                               'on',  'pnl',  'pnlp', 'dd', 'trades', 'alloc', 'risk'], [
  ['b1', 'Сетка BTC',                  'BTC',    'Сеточная торговля 98–110 тыс',        true,  12_840, 4.1,    70,   388,      320_000, 'warn'],
  ['b2', 'Усреднение ETH',             'ETH',    'DCA раз в 4 часа при падении > 1,5%', true,  6420,   3.2,    22,   41,       200_000, 'ok'],
  ['b3', 'Арбитраж Binance ↔ Bybit',   'BTC',    'Межбиржевой спред > 0,12%',           true,  3910,   2.6,    8,    1290,     150_000, 'ok'],
  ['b4', 'AI Momentum NASDAQ',         'NVDA',   'Сигналы модели по новостям и объёму', false, -1820,  -0.9,   41,   66,       200_000, 'mute'],
  ['b5', 'Возврат к среднему USD/KZT', 'USDKZT', 'Отклонение от VWAP > 0,4%',           true,  880,    0.6,    15,   27,       140_000, 'ok'],
]));
