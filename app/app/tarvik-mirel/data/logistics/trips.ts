import type { Status } from '#kit';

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
  st: 'ok' | 'warn' | 'err' | 'acc';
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

export const SHIP: Trip[] = [];
