import { daily, dateStr, dayNo, hhmm, type Status, sum, table } from '#kit';
import { PARTY } from '../parties.ts';
import { person } from '../people.ts';
import { PLACE } from '../places.ts';

export const OS_POS = ['Грузчик', 'Комплектовщик', 'Бариста', 'Уборщик', 'Промоутер', 'Кассир', 'Водитель погрузчика', 'Повар'];

/** A client's order for workers. */
export interface StaffOrder {
  id: string;
  cl: string;
  obj: string;
  pos: string;
  /** Workers wanted and found. */
  qty: number;
  filled: number;
  from: string;
  to: string;
  /** "08:00–20:00" */
  shift: string;
  /** Roubles an hour: what the client pays and what the worker gets. */
  rate: number;
  pay: number;
  /** What the holding keeps of the client's rate, percent. */
  mrg: number;
  st: 'new' | 'search' | 'filled' | 'active' | 'closed';
  mgr: string;
  note: string;
  /** The day on which it was closed. */
  ended?: string;
  /** The ids of those who worked there until it was deleted. */
  freed?: string[];
}

export const OSO_ST: Status<StaffOrder['st']>[] = [
  ['new',    'Новая',          'info'],
  ['search', 'Подбор',         'warn'],
  ['filled', 'Укомплектована', 'acc'],
  ['active', 'Работают',       'ok'],
  ['closed', 'Закрыта',        'mute'],
];

export const marginOf = ({ rate, pay }: Pick<StaffOrder, 'rate' | 'pay'>): number =>
  rate ? Math.round(((rate - pay) / rate) * 1000) / 10 : 0;

export const OS_ORDERS: StaffOrder[] = daily(() => table<Omit<StaffOrder, 'mgr' | 'mrg'>>()(
  ['id',     'cl',                    'pos',           'qty', 'filled', 'from',       'to',         'shift',       'rate', 'pay', 'st',     'obj', 'note'], [
  ['АЗ-301', PARTY.agro,              'Грузчик',       12,    6,        dateStr(3),   dateStr(10),  '08:00–20:00', 2600,   1800,  'search',
    'Элеватор, Тульская область', 'Работа с мешками до 25 кг. Автобус от метро «Аннино» в 06:00, обед за счёт клиента.'],
  ['АЗ-302', 'Tarvik Logistics',      'Комплектовщик', 8,     8,        dateStr(-20), dateStr(40),  '08:00–17:00', 2300,   1600,  'active',
    PLACE.moscow, 'Опыт работы с терминалом сбора данных.'],
  ['АЗ-303', 'Tarvik Café',           'Бариста',       4,     3,        dateStr(1),   dateStr(31),  '07:00–15:00', 2400,   1700,  'search',
    PLACE.cafe, 'Медкнижка обязательна, стажировка одну смену.'],
  ['АЗ-304', PARTY.mall,              'Уборщик',       10,    10,       dateStr(-60), dateStr(120), '22:00–06:00', 2100,   1450,  'active',
    `${PARTY.mall}, галерея и паркинг`, 'Ночные смены, форму и инвентарь выдаёт клиент.'],
  ['АЗ-305', 'Аптеки «Липовый цвет»', 'Промоутер',     6,     0,        dateStr(7),   dateStr(14),  '11:00–19:00', 2500,   1750,  'new',
    'Три аптеки у метро «Сокол»', 'Грамотная речь, опрятный вид. Листовки и стойки привезёт клиент.'],
  ['АЗ-299', 'Универсамы «Кормчий»',  'Кассир',        5,     5,        dateStr(-40), dateStr(-1),  '09:00–21:00', 2350,   1650,  'closed',
    'Универсам на Профсоюзной', 'Опыт работы с онлайн-кассой и маркированным товаром.'],
]).map((order) => ({ ...order, mgr: person('u24').name, mrg: marginOf(order) })));

/** Someone who is sent to clients. */
export interface StaffWorker {
  id: string;
  n: string;
  pos: string;
  city: string;
  /** The rating, 1 to 5. */
  r: number;
  st: 'free' | 'busy' | 'blocked';
  ph: string;
  /** The medical book is valid until then. */
  med: string;
  /** Hours this month, and the roubles that they have earned, as far as these aren't paid out. */
  hrs: number;
  accrued: number;
  /** All that is earned and not paid out. */
  earn: number;
  /** What was paid out in the month of that day. */
  paid?: number;
  paidOn?: string;
  /** The present client, or nothing. */
  cl: string;
  note?: string;
}

export const OSW_ST: Status<StaffWorker['st']>[] = [
  ['free',    'Свободен',     'ok'],
  ['busy',    'На объекте',   'acc'],
  ['blocked', 'Заблокирован', 'err'],
];

export const OS_WORKERS: StaffWorker[] = daily(() => table<StaffWorker>()(
  ['n',                'pos',                 'city',            'r', 'st',      'hrs', 'cl',               'note'], [
  [person('u31').name, 'Комплектовщик',       'Москва',          4.8, 'busy',    164,   'Tarvik Logistics', undefined],
  ['Степан Горюшкин',  'Грузчик',             'Тула',            4.5, 'free',    88,    '',                 undefined],
  ['Камилла Юсупзода', 'Бариста',             'Москва',          4.9, 'busy',    152,   'Tarvik Café',      undefined],
  ['Дамир Кутлубаев',  'Грузчик',             'Москва',          4.2, 'free',    40,    '',                 undefined],
  ['Нина Порываева',   'Уборщик',             'Москва',          4.7, 'busy',    176,   PARTY.mall,         undefined],
  ['Артём Заволокин',  'Комплектовщик',       'Москва',          4.4, 'busy',    168,   'Tarvik Logistics', undefined],
  ['Алёна Чебыкина',   'Промоутер',           'Казань',          4.6, 'free',    24,    '',                 undefined],
  ['Глеб Тарутин',     'Грузчик',             'Москва',          3.9, 'blocked', 0,     '',                 'Два невыхода без предупреждения'],
  ['Марьям Османова',  'Кассир',              'Санкт-Петербург', 4.7, 'free',    96,    '',                 undefined],
  ['Уктам Сафаров',    'Комплектовщик',       'Москва',          4.6, 'busy',    140,   'Tarvik Logistics', undefined],
  ['Тамара Ивлиева',   'Уборщик',             'Москва',          4.3, 'busy',    172,   PARTY.mall,         undefined],
  ['Юрий Подлипский',  'Водитель погрузчика', 'Тула',            4.8, 'free',    64,    '',                 undefined],
]).map((worker, i) => ({
  id: `ИС-${4101 + i}`,
  ...worker,
  ph: `+7 (9${70 + (i % 9)}) ${(300 + 47 * i) % 900}-${10 + ((7 * i) % 89)}-${20 + ((13 * i) % 79)}`,
  med: i % 4 === 3 ? dateStr(9) : dateStr(147),
  accrued: worker.hrs * 1650,
  earn: worker.hrs * 1650,
})));

/** A worker's shift with a client. */
export interface StaffShift {
  id: string;
  ord: string;
  who: string;
  cl: string;
  obj: string;
  date: string;
  from: string;
  to: string;
  st: 'confirmed' | 'checkin' | 'late' | 'done' | 'noshow';
  /** When the worker came. */
  chin: string;
  /** The hours worked, and the roubles that the worker has earned with them. */
  hrs: number;
  earned: number;
  /** The client has confirmed the hours. */
  ok: boolean;
  /** So many of them were billed before anybody has made an invoice here. */
  billed?: number;
  /**
   * Which place in the order goes with it: one that its worker has besides other work, or none, as somebody else has got it
   * meanwhile. Without this, it is the place of who is with the client.
   */
  place?: 'besides' | 'none';
  /** When it was deleted, its worker left the client. */
  left?: boolean;
}

export const OSS_ST: Status<StaffShift['st']>[] = [
  ['confirmed', 'Подтверждена', 'info'],
  ['checkin',   'На объекте',   'acc'],
  ['late',      'Опоздал',      'warn'],
  ['done',      'Отработана',   'ok'],
  ['noshow',    'Невыход',      'err'],
];

/** Which worker, counted from 1, serves which order, and on which days from today. */
const SERVES: [ord: string, worker: number, days: number[]][] = [
  ['АЗ-302', 1,  [-2, -1, 0, 1, 2]],
  ['АЗ-302', 10, [-2, -1, 0, 1, 2]],
  ['АЗ-302', 6,  [-2, -1, 0, 1, 2]],
  ['АЗ-304', 5,  [-2, -1, 0, 1, 2]],
  ['АЗ-304', 11, [-2, -1, 0, 1, 2]],
  ['АЗ-303', 3,  [1, 2]],
  ['АЗ-301', 2,  [3]],
  ['АЗ-301', 4,  [3]],
];

/** The third worker didn't come yesterday, the second is late today, and the fifth's hours aren't confirmed yet. Who begins later today hasn't come, and last night's shift ends in the morning. */
export const OS_SHIFTS: StaffShift[] = daily(() => SERVES.flatMap(([ord, worker, days], i) => {
  const { cl, obj, shift, pay } = OS_ORDERS.find(({ id }) => id === ord)!;
  const [from, to] = shift.split('–');
  const first = 7701 + sum(SERVES.slice(0, i).map(([, , { length }]) => length));
  return days.map((day, k): StaffShift => {
    const id = `ВЫХ-${dayNo(first, k, days.length)}`;
    const who = OS_WORKERS[worker - 1].n;
    const plan = { id, ord, who, cl, obj, date: dateStr(day), from, to, chin: '', hrs: 0, earned: 0, ok: false };
    const chin = day === 0 && i === 1 ? '08:37' : from;
    const now = hhmm(new Date());
    const isHere = day === 0 ? chin <= now : day === -1 && to < from && now < to;
    if (isHere) return { ...plan, st: i === 1 ? 'late' : 'checkin', chin };
    if (day >= 0) return { ...plan, st: 'confirmed' };
    if (day === -1 && i === 2) return { ...plan, st: 'noshow' };
    const hrs = ord === 'АЗ-304' ? 8 : 9;
    return { ...plan, st: 'done', chin, hrs, earned: hrs * pay, ok: i !== 4 };
  });
}));
