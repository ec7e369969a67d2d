import { type Status, table } from '#kit';

/** What somebody has written about an app in a store. */
export interface Review {
  /** The app's id. */
  a: string;
  /** Stars, up to five. */
  s: number;
  /** The name under which it was written. */
  u: string;
  t: string;
  m: 'pos' | 'neg' | 'neu';
  /** The platform. */
  p: string;
}

export const MOODS: Status<Review['m']>[] = [
  ['pos', 'Позитивный',  'ok'],
  ['neg', 'Негативный',  'err'],
  ['neu', 'Нейтральный', 'mute'],
];

export const REVIEWS: Review[] = table<Review>()(
  ['a',       's', 'u',           'p',       'm',   't'], [
  ['retail',  5,   'Ирина К.',    'iOS',     'pos', 'Заказала вечером, утром уже привезли. Удобно, что видно, где курьер.'],
  ['retail',  2,   'Дмитрий В.',  'Android', 'neg', 'После обновления вылетает на оплате, и корзину приходится собирать заново.'],
  ['cafe',    5,   'Марат С.',    'iOS',     'pos', 'Предзаказ спасает по утрам: кофе уже ждёт на стойке, очереди нет.'],
  ['cafe',    4,   'Полина Ж.',   'Android', 'neu', 'Всё хорошо, но хотелось бы тратить баллы и на десерты.'],
  ['courier', 2,   'Алишер Т.',   'Android', 'neg', 'На длинном маршруте карта закрывается сама, адрес приходится искать ещё раз.'],
]);
