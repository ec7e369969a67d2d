import { daily, dateStr, table } from '#kit';
import { PARTY } from '../parties.ts';
import { deal } from '../sales/deals.ts';

/** A line of the bank statement and the document that it belongs to. */
export interface BankLine {
  id: string;
  date: string;
  /** The other party. */
  cp: string;
  /** Roubles; negative when the money went out. */
  sum: number;
  purp: string;
  /** The matched or suggested document, or nothing. */
  doc: string;
  st: 'match' | 'sugg' | 'new';
}

export const BANK_STMT: BankLine[] = daily(() => table<BankLine>()(
  ['id',  'date',      'cp',                  'sum',      'doc',          'st',    'purp'], [
  ['bs1', dateStr(0),  deal('D-1052').co,     12_200_000, 'СЧ-2026-0898', 'match', 'Оплата по счёту СЧ-2026-0898'],
  ['bs2', dateStr(0),  deal('D-1057').co,     20_000_000, 'СЧ-2026-0907', 'sugg',  'Частичная оплата за фулфилмент'],
  ['bs3', dateStr(0),  'Холод-Сервис Вуокса', -480_000,   '',             'new',   'Ремонт холодильной камеры, склад Санкт-Петербург'],
  ['bs4', dateStr(-1), PARTY.coffee,          -3_400_000, 'ПП-1042',      'match', 'Оплата за кофе в зёрнах'],
  ['bs5', dateStr(-1), 'Сбербанк',            -12_400,    '',             'new',   'Комиссия за ведение счёта'],
  ['bs6', dateStr(-1), 'СБП и инкассация',    1_284_000,  '',             'sugg',  'Наличные курьеров и оплаты по QR'],
]));
