import { dateStr, rnd, type Status } from '#kit';

/** Where customers order; the marketplaces come first. */
export const CHANNELS = ['Яндекс Маркет', 'Wildberries', 'Ozon', 'Сайт', 'Приложение'];

export const CITIES = ['Москва', 'Санкт-Петербург', 'Казань', 'Екатеринбург', 'Новосибирск', 'Самара', 'Нижний Новгород', 'Тула'];

/** What a customer has ordered through one of the channels. */
export interface Order {
  id: string;
  cust: string;
  ch: string;
  city: string;
  sum: number;
  items: number;
  st: 'new' | 'pick' | 'ship' | 'done' | 'ret';
  /** When it was made: "сегодня, 17:52", "вчера" or a date. */
  t: string;
}

export const ORD_ST: Status<Order['st']>[] = [
  ['new',  'Новый',     'info'],
  ['pick', 'Сборка',    'warn'],
  ['ship', 'В пути',    'acc'],
  ['done', 'Доставлен', 'ok'],
  ['ret',  'Возврат',   'err'],
];

const NAMES = ['Айгерим', 'Дмитрий', 'Алия', 'Вероника', 'Данияр', 'Константин', 'Мадина', 'Григорий', 'Ерлан', 'Татьяна', 'Жанар', 'Фёдор'];
const INITIALS = ['К.', 'Б.', 'С.', 'Т.', 'М.', 'Ж.', 'А.', 'Н.'];

/** The latest orders, newest first. The draws stand in a fixed order, so that every start shows the same. */
export const ORDERS: Order[] = (() => {
  const next = rnd(77);
  const draw = <T>(list: readonly T[]): T => list[Math.floor(next() * list.length)];
  return Array.from({ length: 24 }, (_, i) => ({
    id: `ЗК-${48210 - i}`,
    cust: `${draw(NAMES)} ${draw(INITIALS)}`,
    ch: draw(CHANNELS),
    city: draw(CITIES),
    sum: Math.round((8000 + next() * 190_000) / 10) * 10,
    items: 1 + Math.floor(next() * 4),
    st: i < 3 ? 'new' : i < 7 ? 'pick' : i < 12 ? 'ship' : i < 22 ? 'done' : 'ret',
    t: i < 6
      ? `сегодня, ${17 - Math.floor(i / 2)}:${String(Math.floor(next() * 60)).padStart(2, '0')}`
      : i < 14 ? 'вчера' : dateStr(i < 15 ? -4 : i < 20 ? -5 : -6),
  }));
})();
