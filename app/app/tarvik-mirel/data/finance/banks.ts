import { sum, table } from '#kit';

export interface BankAccount {
  id: string;
  n: string;
  /** The number as people write it. */
  acc: string;
  /** In the account's own currency. */
  bal: number;
  cur: string;
  /** How long ago the last statement came; `at` is when, if somebody has fetched it. */
  sync: string;
  at?: number;
  color: string;
}

export const BANKS: BankAccount[] = table<BankAccount>()(
  ['id',  'n',                   'acc',                         'bal',         'cur', 'sync',         'color'], [
  ['bk1', 'Сбербанк Бизнес',     '40702 810 4 3800 0123456',    2_840_000_000, 'RUB', '1 мин назад',  '#15803D'],
  ['bk2', 'Т-Банк',              '40702 810 1 1000 0987654',    2_210_000_000, 'RUB', '5 мин назад',  '#CA8A04'],
  ['bk3', 'Альфа-Банк',          '40702 810 9 0200 0456789',    1_060_000_000, 'RUB', '12 мин назад', '#B91C1C'],
  ['bk4', 'Альфа-Банк, USD',     '40702 840 2 0200 0112233',    1_240_000,     'USD', '12 мин назад', '#0E7490'],
  ['bk5', 'Interactive Brokers', 'IE07 IBKR 9310 0112 3456 78', 1_480_000,     'USD', 'онлайн',       '#6D28D9'],
]);

/** The money on all accounts in one currency, in that currency. */
export const balance = (currency: string): number =>
  sum(BANKS.filter(({ cur }) => cur === currency).map(({ bal }) => bal));
