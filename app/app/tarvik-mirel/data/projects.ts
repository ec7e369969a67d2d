import { type Status, table } from '#kit';
import { person } from './people.ts';

export interface Project {
  id: string;
  n: string;
  biz: string;
  owner: string;
  /** Percent done. */
  prog: number;
  due: string;
  health: 'ok' | 'warn' | 'err';
  /** Roubles. */
  budget: number;
  spent: number;
  /** How many people work on it. */
  team: number;
  /** Its bar on the timeline, in days from today. */
  start: number;
  end: number;
}

export const PROJECTS: Project[] = table<Project>()(
  ['id',  'n',                                          'biz',       'owner',            'prog', 'due',    'health', 'budget',    'spent',    'team', 'start', 'end'], [
  ['pr1', 'Tarvik Mirel 3.0: единая панель',            'tech',      person('u3').name,  64,     '15 дек', 'ok',     96_000_000,  58_000_000, 9,      -60,     58],
  ['pr2', 'Мобильное приложение Tarvik Retail 6.0',     'retail',    person('u9').name,  41,     '30 янв', 'warn',   54_000_000,  31_000_000, 6,      -45,     104],
  ['pr3', 'Переезд в Kubernetes',                       'tech',      person('u5').name,  78,     '8 ноя',  'ok',     22_000_000,  17_000_000, 3,      -70,     23],
  ['pr4', 'Открытие Tarvik Café №4 в Санкт-Петербурге', 'cafe',      person('u13').name, 52,     '20 ноя', 'err',    84_000_000,  61_000_000, 11,     -50,     35],
  ['pr5', 'Интеграция Wildberries и Ozon',              'retail',    person('u14').name, 88,     '25 окт', 'ok',     9_000_000,   7_200_000,  2,      -40,     9],
  ['pr6', 'AI-агент поддержки v2',                      'tech',      person('u11').name, 35,     '12 дек', 'ok',     18_000_000,  5_600_000,  4,      -20,     57],
  ['pr7', 'Склад в Казани: WMS',                        'logistics', person('u12').name, 22,     '28 фев', 'warn',   140_000_000, 29_000_000, 7,      -14,     135],
  ['pr8', 'Осенняя бренд-кампания',                     'media',     person('u7').name,  70,     '31 окт', 'ok',     36_000_000,  24_000_000, 5,      -30,     15],
]);

export interface Task {
  id: string;
  t: string;
  /** The project. */
  pr: string;
  st: 'backlog' | 'todo' | 'doing' | 'review' | 'done';
  who: string;
  /** 1 high, 2 medium, 3 low. */
  p: 1 | 2 | 3;
  due: string;
  tags: string[];
  /** Steps done, and all steps. */
  sub: [done: number, all: number];
  /** Comments. */
  cm: number;
}

export const TSTAT: Status<Task['st']>[] = [
  ['backlog', 'Бэклог',      'mute'],
  ['todo',    'К работе',    'mute'],
  ['doing',   'В работе',    'acc'],
  ['review',  'На проверке', 'warn'],
  ['done',    'Готово',      'ok'],
];

export const TASKS: Task[] = table<Task>()(
  ['id',     't',                                             'pr',  'st',      'who',              'p', 'due',    'tags',             'sub',  'cm'], [
  ['LM-214', 'Единый поиск по всем модулям',                  'pr1', 'doing',   person('u14').name, 1,   '18 окт', ['backend'],        [3, 5], 4],
  ['LM-215', 'Командная палитра: действия и горячие клавиши', 'pr1', 'review',  person('u9').name,  2,   '17 окт', ['frontend'],       [6, 6], 2],
  ['LM-216', 'Права доступа на уровне полей',                 'pr1', 'todo',    person('u3').name,  1,   '24 окт', ['security'],       [0, 4], 1],
  ['LM-217', 'Виджет «Пульс» для командного центра',          'pr1', 'done',    person('u9').name,  2,   '10 окт', ['frontend'],       [4, 4], 7],
  ['LM-218', 'Коннектор ЭДО: отправка УПД через Диадок',      'pr1', 'doing',   person('u14').name, 1,   '21 окт', ['integration'],    [2, 6], 3],
  ['LM-219', 'Офлайн-режим мобильного приложения',            'pr1', 'backlog', person('u18').name, 3,   '15 ноя', ['mobile'],         [0, 3], 0],
  ['LM-220', 'Голосовой ввод для Mirel AI',                   'pr1', 'todo',    person('u19').name, 2,   '29 окт', ['mobile', 'ai'],   [1, 4], 2],
  ['LM-221', 'Аудит действий AI-агентов',                     'pr1', 'review',  person('u3').name,  1,   '19 окт', ['security', 'ai'], [5, 5], 5],
  ['LM-222', 'Экспорт отчётов BI в Excel и PDF',              'pr1', 'backlog', person('u16').name, 3,   '20 ноя', ['bi'],             [0, 2], 0],
  ['LM-223', 'Поэтапный выпуск для десктоп-приложения',       'pr1', 'doing',   person('u18').name, 2,   '23 окт', ['desktop'],        [3, 4], 1],
  ['LM-224', 'Kill switch для торговых ботов',                'pr1', 'done',    person('u8').name,  1,   '8 окт',  ['trading'],        [3, 3], 6],
  ['LM-225', 'Шаблоны автоматизаций для маркетплейсов',       'pr1', 'todo',    person('u14').name, 2,   '27 окт', ['automation'],     [0, 5], 0],
  ['LM-226', 'Тёмная тема для графиков и экспорта',           'pr1', 'done',    person('u9').name,  3,   '2 окт',  ['frontend'],       [2, 2], 1],
  ['LM-227', 'Подпись документов КЭП из мобильного',          'pr1', 'backlog', person('u19').name, 2,   '5 дек',  ['mobile', 'gov'],  [0, 6], 0],
]);
