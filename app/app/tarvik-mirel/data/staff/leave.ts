import { daily, dateStr, monthDay, parseRu, type Status, seriesColor, table } from '#kit';
import { PEOPLE, person } from '../people.ts';

/** An employee's request to be away. */
export interface Leave {
  id: string;
  who: string;
  type: 'vac' | 'sick' | 'trip';
  /** The first and the last day. */
  from: string;
  to: string;
  days: number;
  /** Who stands in. */
  sub?: string;
  st: 'pend' | 'ok' | 'no';
  note?: string;
}

/** The kinds of absence, each with its colour on the calendar. */
export const LV: Record<Leave['type'], readonly [label: string, color: string]> = {
  vac:  ['Отпуск',       seriesColor(0)],
  sick: ['Больничный',   seriesColor(1)],
  trip: ['Командировка', seriesColor(2)],
};

export const LEAVE_ST: Status<Leave['st']>[] = [
  ['pend', 'На согласовании', 'warn'],
  ['ok',   'Согласовано',     'ok'],
  ['no',   'Отклонено',       'err'],
];

export const LEAVE_REQ: Leave[] = daily(() => table<Leave>()(
  ['id',    'who',              'type', 'from',      'to',        'days', 'sub',              'st',   'note'], [
  ['LV-31', person('u9').name,  'vac',  dateStr(3),  dateStr(4),  2,      person('u14').name, 'pend', 'Семейное торжество, на связи в чате'],
  ['LV-32', person('u15').name, 'vac',  dateStr(11), dateStr(13), 3,      person('u7').name,  'pend', undefined],
  ['LV-29', person('u10').name, 'vac',  dateStr(4),  dateStr(8),  5,      person('u4').name,  'ok',   undefined],
  ['LV-30', person('u21').name, 'sick', dateStr(-3), dateStr(0),  4,      person('u5').name,  'ok',   undefined],
]));

/** Who is away, from which day of a month to which, and why. */
export type Away = readonly [who: string, from: number, to: number, type: Leave['type']];

/** What the calendar of every month begins with, by the ids of the people. */
const PLANNED: Away[] = [
  ['u4',  1,  4,  'trip'],
  ['u11', 5,  9,  'vac'],
  ['u16', 5,  16, 'vac'],
  ['u19', 7,  9,  'sick'],
  ['u12', 12, 14, 'trip'],
  ['u37', 12, 18, 'vac'],
  ['u28', 15, 17, 'sick'],
  ['u13', 19, 22, 'trip'],
  ['u18', 19, 30, 'vac'],
  ['u26', 26, 31, 'vac'],
];

/** Who is away in the month of that day by requests in one of these statuses. */
export function requested(day: Date, statuses: readonly Leave['st'][]): Away[] {
  const [first, last] = [monthDay(day, 0), monthDay(day, 1, 0)];
  return LEAVE_REQ.flatMap(({ who, type, from, to, st }): Away[] => {
    const [start, end] = [parseRu(from), parseRu(to)];
    if (!statuses.includes(st) || !start || !end || start > last || end < first) return [];
    return [[who, start < first ? 1 : start.getDate(), end > last ? last.getDate() : end.getDate(), type]];
  });
}

/** Who is away in the month of that day, by people's names: as planned, and by the requests that were approved for it. */
export function LEAVES(day: Date): Away[] {
  const last = monthDay(day, 1, 0).getDate();
  return [
    ...PLANNED.flatMap(([id, from, to, type]) =>
      PEOPLE.filter((p) => p.id === id).map(({ name }): Away => [name, from, Math.min(to, last), type]),
    ),
    ...requested(day, ['ok']),
  ];
}
