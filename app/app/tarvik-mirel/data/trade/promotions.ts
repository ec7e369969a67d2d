import { daily, dateStr, type Status, table } from '#kit';

/** A discount, a gift or double bonuses for those who buy on certain terms. */
export interface Promotion {
  id: string;
  n: string;
  kind: string;
  val: number;
  /** What has to be bought. */
  cond: string;
  /** Whom it is for. */
  seg: string;
  /** The channels in which it holds. */
  ch: string[];
  from: string;
  to: string;
  /** How often it has been used, and what it has brought in besides, in roubles. */
  uses: number;
  eff: number;
  st: 'plan' | 'active' | 'paused' | 'done';
}

export const PROMO_ST: Status<Promotion['st']>[] = [
  ['plan',   'Запланирована', 'acc'],
  ['active', 'Идёт',          'ok'],
  ['paused', 'На паузе',      'warn'],
  ['done',   'Завершена',     'mute'],
];

export const PROMOS: Promotion[] = daily(() => table<Promotion>()(
  ['id',    'n',                                  'kind',       'val', 'cond',                    'seg',         'ch',                         'from',       'to',        'st',     'uses', 'eff'], [
  ['АК-31', 'Чёрная пятница: −15% на электронику', '% от суммы', 15,   'Категория «Электроника»', 'Все клиенты', ['Сайт', 'Ozon', 'Розница'],  dateStr(20),  dateStr(33), 'plan',   0,      0],
  ['АК-30', 'Кофе в зёрнах 2+1',                  'Подарок',    1,     'При покупке 2 кг',        'Все клиенты', ['Кофейни', 'Сайт'],          dateStr(-10), dateStr(20), 'active', 214,    1_860_000],
  ['АК-29', 'Опт от 5 млн: −3%',                  '% от суммы', 3,     'Заказ от 5 000 000 ₽',    'Опт',         ['B2B-кабинет'],              dateStr(-30), dateStr(60), 'active', 18,     4_200_000],
  ['АК-28', 'Бонусы ×2 для VIP',                  'Бонусы ×2',  2,     'Любая покупка',           'VIP',         ['Сайт', 'Приложение'],       dateStr(-14), dateStr(16), 'active', 96,     2_900_000],
  ['АК-27', 'Распродажа конструкторов',           '% от суммы', 25,    'Товар KD-3010',           'Все клиенты', ['Wildberries', 'Ozon'],      dateStr(-40), dateStr(-5), 'done',   1210,   11_600_000],
]));

/** The bonus programme of the shops, and their gift certificates. */
export const LOYAL = {
  n: 'Tarvik Club',
  members: 18_420,
  /** Percent of a purchase that come back as bonuses, and percent of a receipt that they may pay. */
  acc: 3,
  pay: 30,
  /** Days after which unused bonuses are gone. */
  burn: 180,
  /** Roubles. */
  earned: 41_600_000,
  spent: 27_900_000,
  /** How many certificates there are, and what they are worth. */
  certs: { issued: 640, sold: 512, used: 388, nom: [10_000, 25_000, 50_000] },
};
