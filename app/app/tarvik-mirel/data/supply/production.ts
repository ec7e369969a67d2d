/*
 * Holds the jobs of the production sites, with the label and tone for each status. The rows are
 * built in a callback given to daily, since most deadlines are counted in days through dateStr.
 */
import { daily, dateStr, type Status, table } from '#kit';

/** What one of the production sites makes. */
export interface Job {
  id: string;
  n: string;
  /** The volume with its unit: "120 кг". */
  q: string;
  /** The production site. */
  who: string;
  st: 'Запланировано' | 'Идёт' | 'Пауза' | 'Готово';
  /** Percent done. */
  p: number;
  /** The deadline: "18 окт, 18:00". */
  due: string;
}

/**
 * The stored status is itself the Russian label, so rewording one means changing the union in Job
 * and the rows too.
 */
export const WORK_ST: Status<Job['st']>[] = [
  ['Запланировано', 'Запланировано', 'mute'],
  ['Идёт',          'Идёт',          'acc'],
  ['Пауза',         'Пауза',         'warn'],
  ['Готово',        'Готово',        'ok'],
];

/**
 * A deadline is display text: one row says "сегодня, 20:00" where the others carry a date.
 */
export const WORK: Job[] = daily(() => table<Job>()(
  ['id',     'n',                                  'q',       'who',                   'st',            'p', 'due'], [
  ['ПЗ-120', 'Наборы «Кофе и два стакана»',        '800 шт.', 'Склад Москва',          'Запланировано', 0,   `${dateStr(2)}, 18:00`],
  ['ПЗ-119', 'Круассаны и чизкейки для кофеен',    '640 шт.', 'Кухня Tarvik Café',     'Идёт',          72,  'сегодня, 20:00'],
  ['ПЗ-118', 'Обжарка зерна, Эфиопия',             '120 кг',  'Обжарочный цех',        'Идёт',          45,  `${dateStr(1)}, 12:00`],
  ['ПЗ-117', 'Маркировка увлажнителей воздуха',    '350 шт.', 'Склад Санкт-Петербург', 'Пауза',         30,  `${dateStr(3)}, 16:00`],
]));
