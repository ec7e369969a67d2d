import { daily, earlier, everyDay, hhmm, type Status, table } from '#kit';
import { person } from '../people.ts';
import { GUARDS } from './posts.ts';

/** The checkpoints of a post's round, in order. The night post of the café has none. */
export const PATROL_PTS: Record<string, string[] | undefined> = {
  'ПОСТ-01': ['Ворота 1', 'Весовая', 'Рампы 1–8', 'Северный периметр', 'Склад ГСМ', 'Щитовая', 'Служебный вход'],
  'ПОСТ-02': ['Въезд', 'Стоянка фур', 'Восточный периметр', 'Железнодорожный тупик', 'Резервные ворота'],
  'ПОСТ-03': ['Ресепшн', 'Этаж 12, переговорные', 'Этаж 14, офис', 'Серверная 14', 'Паркинг -1'],
  'ПОСТ-05': ['Ворота', 'Рампы 1–4', 'Холодильная камера', 'Задний двор'],
  'ПОСТ-06': ['Въезд А', 'Уровень -1', 'Уровень -2', 'Лифтовой холл', 'Зона разгрузки', 'Выезд Б'],
  'ПОСТ-07': ['Проходная', 'Силосный корпус', 'Весовая', 'Сушилка'],
};

/** A checkpoint of a round: when it was passed, or why it was not. */
export interface PatrolPoint {
  t: string;
  tm: string;
  ok: boolean;
  miss?: string;
}

export const PT_ST: Status<Patrol['st']>[] = [
  ['plan',    'Запланирован',    'info'],
  ['run',     'Идёт',            'acc'],
  ['done',    'Пройден',         'ok'],
  ['partial', 'Пропущены точки', 'warn'],
  ['miss',    'Не пройден',      'err'],
];

/** A round of a guard from checkpoint to checkpoint. */
export interface Patrol {
  id: string;
  post: string;
  who: string;
  /** "сегодня, 14:00" */
  at: string;
  /** When the guard has set off, in milliseconds. */
  begun?: number;
  st: 'plan' | 'run' | 'done' | 'partial' | 'miss';
  pts: PatrolPoint[];
  /** How many of them were passed: "3 из 7". */
  n: string;
}

export const passedPoints = (pts: readonly PatrolPoint[]): number => pts.filter(({ ok }) => ok).length;

export const patrolProgress = (pts: readonly PatrolPoint[]): string => `${passedPoints(pts)} из ${pts.length}`;

/** The checkpoints of a post, the first `passed` of them passed at even steps from that minute of the hour on. */
const walked = (post: string, hour: number | string, minute: number, step: number, passed = 9): PatrolPoint[] =>
  PATROL_PTS[post]!.map((t, k) =>
    k < passed ? { t, tm: `${hour}:${String(minute + step * k).padStart(2, '0')}`, ok: true } : { t, tm: '', ok: false },
  );

/** The hour in which the present round began: its third checkpoint is passed. */
const lastHour = (): string => hhmm(new Date(Date.now() - 17 * 60_000)).slice(0, 2);

const SKIPPED: PatrolPoint = { t: 'Серверная 14', tm: '', ok: false, miss: 'Нет доступа: серверная закрыта' };

export const PATROLS: Patrol[] = daily(() => everyDay(table<Patrol>()(
  ['id',     'post',    'who',              'at',                           'st',      'pts'], [
  ['ОБ-311', 'ПОСТ-01', person('u34').name, earlier('10:00', '11:17'),      'done',    walked('ПОСТ-01', 10, 2, 6)],
  ['ОБ-312', 'ПОСТ-01', person('u34').name, earlier(`${lastHour()}:00`),   'run',     walked('ПОСТ-01', lastHour(), 3, 7, 3)],
  ['ОБ-313', 'ПОСТ-03', person('u29').name, earlier('13:00', '13:37'),      'partial', walked('ПОСТ-03', 13, 5, 8).with(3, SKIPPED)],
  ['ОБ-314', 'ПОСТ-06', GUARDS[5],          earlier('12:00', '12:39'),      'done',    walked('ПОСТ-06', 12, 4, 7)],
  ['ОБ-315', 'ПОСТ-05', person('u35').name, 'сегодня, 16:00',               'plan',    walked('ПОСТ-05', 16, 0, 0, 0)],
  ['ОБ-316', 'ПОСТ-07', GUARDS[4],          earlier('11:00', '11:32'),      'done',    walked('ПОСТ-07', 11, 5, 9)],
  ['ОБ-317', 'ПОСТ-03', person('u29').name, 'сегодня, 17:00',               'plan',    walked('ПОСТ-03', 17, 0, 0, 0)],
]).map((r) => ({ ...r, n: patrolProgress(r.pts) }))));
