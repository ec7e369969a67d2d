import { type Status, table } from '#kit';
import { PARTY } from '../parties.ts';
import { person } from '../people.ts';
import { PLACE } from '../places.ts';

export const GP_ST: Status<GuardPost['st']>[] = [
  ['ok',    'Норма',    'ok'],
  ['warn',  'Внимание', 'warn'],
  ['alarm', 'Тревога',  'err'],
];

export interface GuardPost {
  id: string;
  n: string;
  /** What is guarded, and for whom. */
  obj: string;
  cl: string;
  type: 'Круглосуточный' | 'Дневной' | 'Ночной' | 'Мобильная группа';
  /** Guards in a shift. */
  need: number;
  armed: boolean;
  /** Cameras. */
  cam: number;
  st: 'ok' | 'warn' | 'alarm';
  /** The senior guard. */
  lead: string;
  /** What the guards have to do there. */
  instr?: string;
  /** The place on the map, as fractions of its width and height. */
  x?: number;
  y?: number;
}

/** Everyone who stands on posts, also those without an account of their own. The first are the first choice in forms. */
export const GUARDS = [
  person('u29').name,
  person('u34').name,
  person('u35').name,
  'Ильдар Мухутдинов',
  'Роман Щеглеватых',
  'Тагир Алибеков',
  'Валерий Кондрашенко',
  'Сергей Дымшаков',
];

export const GPOSTS: GuardPost[] = table<GuardPost>()(
  ['id',      'n',                          'obj',                      'cl',               'type',             'need', 'armed', 'cam', 'st',    'lead',             'x',  'y'], [
  ['ПОСТ-01', 'КПП-1, склад Москва',        PLACE.moscow,               'Tarvik Logistics', 'Круглосуточный',   2,      false,   24,    'ok',    person('u34').name, 0.3,  0.58],
  ['ПОСТ-02', 'Мобильная группа, Москва',   PLACE.moscow,               'Tarvik Logistics', 'Мобильная группа', 2,      true,    0,     'ok',    person('u34').name, 0.34, 0.62],
  ['ПОСТ-03', 'Ресепшн, офис Tarvik Group', PLACE.office,               'Tarvik Group',     'Дневной',          1,      false,   16,    'ok',    person('u29').name, 0.55, 0.4],
  ['ПОСТ-04', 'Кофейня на Садовой',         PLACE.cafe,                 'Tarvik Café',      'Ночной',           1,      false,   6,     'warn',  person('u35').name, 0.48, 0.52],
  ['ПОСТ-05', 'КПП, склад Санкт-Петербург', PLACE.petersburg,           'Tarvik Logistics', 'Круглосуточный',   2,      false,   18,    'ok',    person('u35').name, 0.7,  0.22],
  ['ПОСТ-06', 'Паркинг торгового центра',   PARTY.mall,                 PARTY.mall,         'Круглосуточный',   3,      false,   40,    'alarm', person('u34').name, 0.66, 0.7],
  ['ПОСТ-07', 'Зерновой элеватор',          `Элеватор «${PARTY.agro}»`, PARTY.agro,         'Круглосуточный',   2,      true,    12,    'ok',    person('u29').name, 0.18, 0.3],
]);

/** The name of a post; an unknown id stands for itself. */
export const gpostN = (id: string): string => GPOSTS.find((post) => post.id === id)?.n ?? id;
