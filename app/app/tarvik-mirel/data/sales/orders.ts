import { daily, dateStr, rnd, type Status } from '#kit';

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

/** How many orders stand in each status of `ORD_ST`, the newest first. */
const IN_STATUS = [3, 4, 5, 10, 2];

/** When the order in that place was made. */
function orderTime(i: number, next: () => number): string {
  if (i < 6) return `сегодня, ${17 - Math.floor(i / 2)}:${String(Math.floor(next() * 60)).padStart(2, '0')}`;
  if (i < 14) return 'вчера';
  if (i < 15) return dateStr(-4);
  return dateStr(i < 20 ? -5 : -6);
}

/** The latest orders, newest first. The draws stand in a fixed order, so that every start shows the same. */
export const ORDERS: Order[] = daily(() => {
  const next = rnd(77);
  const draw = <T>(list: readonly T[]): T => list[Math.floor(next() * list.length)];
  const statuses = ORD_ST.flatMap(([st], i) => Array<Order['st']>(IN_STATUS[i]).fill(st));
  return statuses.map((st, i) => ({
    id: `ЗК-${48210 - i}`,
    cust: `${draw(NAMES)} ${draw(INITIALS)}`,
    ch: draw(CHANNELS),
    city: draw(CITIES),
    sum: Math.round((8000 + next() * 190_000) / 10) * 10,
    items: 1 + Math.floor(next() * 4),
    st,
    t: orderTime(i, next),
  }));
});
