/*
 * Keeps the checks of sites against standards, each with its own checklist. Two small helpers turn
 * lists of texts into points, met or not yet judged, while violated points are written out in full
 * because they carry a note. The checks name their site by the same text as the list of sites, so
 * renaming one means changing both.
 */
import { daily, dateStr, type Status } from '#kit';
import { person } from '../people.ts';
import { PLACE } from '../places.ts';

/** The sites that are checked. */
export const AU_OBJ = [
  PLACE.cafe,
  'Tarvik Café, Мясницкая 24',
  'Tarvik Café, Санкт-Петербург Мега',
  'Склад Москва',
  'Склад Санкт-Петербург',
  'Офис Tarvik Group',
];

/** A point of a checklist: met, violated or not looked at yet. */
export interface CheckPoint {
  t: string;
  /**
   * `true` is met, `false` violated and `null` not judged. Compare with `false` explicitly: a
   * plain falsy test would count unjudged points as violations.
   */
  d: boolean | null;
  n?: string;
}

/** A check of a site against the standards. */
export interface Audit {
  id: string;
  obj: string;
  kind: string;
  date: string;
  who: string;
  /** Percent of the points that were met. */
  score: number;
  st: 'plan' | 'run' | 'done';
  cl: CheckPoint[];
}

export const AU_ST: Status<Audit['st']>[] = [
  ['plan', 'Запланирована', 'info'],
  ['run',  'Идёт',          'acc'],
  ['done', 'Завершена',     'ok'],
];

/**
 * Makes new objects on each call, so judging a point in one check leaves the others alone.
 */
const met = (...points: string[]): CheckPoint[] => points.map((t) => ({ t, d: true }));

/** Points that nobody has judged yet. */
export const unjudged = (...points: readonly string[]): CheckPoint[] => points.map((t) => ({ t, d: null }));

/**
 * `score` is written in and not calculated here. For АУД-077 six of seven points are met, 85.7
 * percent, which gives 86. Checks that are planned or running carry 0, so read the score together
 * with `st`.
 */
export const AUDITS: Audit[] = daily(() => [
  {
    id: 'АУД-077', obj: PLACE.cafe, kind: 'Стандарты сервиса', date: dateStr(-1), who: person('u27').name, st: 'done', score: 86,
    cl: [
      ...met('Встреча гостя за 30 секунд', 'Чистота зала', 'Соблюдение рецептуры', 'Внешний вид персонала', 'Скорость выдачи заказа', 'Чистота рабочего места бариста'),
      { t: 'Сроки годности на витрине', d: false, n: 'Два круассана без даты на ценнике' },
    ],
  },
  {
    id: 'АУД-078', obj: 'Склад Москва', kind: 'Охрана труда', date: dateStr(0), who: person('u27').name, st: 'run', score: 0,
    cl: [
      ...met('Каски и жилеты', 'Огнетушители'),
      { t: 'Проходы не заставлены', d: false, n: 'Паллеты у рампы 5 закрывают выход' },
      ...unjudged('Аптечки', 'Журнал инструктажа'),
    ],
  },
  {
    id: 'АУД-079', obj: 'Tarvik Café, Мясницкая 24', kind: 'Санитария', date: dateStr(3), who: person('u27').name, st: 'plan', score: 0,
    cl: unjudged('Журнал уборки', 'Медкнижки сотрудников', 'Хранение продуктов'),
  },
  {
    id: 'АУД-076', obj: 'Склад Санкт-Петербург', kind: 'Склад: приёмка и хранение', date: dateStr(-6), who: person('u27').name, st: 'done', score: 92,
    cl: [
      ...met('Температурный режим', 'Проверка накладных', 'FIFO при отгрузке'),
      { t: 'Маркировка ячеек', d: false, n: 'В зоне C стёрты три этикетки' },
    ],
  },
]);
