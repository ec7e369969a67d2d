import { table } from '#kit';

/** A report that is sent by itself. */
export interface Report {
  id: string;
  name: string;
  /** The ids of the people who get it. */
  to: string[];
  /** How often it comes, in words. */
  every: string;
  /** Its weekday as a number, from 0 for Sunday, if it comes once a week. */
  day?: number;
  /** The time of day; none for one that comes each hour. */
  time?: string;
  /** How it comes: as which file, or through which service. */
  format: string;
  on: boolean;
}

export const REPORTS: Report[] = table<Report>()(
  ['id',      'name',                     'to',                'every',       'day',     'time',    'format',        'on'], [
  ['morning', 'Утренняя сводка холдинга', ['u1', 'u2', 'u3'],  'Каждый день', undefined, '08:00',   'Telegram',    true],
  ['finance', 'Финансы за неделю',        ['u1', 'u2', 'u17'], 'Понедельник', 1,         '09:00',   'PDF и Excel', true],
  ['sales',   'Продажи по менеджерам',    ['u4', 'u10'],       'Пятница',     5,         '18:00',   'Почта',       true],
  ['servers', 'Нагрузка на серверы',      ['u3', 'u5'],        'Каждый час',  undefined, undefined, 'Slack',       false],
]);
