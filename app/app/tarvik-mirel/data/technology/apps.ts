import { table } from '#kit';

/** A software product of the holding. */
export interface App {
  id: string;
  n: string;
  sub: string;
  plat: string[];
  /** Three numbers: "3.4.1". */
  ver: string;
  build: string;
  /** Users a day and a month. */
  dau: number;
  mau: number;
  /** The share of use without a crash, percent; null while nobody uses it. */
  crash: number | null;
  /** The rating in the stores; null when it is in none. */
  rating: number | null;
  /** The percentage of users who receive this version. */
  rollout: number;
  st: 'dev' | 'review' | 'rollout' | 'live';
  color: string;
  icon: string;
  biz: string;
}

export const APPS: App[] = table<App>()(
  ['id',      'n',                    'ver',    'build', 'dau',  'mau',   'crash', 'rating', 'rollout', 'st',      'color',   'icon',    'biz',       'sub', 'plat'], [
  ['mirel-m', 'Tarvik Mirel',         '3.4.1',  '3410',  1240,   2100,    99.92,   4.8,      100,       'live',    '#3346F0', 'mirel',   'tech',
    'Мобильное приложение руководителя', ['iOS', 'Android']],
  ['mirel-d', 'Tarvik Mirel Desktop', '2.8.0',  '2800',  860,    1320,    99.71,   4.6,      100,       'live',    '#1E2A78', 'monitor', 'tech',
    'Приложение для Windows, macOS, Linux', ['Windows', 'macOS', 'Linux']],
  ['retail',  'Tarvik Retail',        '5.12.0', '51200', 48_200, 184_000, 99.64,   4.7,      35,        'rollout', '#C2410C', 'cart',    'retail',
    'Магазин для покупателей', ['iOS', 'Android']],
  ['cafe',    'Tarvik Café',          '2.3.4',  '2340',  9100,   41_200,  99.81,   4.9,      100,       'live',    '#A16207', 'store',   'cafe',
    'Заказ навынос и лояльность', ['iOS', 'Android']],
  ['pos',     'Tarvik Café POS',      '1.9.2',  '1920',  64,     64,      99.98,   null,     100,       'live',    '#15803D', 'receipt', 'cafe',
    'Касса и кухонный экран', ['Windows']],
  ['courier', 'Tarvik Courier',       '4.1.0',  '4100',  188,    212,     98.9,    4.2,      100,       'review',  '#0E7490', 'truck',   'logistics',
    'Приложение курьера', ['Android']],
]);
