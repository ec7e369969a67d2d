import { daily, dateStr, earlier, fmtPhone, rnd, type Status } from '#kit';
import { type LineItem, xLinesNet } from '../items.ts';
import { PARTY } from '../parties.ts';
import { SKUS } from './stock.ts';

/** Where customers order; the marketplaces come first. */
export const CHANNELS = ['Яндекс Маркет', 'Wildberries', 'Ozon', 'Сайт', 'Приложение'];

export const CITIES = ['Москва', 'Санкт-Петербург', 'Казань', 'Екатеринбург', 'Новосибирск', 'Самара', 'Нижний Новгород', 'Тула'];

/** How customers pay. */
export const ORD_PAY = ['СБП', 'Рассрочка', 'Карта', 'Наличные курьеру', 'Безнал по счёту'];

/** What a customer has ordered through one of the channels. */
export interface Order {
  id: string;
  cust: string;
  ph: string;
  ch: string;
  pay?: string;
  city: string;
  addr: string;
  /** Prices include VAT. */
  lines: LineItem[];
  /** What the lines come to, and how many they are. */
  sum: number;
  items: number;
  st: 'new' | 'pick' | 'ship' | 'done' | 'ret';
  /** When it was made: "сегодня, 17:52", "вчера" or a date. */
  t: string;
  /** For the courier. */
  note?: string;
  /** Why it came back, and how much of the money goes back. */
  retWhy?: string;
  retSum?: number;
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
const MOSCOW = ['Тверская', 'Мясницкая', 'Покровка', 'Пятницкая', 'Новый Арбат'];
const ELSEWHERE = ['Ленина', 'Советская', 'Мира', 'Гагарина', 'Пушкина'];

/** How many orders stand in each status of `ORD_ST`, the newest first. */
const IN_STATUS = [3, 4, 5, 10, 2];

/** From where on, and up to where, orders are still on their way although later ones have come. */
const LONGER = [14, 17] as const;

/** The order of a company, for its office. */
const OFFICE = 16;

/** When the order in that place was made. */
function orderTime(i: number, next: () => number): string {
  if (i < 6) return earlier(`${17 - Math.floor(i / 2)}:${String(Math.floor(next() * 60)).padStart(2, '0')}`, '18:00');
  if (i < 14) return 'вчера';
  if (i < 15) return dateStr(-4);
  return dateStr(i < 20 ? -5 : -6);
}

/** That many goods, for exactly that amount. */
function goods(i: number, count: number, total: number): LineItem[] {
  const stock = SKUS.slice((3 * i) % 8);
  const price = Math.round(total / count / 10) * 10;
  return Array.from({ length: count }, (_, k) => {
    const { n, sku } = stock[k % stock.length];
    return { n, q: 1, p: k < count - 1 ? price : total - price * k, sku };
  });
}

/** What the pickers have tasks for, by the order's place in the table. */
const PICKED: Partial<Record<number, readonly (readonly [sku: string, q: number])[]>> = {
  3: [['EL-1042', 2], ['EL-1420', 3], ['HM-2245', 1]],
  4: [['HM-2290', 1], ['EL-1188', 1]],
  6: [['HM-2201', 1]],
};

/** Those goods at their usual prices. */
function picked(i: number): Pick<Order, 'lines' | 'sum' | 'items'> | undefined {
  const lines = PICKED[i]?.map(([sku, q]): LineItem => {
    const { n, price } = SKUS.find((item) => item.sku === sku)!;
    return { n, q, p: price, sku };
  });
  return lines && { lines, sum: xLinesNet(lines), items: lines.length };
}

/** The latest orders, newest first. The draws stand in a fixed order, so that every start shows the same. */
export const ORDERS: Order[] = daily(() => {
  const next = rnd(77);
  const draw = <T>(list: readonly T[]): T => list[Math.floor(next() * list.length)];
  const statuses = ORD_ST.flatMap(([st], i) => Array<Order['st']>(IN_STATUS[i]).fill(st)).fill('ship', ...LONGER);
  return statuses.map((st, i) => {
    const name = `${draw(NAMES)} ${draw(INITIALS)}`;
    const [ch, city] = [draw(CHANNELS), draw(CITIES)];
    const sum = Math.round((8000 + next() * 190_000) / 10) * 10;
    const items = 1 + Math.floor(next() * 4);
    return {
      id: `ЗК-${48210 - i}`,
      cust: i === OFFICE ? PARTY.builder : name,
      ph: fmtPhone(`7901${2_000_000 + 7919 * i}`),
      ch,
      pay: ORD_PAY[i % 4],
      city,
      addr: `${city}, ул. ${(city === 'Москва' ? MOSCOW : ELSEWHERE)[i % 5]}, ${10 + 3 * i}`,
      lines: goods(i, items, sum),
      sum,
      items,
      ...picked(i),
      st,
      t: orderTime(i, next),
      ...(st === 'ret' && { retWhy: 'Не подошёл товар', retSum: sum }),
    };
  });
});
