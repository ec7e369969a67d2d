import { table } from '#kit';

/** An exchange or broker where the holding trades. */
export interface TradeAccount {
  n: string;
  /** The number of the account. */
  no: string;
  kind: string;
  /** In dollars. */
  bal: number;
  /** What the program may do there. */
  access: string;
  color: string;
  /** The venues whose markets are traded here first. */
  venues?: readonly string[];
}

const API = 'API: торговля без вывода средств';
const BROKER = 'Только чтение и торговля';

export const TRADE_ACCOUNTS: TradeAccount[] = table<TradeAccount>()(
  ['n',                   'no',        'kind',                 'bal',     'access', 'color',   'venues'], [
  ['Binance',             '418207365', 'Спот и фьючерсы',      1_120_000, API,      '#A16207', undefined],
  ['Bybit',               '90351748',  'Деривативы',           420_000,   API,      '#C2410C', undefined],
  ['Interactive Brokers', 'U7204518',  'Акции США, опционы',   890_000,   BROKER,   '#B91C1C', ['NASDAQ', 'IBKR']],
  ['Freedom Broker',      'D1046273',  'KASE, AIX, США',       410_000,   BROKER,   '#15803D', ['KASE']],
]);
