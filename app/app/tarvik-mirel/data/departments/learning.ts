/*
 * Lists the training courses with their audience, progress and deadline, the last counted in days
 * from today. The head counts are plain numbers in the rows, not derived from the list of people,
 * so they don't follow changes in staff.
 */
import { daily, dateStr, type Status, table } from '#kit';

export interface Course {
  id: string;
  n: string;
  kind: 'Обязательный' | 'Рекомендованный';
  /** Minutes. */
  dur: number;
  /** Whom it is for. The employee's page finds a persona's courses by a word in here. */
  for: string;
  /** People who have to take it, and who have. */
  asg: number;
  done: number;
  due: string;
  st: 'active' | 'draft';
}

export const COURSE_ST: Status<Course['st']>[] = [
  ['active', 'Идёт',     'ok'],
  ['draft',  'Черновик', 'mute'],
];

/**
 * Progress is `done` out of `asg`, and `done` never exceeds it here: КР-05 has 57 of 58, so one
 * person is left, with 5 days to go. `for` may name several groups in one string, separated by
 * commas, as КР-01 does.
 */
export const COURSES: Course[] = daily(() => table<Course>()(
  ['id',    'n',                            'kind',            'dur', 'for',               'asg', 'done', 'due',       'st'], [
  ['КР-01', 'Охрана труда на складе',       'Обязательный',    45,    'Склад, аутстафф',   46,    38,     dateStr(10), 'active'],
  ['КР-02', 'Стандарты Tarvik Café',        'Обязательный',    60,    'Бариста',           52,    49,     dateStr(20), 'active'],
  ['КР-03', 'Переговоры о цене',            'Рекомендованный', 30,    'Продажи',           18,    11,     dateStr(30), 'active'],
  ['КР-04', 'Информационная безопасность',  'Обязательный',    25,    'Все сотрудники',    372,   301,    dateStr(14), 'active'],
  ['КР-05', 'Пропускной режим и тревоги',   'Обязательный',    40,    'Охрана',            58,    57,     dateStr(5),  'active'],
  ['КР-06', 'Безопасная езда и доставка',   'Обязательный',    35,    'Курьеры, водители', 44,    31,     dateStr(7),  'active'],
  ['КР-07', 'Mirel AI в ежедневной работе', 'Рекомендованный', 50,    'Все сотрудники',    120,   64,     dateStr(45), 'draft'],
]));
