import { type Status, table } from '#kit';
import { PEOPLE, person } from '../people.ts';

export interface Courier {
  id: string;
  n: string;
  ph?: string;
  /** How the courier gets about. */
  tr: 'Авто' | 'Мото' | 'Велосипед' | 'Пеший';
  zone: string;
  st: 'online' | 'route' | 'break' | 'offline';
  /** Deliveries made today. */
  done: number;
  rating: number;
  /** Roubles in hand. */
  cash: number;
  /** The cash order with which the courier has handed money in last. */
  banked?: string;
  /** The place on the city map. */
  x: number;
  y: number;
}

export const COURIER_ST: Status<Courier['st']>[] = [
  ['online',  'На линии',    'ok'],
  ['route',   'На маршруте', 'acc'],
  ['break',   'Перерыв',     'warn'],
  ['offline', 'Не на смене', 'mute'],
];

/** Whether the courier works today, be it that they have a break just now. */
export const isOnLine = ({ st }: Courier): boolean => st !== 'offline';

/** Whether new deliveries are offered to the courier now. */
export const isFree = (courier: Courier): boolean => isOnLine(courier) && courier.st !== 'break';

export const COURIERS: Courier[] = table<Courier>()(
  ['id',   'n',                  'tr',        'zone', 'st',      'done', 'rating', 'cash',  'x',  'y'], [
  ['K-07', person('u28').name,   'Авто',      'Z2',   'route',   9,      4.9,      184_500, 0.47, 0.55],
  ['K-11', person('u32').name,   'Мото',      'Z3',   'route',   7,      4.8,      96_200,  0.55, 0.3],
  ['K-12', person('u33').name,   'Авто',      'Z1',   'break',   6,      4.6,      41_000,  0.74, 0.5],
  ['K-15', 'Тимофей Ржевин',     'Велосипед', 'Z3',   'route',   11,     4.9,      0,       0.61, 0.22],
  ['K-18', 'Нурлан Абишев',      'Авто',      'Z4',   'online',  4,      4.5,      28_700,  0.2,  0.58],
  ['K-21', 'Ксения Плотвичкина', 'Пеший',     'Z3',   'offline', 0,      4.7,      0,       0.48, 0.36],
  ['K-23', 'Шерзод Эргашев',     'Авто',      'Z5',   'route',   5,      4.4,      63_400,  0.28, 0.2],
]);

export const courN = (courier: string): string => COURIERS.find(({ id }) => id === courier)?.n ?? '';

/** Who gives the deliveries out, by the name that she has now. */
export const dispatcher = (): string => PEOPLE.find(({ id }) => id === 'u36')?.name ?? 'Дежурный';
