import { daily, dateStr, dayNo, dDiff, type Status, table } from '#kit';
import { ORDERS } from '../sales/orders.ts';
import { ZONES } from './zones.ts';

/** An order on its way to the customer's door. */
export interface Delivery {
  id: string;
  ord: string;
  cust: string;
  ph: string;
  addr: string;
  zone: string;
  date: string;
  /** "10:00–12:00" */
  slot: string;
  /** The courier's id, or nothing. */
  cour: string;
  st: 'new' | 'assigned' | 'picked' | 'route' | 'done' | 'fail' | 'return';
  /** Roubles to be paid at the door. */
  cod: number;
  pay: 'Оплачено онлайн' | 'По счёту' | 'Наличные или QR по СБП' | 'Только наличные' | 'Только QR по СБП';
  items: number;
  kg: number;
  cmt: string;
  /** What the pickers haven't found: it isn't in the parcel, and nobody pays for it. */
  lack?: string;
  /** When the courier will be there. */
  eta?: string;
  /** Why it was not handed over. */
  fail?: string;
  /** What proves that it was. */
  pod?: string;
  /** How that was paid, where the phone app has taken it. What comes by QR goes to the bank. */
  paidBy?: 'наличными' | 'QR по СБП';
  /** The cash order with which the money for it was handed in. */
  banked?: string;
  /** The place on the city map. */
  x: number;
  y: number;
}

export const DV_ST: Status<Delivery['st']>[] = [
  ['new',      'Ждёт курьера',     'info'],
  ['assigned', 'Назначена',        'acc'],
  ['picked',   'Забрал со склада', 'acc'],
  ['route',    'В пути',           'acc'],
  ['done',     'Доставлена',       'ok'],
  ['fail',     'Не доставлена',    'err'],
  ['return',   'Возврат на склад', 'warn'],
];

/** The two hours that a customer can choose. */
export const DV_SLOTS = ['10:00–12:00', '12:00–14:00', '14:00–16:00', '16:00–18:00', '18:00–20:00', '20:00–22:00'];

/** Whether a courier is at it. */
export const isUnderway = ({ st }: Delivery): boolean => st === 'assigned' || st === 'picked' || st === 'route';

/** How much of it the courier has got in notes, or gets when it is handed over. */
export const inNotes = ({ cod, pay, paidBy }: Delivery): number =>
  pay === 'Только QR по СБП' || paidBy === 'QR по СБП' ? 0 : cod;

/** Whether it is one of today, or is left from before. */
export const isForNow = ({ date }: Delivery): boolean => (dDiff(date) ?? 0) <= 0;

/** Whether it has to be given to a courier now. */
export const isWaiting = (r: Delivery): boolean => r.st === 'new' && isForNow(r);

/** The orders that they are for, as `ORDERS` has them: sent ones, or those that customers have by now. Two are for none. */
const FOR = [12, 13, 17, 7, 8, 9, 11, 5, 6, null, 22, 18, 10, null, 14, 15, 16];

/** What is known of a delivery by its place in the list, and what has to be paid for it at the door. */
function about(i: number, cod: number) {
  const order = FOR[i] === null ? undefined : ORDERS[FOR[i]];
  return {
    id: `ДС-${dayNo(7710 + i)}`,
    ord: order?.id ?? '',
    cust: (order ?? ORDERS[i]).cust,
    ph: `+7 (9${1 + (i % 9)}0) ${(200 + 41 * i) % 900}-${11 + ((7 * i) % 88)}-${30 + ((3 * i) % 69)}`,
    date: dateStr(0),
    cod,
    pay: cod ? 'Наличные или QR по СБП' : 'Оплачено онлайн',
  } as const;
}

/** Today's deliveries. */
export const DELIVS: Delivery[] = daily(() => [
  ...table<Delivery>()(
  ['addr',                                'zone', 'slot',        'cour', 'st',       'cmt'], [
  ['ул. Усачёва, 19, кв. 84',             'Z2',   '10:00–12:00', 'K-07', 'done',     ''],
  ['Комсомольский проспект, 28, кв. 117', 'Z2',   '10:00–12:00', 'K-07', 'done',     ''],
  ['ул. Малая Дмитровка, 16, кв. 9',      'Z3',   '11:00–13:00', 'K-11', 'done',     ''],
  ['Большая Пироговская ул., 37, кв. 52', 'Z2',   '14:00–16:00', 'K-07', 'route',    ''],
  ['Лесная ул., 8, кв. 31',               'Z3',   '14:00–16:00', 'K-11', 'route',    'Домофон не работает, позвонить за 10 минут'],
  ['1-я Тверская-Ямская ул., 22, кв. 15', 'Z3',   '14:00–16:00', 'K-15', 'picked',   ''],
  ['Фрунзенская наб., 44, кв. 203',       'Z2',   '16:00–18:00', 'K-07', 'assigned', ''],
  ['ул. Красная Пресня, 36, кв. 70',      'Z1',   '16:00–18:00', 'K-12', 'assigned', ''],
  ['ул. Большая Ордынка, 51, кв. 6',      'Z4',   '16:00–18:00', '',     'new',      ''],
  ['Большая Грузинская ул., 39, кв. 128', 'Z1',   '18:00–20:00', '',     'new',      'Оставить у консьержа'],
  ['Пятницкая ул., 64, кв. 23',           'Z4',   '12:00–14:00', 'K-18', 'fail',     ''],
  ['Старая Басманная ул., 20, кв. 41',    'Z5',   '12:00–14:00', 'K-23', 'done',     ''],
  ['Новослободская ул., 62, кв. 95',      'Z3',   '14:00–16:00', 'K-15', 'route',    ''],
  ['ул. Льва Толстого, 5, кв. 12',        'Z2',   '18:00–20:00', '',     'new',      ''],
  ]).map((row, i) => {
    const zone = ZONES.find(({ id }) => id === row.zone)!;
    return {
      ...about(i, i % 3 ? 0 : Math.round((9000 + 7300 * i) / 100) * 100),
      ...row,
      items: 1 + (i % 4),
      kg: Number((0.4 + ((0.7 * i) % 6)).toFixed(1)),
      ...(row.st === 'route' && { eta: ['14:20', '14:45', '15:10'][i % 3] }),
      ...(row.st === 'fail' && { fail: 'Клиент не открыл дверь, телефон недоступен' }),
      ...(row.st === 'done' && { pod: i % 2 ? 'Код из SMS' : 'Фото и подпись' }),
      x: Number((zone.x + zone.w * (0.2 + ((37 * i) % 60) / 100)).toFixed(3)),
      y: Number((zone.y + zone.h * (0.2 + ((53 * i) % 60) / 100)).toFixed(3)),
    };
  }),
  ...table<Delivery>()(
  ['addr',                                 'zone', 'slot',        'cour', 'st',       'cod',  'items', 'kg', 'x',  'y',  'cmt'], [
  ['ул. Ефремова, 12, кв. 48',             'Z2',   '16:00–18:00', 'K-07', 'picked',   0,      1,       0.8,  0.45, 0.63, 'Подъезд со двора, 5 этаж'],
  ['Зубовский бульвар, 27, кв. 35',        'Z2',   '18:00–20:00', 'K-07', 'picked',   24_990, 1,       0.4,  0.4,  0.5,  ''],
  ['Комсомольский проспект, 42, офис 310', 'Z2',   '18:00–20:00', 'K-07', 'assigned', 0,      3,       6.2,  0.52, 0.68, 'Сдать на ресепшн, нужна доверенность получателя'],
  ]).map((row, i) => ({ ...about(14 + i, row.cod), ...row })),
]);
