import { daily, dateStr, type Status, type Tone, table } from '#kit';

/** A lorry on its way from one city to another. */
export interface Trip {
  id: string;
  from: string;
  to: string;
  /** Both cities: "Москва → Казань". */
  r: string;
  /** The vehicle. */
  n: string;
  drv: string;
  d: 'Ждёт погрузки' | 'В пути' | 'Задержка' | 'Доставлен';
  /** The tone of the status. */
  st: Tone;
  /** Percent of the way behind it. */
  p: number;
  eta: string;
}

export const SHIP_ST: Status<Trip['d']>[] = [
  ['Ждёт погрузки', 'Ждёт погрузки', 'warn'],
  ['В пути',        'В пути',        'acc'],
  ['Задержка',      'Задержка',      'err'],
  ['Доставлен',     'Доставлен',     'ok'],
];

/** Where lorries go: longitude and latitude. */
export const GEO: Record<string, [longitude: number, latitude: number]> = {
  Москва:            [37.62, 55.75],
  'Санкт-Петербург': [30.32, 59.94],
  Казань:            [49.12, 55.79],
  Екатеринбург:      [60.6,  56.84],
  Новосибирск:       [82.93, 55.03],
  Самара:            [50.1,  53.2],
  'Нижний Новгород': [44,    56.33],
  Тула:              [37.62, 54.19],
};

/** The route on which lorries need that many percent more fuel than before. */
export const THIRSTY = { route: 'Санкт-Петербург — Екатеринбург', more: 12 };

/** What follows from the cities and the status of a trip. */
export const tripMarks = ({ from, to, d }: Pick<Trip, 'from' | 'to' | 'd'>): Pick<Trip, 'r' | 'st'> => ({
  r: `${from} → ${to}`,
  st: SHIP_ST.find(([id]) => id === d)?.[2] ?? 'acc',
});

export const SHIP: Trip[] = daily(() => table<Trip>()(
  ['id',      'from',            'to',              'n',            'drv',        'd',             'p', 'eta'], [
  ['РС-5519', 'Москва',          'Санкт-Петербург', 'Фура, 20 т',   'Михаил К.',  'В пути',        64,  'сегодня, 22:40'],
  ['РС-5520', 'Москва',          'Казань',          'Фура, 18 т',   'Пётр З.',    'В пути',        38,  `${dateStr(1)}, 09:00`],
  ['РС-5521', 'Санкт-Петербург', 'Екатеринбург',    'Фура, 12 т',   'Ринат Ш.',   'В пути',        21,  `${dateStr(2)}, 14:30`],
  ['РС-5522', 'Санкт-Петербург', 'Тула',            'Фургон, 5 т',  'Алексей Т.', 'Доставлен',     100, 'доставлено'],
  ['РС-5523', 'Москва',          'Нижний Новгород', 'Газель, 2 т',  'Рустам Г.',  'Ждёт погрузки', 0,   `${dateStr(1)}, 12:00`],
]).map((trip) => ({ ...trip, ...tripMarks(trip) })));
