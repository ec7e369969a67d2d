import { daily, monthName, table } from '#kit';
import { PARTY } from '../parties.ts';
import { deal } from '../sales/deals.ts';

/** Money that has just come into an account or left it. */
export interface Operation {
  date: 'сегодня' | 'вчера';
  /** The other party. */
  cp: string;
  purp: string;
  bank: string;
  /** Roubles; negative when the money went out. */
  sum: number;
  /** What it counts as in the statement of profit and loss. */
  item: string;
}

export const OPERATIONS: Operation[] = daily(() => table<Operation>()(
  ['date',    'cp',                      'purp',                                 'bank',            'sum',        'item'], [
  ['сегодня', deal('D-1052').co,         'Оплата по счёту СЧ-2026-0898',         'Сбербанк Бизнес', 12_200_000,  'Выручка'],
  ['сегодня', 'Эквайринг и СБП',         'Оплаты картами и по QR за день',       'Т-Банк',          38_200_000,  'Выручка'],
  ['сегодня', 'УК «Тверской двор»',      'Аренда офиса и коммунальные услуги',   'Сбербанк Бизнес', -2_180_000,  'Аренда'],
  ['вчера',   PARTY.coffee,              'Оплата за кофе в зёрнах',              'Т-Банк',          -3_400_000,  'Себестоимость'],
  ['вчера',   'Yandex Cloud',            `Облачные серверы за ${monthName(-1)}`, 'Альфа-Банк',      -20_400_000, 'IT'],
]));
