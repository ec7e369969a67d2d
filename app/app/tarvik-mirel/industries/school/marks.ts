import { SJ_GROUPS } from '#data';
import { addDays, hashStr, sum, today0 } from '#kit';
import { DB } from '#records';

/** What a cell of the journal holds: a mark, "н" for who was absent, or nothing. A click leads from one to the next. */
export const MARKS = ['5', '4', '3', '2', 'н', ''] as const;

export type Mark = (typeof MARKS)[number];

/** The days of the lessons in the journal, the last of them the day on which it was opened. */
export const SJ_DATES: readonly Date[] = [-21, -18, -14, -11, -7, -4, 0].map((day) => addDays(today0(), day));

/** How many of twenty marks are which. */
const USUAL: readonly Mark[] = [...'нн444433255555555555'] as Mark[];

const SJ_M = new Map<string, Map<string, Mark[]>>();

DB.reset.wrap((inner) => () => {
  inner();
  SJ_M.clear();
});

/** The marks of a group by student, one for each lesson. */
export function sjMarks(group: string): Map<string, Mark[]> {
  const known = SJ_M.get(group);
  if (known) return known;
  const students = SJ_GROUPS.find(({ n }) => n === group)?.students ?? [];
  const past = SJ_DATES.slice(0, -1);
  const marks = new Map(
    students.map((who) => [who, [...past.map((_, i) => USUAL[hashStr(group + who + i) % USUAL.length]), '' as const]]),
  );
  SJ_M.set(group, marks);
  return marks;
}

/** The average of a student's marks. */
export function sjAvg(cells: readonly Mark[]): string {
  const marks = cells.filter((mark) => mark > '1' && mark < '6').map(Number);
  return marks.length ? (sum(marks) / marks.length).toFixed(1) : '—';
}

/** To how many of the lessons a student came, in percent. */
export function attendance(cells: readonly Mark[]): number {
  const noted = cells.filter(Boolean);
  return noted.length ? Math.round((noted.filter((mark) => mark !== 'н').length / noted.length) * 100) : 100;
}

export const isLow = (average: string): boolean => Number(average) < 3.5;
export const isAway = (percent: number): boolean => percent < 75;
