import { table } from '#kit';

/** An advertising campaign. Amounts are roubles. */
export interface Campaign {
  id: string;
  n: string;
  /** Where it runs. */
  ch: string;
  budget: number;
  spent: number;
  /** Clicks for a hundred views. */
  ctr: number;
  /** What a new customer costs. */
  cpa: number;
  /** Revenue for a rouble spent. */
  roas: number;
  on: boolean;
  biz: string;
}

export const CAMPAIGNS: Campaign[] = table<Campaign>()(
  ['id', 'n',                           'ch',            'budget',   'spent',    'ctr', 'cpa',  'roas', 'on',  'biz'], [
  ['c1', 'Осенняя распродажа Retail',   'VK Реклама',    18_000_000, 12_400_000, 2.8,   2140,   4.8,    true,  'retail'],
  ['c2', 'Поиск: электроника Москва',   'Яндекс Директ', 9_000_000,  6_100_000,  5.6,   1580,   6.2,    true,  'retail'],
  ['c3', 'Установки Tarvik Retail App', 'VK Клипы',      7_500_000,  5_900_000,  1.9,   640,    2.1,    true,  'retail'],
  ['c4', 'Новое меню Tarvik Café',      'ВКонтакте',     3_200_000,  1_400_000,  3.4,   910,    3.6,    true,  'cafe'],
  ['c5', 'B2B-логистика: тендеры',      'Telegram Ads',  4_000_000,  3_800_000,  0.9,   28_400, 1.4,    false, 'logistics'],
  ['c6', 'Ретаргетинг корзины',         'Email и push',  1_200_000,  600_000,    7.9,   380,    9.4,    true,  'retail'],
]);
