/*
 * Provides the demo projects and the tasks under them, with the label tables for their states and
 * priorities. A task points to its project by id, while owners and assignees are stored as full
 * names read through `person`. Dates are offsets from today, worked out inside the callbacks given
 * to `daily`, so the data keeps its distance to the current day. Checklists are cut from one
 * shared list of steps.
 */
import { daily, dateStr, type Status, table } from '#kit';
import type { CheckItem } from './items.ts';
import { person } from './people.ts';

export interface Project {
  id: string;
  n: string;
  biz: string;
  /**
   * The full name of a person, not an id.
   */
  owner: string;
  /** Percent done. */
  prog: number;
  due: string;
  /**
   * Entered by hand in the demo rows, not computed from progress or money: pr7 has spent 29 of 140
   * million, about 21%, at 22% done, and is still "warn".
   */
  health: 'ok' | 'warn' | 'err';
  /** What that was until the deadline had passed: it is so again once there is another deadline. */
  before?: Project['health'];
  /** Roubles. */
  budget: number;
  spent: number;
  /** How many people work on it. */
  team: number;
  /** The day on which it began. */
  start: string;
  /** What it is for. */
  desc?: string;
}

export const PH: Status<Project['health']>[] = [
  ['ok',   'В графике',  'ok'],
  ['warn', 'Есть риски', 'warn'],
  ['err',  'Отстаёт',    'err'],
];

/**
 * Each start has a negative offset and each deadline a positive one, so all of these projects are
 * under way whatever the current date is.
 */
export const PROJECTS: Project[] = daily(() => table<Project>()(
  ['id',  'n',                                          'biz',       'owner',            'prog', 'start',      'due',        'health', 'budget',    'spent',    'team'], [
  ['pr1', 'Tarvik Mirel 3.0: единая панель',            'tech',      person('u3').name,  64,     dateStr(-60), dateStr(58),  'ok',     96_000_000,  58_000_000, 9],
  ['pr2', 'Мобильное приложение Tarvik Retail 6.0',     'retail',    person('u9').name,  41,     dateStr(-45), dateStr(104), 'warn',   54_000_000,  31_000_000, 6],
  ['pr3', 'Переезд в Kubernetes',                       'tech',      person('u5').name,  78,     dateStr(-70), dateStr(23),  'ok',     22_000_000,  17_000_000, 3],
  ['pr4', 'Открытие Tarvik Café №4 в Санкт-Петербурге', 'cafe',      person('u13').name, 52,     dateStr(-50), dateStr(35),  'err',    84_000_000,  61_000_000, 11],
  ['pr5', 'Интеграция Wildberries и Ozon',              'retail',    person('u14').name, 88,     dateStr(-40), dateStr(9),   'ok',     9_000_000,   7_200_000,  2],
  ['pr6', 'AI-агент поддержки v2',                      'tech',      person('u11').name, 35,     dateStr(-20), dateStr(57),  'ok',     18_000_000,  5_600_000,  4],
  ['pr7', 'Склад в Казани: WMS',                        'logistics', person('u12').name, 22,     dateStr(-14), dateStr(135), 'warn',   140_000_000, 29_000_000, 7],
  ['pr8', 'Осенняя бренд-кампания',                     'media',     person('u7').name,  70,     dateStr(-30), dateStr(15),  'ok',     36_000_000,  24_000_000, 5],
]));

export interface Task {
  id: string;
  t: string;
  /** The project. */
  pr: string;
  /**
   * Independent of the checklist: LM-215 has all six steps ticked and is still in review.
   */
  st: 'backlog' | 'todo' | 'doing' | 'review' | 'done';
  who: string;
  /**
   * The type is taken from the first column of `TPRI`, so it is 1, 2 or 3, and a row added there
   * widens it. A lower number is more urgent.
   */
  p: (typeof TPRI)[number][0];
  due: string;
  tags: string[];
  /**
   * The demo lists come from `steps`, which makes new items on each call, so ticking one off
   * leaves other tasks alone.
   */
  cl: CheckItem[];
  /** Hours of work. */
  est?: number;
  desc?: string;
  /** Who else hears of it. */
  watch?: string[];
}

export const TSTAT: Status<Task['st']>[] = [
  ['backlog', 'Бэклог',      'mute'],
  ['todo',    'К работе',    'mute'],
  ['doing',   'В работе',    'acc'],
  ['review',  'На проверке', 'warn'],
  ['done',    'Готово',      'ok'],
];

/** Ordered from the highest. */
export const TPRI = [
  [1, 'Высокий', 'err'],
  [2, 'Средний', 'warn'],
  [3, 'Низкий',  'mute'],
] as const;

/**
 * The order counts, because `steps` takes entries from the start and ticks the first ones:
 * `steps(3, 5)` gives five items, of which those at 0, 1 and 2 are done. There are six entries, so
 * asking for more still gives six.
 */
const STEPS = [
  'Описать сценарии использования',
  'Согласовать дизайн',
  'Реализовать API',
  'Покрыть тестами',
  'Подготовить документацию',
  'Провести демо',
];

/** The first steps of the usual way, so many of them done. */
const steps = (done: number, all: number): CheckItem[] => STEPS.slice(0, all).map((t, i) => ({ t, d: i < done }));

/**
 * All of these belong to pr1. The finished ones have deadlines in the past and full checklists,
 * and the others are due later than today, so keep both in step when you change a status here.
 */
export const TASKS: Task[] = daily(() => table<Task>()(
  ['id',     't',                                             'pr',  'st',      'who',              'p', 'due',        'est', 'cl',        'tags'], [
  ['LM-214', 'Единый поиск по всем модулям',                  'pr1', 'doing',   person('u14').name, 1,   dateStr(2),   2,     steps(3, 5), ['backend']],
  ['LM-215', 'Командная палитра: действия и горячие клавиши', 'pr1', 'review',  person('u9').name,  2,   dateStr(1),   8,     steps(6, 6), ['frontend']],
  ['LM-216', 'Права доступа на уровне полей',                 'pr1', 'todo',    person('u3').name,  1,   dateStr(8),   4,     steps(0, 4), ['security']],
  ['LM-217', 'Виджет «Пульс» для командного центра',          'pr1', 'done',    person('u9').name,  2,   dateStr(-6),  6,     steps(4, 4), ['frontend']],
  ['LM-218', 'Коннектор ЭДО: отправка УПД через Диадок',      'pr1', 'doing',   person('u14').name, 1,   dateStr(5),   16,    steps(2, 6), ['integration']],
  ['LM-219', 'Офлайн-режим мобильного приложения',            'pr1', 'backlog', person('u18').name, 3,   dateStr(30),  2,     steps(0, 3), ['mobile']],
  ['LM-220', 'Голосовой ввод для Mirel AI',                   'pr1', 'todo',    person('u19').name, 2,   dateStr(13),  4,     steps(1, 4), ['mobile', 'ai']],
  ['LM-221', 'Аудит действий AI-агентов',                     'pr1', 'review',  person('u3').name,  1,   dateStr(3),   6,     steps(5, 5), ['security', 'ai']],
  ['LM-222', 'Экспорт отчётов BI в Excel и PDF',              'pr1', 'backlog', person('u16').name, 3,   dateStr(35),  16,    steps(0, 2), ['bi']],
  ['LM-223', 'Поэтапный выпуск для десктоп-приложения',       'pr1', 'doing',   person('u18').name, 2,   dateStr(7),   2,     steps(3, 4), ['desktop']],
  ['LM-224', 'Kill switch для торговых ботов',                'pr1', 'done',    person('u8').name,  1,   dateStr(-8),  8,     steps(3, 3), ['trading']],
  ['LM-225', 'Шаблоны автоматизаций для маркетплейсов',       'pr1', 'todo',    person('u14').name, 2,   dateStr(11),  4,     steps(0, 5), ['automation']],
  ['LM-226', 'Тёмная тема для графиков и экспорта',           'pr1', 'done',    person('u9').name,  3,   dateStr(-14), 6,     steps(2, 2), ['frontend']],
  ['LM-227', 'Подпись документов КЭП из мобильного',          'pr1', 'backlog', person('u19').name, 2,   dateStr(50),  16,    steps(0, 6), ['mobile', 'gov']],
]));
