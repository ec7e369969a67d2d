import { SJ_GROUPS } from '#data';
import { addDays, hashStr, sameDay, sum, today0 } from '#kit';
import { DB } from '#records';

/** What a cell of the journal holds: a mark, "н" for who was absent, or nothing. A click leads from one to the next. */
export const MARKS = ['5', '4', '3', '2', 'н', ''] as const;

export type Mark = (typeof MARKS)[number];

/** How many of twenty marks are which. */
const USUAL: readonly Mark[] = [...'нн444433255555555555'] as Mark[];

/** The days of the lessons in the journal at first, counted from today. */
const DAYS = [-21, -18, -14, -11, -7, -4, 0];

let dates: readonly Date[] = [];
let isMarked = false;
const SJ_M = new Map<string, Map<string, Mark[]>>();

DB.reset.wrap((inner) => () => {
  inner();
  SJ_M.clear();
  isMarked = false;
  dates = [];
});

/** The days of the lessons in the journal, today last. On a new day, what somebody has marked keeps its date. */
export function sjDates(): readonly Date[] {
  const today = today0();
  if (sameDay(dates.at(-1), today)) return dates;
  if (isMarked) {
    dates = [...dates.slice(1), today];
    for (const group of SJ_M.values())
      for (const cells of group.values()) {
        cells.shift();
        cells.push('');
      }
  } else dates = DAYS.map((day) => addDays(today, day));
  return dates;
}

/** The marks of a group by student, one for each lesson. */
export function sjMarks(group: string): ReadonlyMap<string, readonly Mark[]> {
  const known = SJ_M.get(group);
  if (known) return known;
  const students = SJ_GROUPS.find(({ n }) => n === group)?.students ?? [];
  const usual = (who: string): Mark[] =>
    DAYS.map((day, i) => (day === 0 ? '' : USUAL[hashStr(group + who + i) % USUAL.length]));
  const marks = new Map(students.map((who) => [who, usual(who)]));
  SJ_M.set(group, marks);
  return marks;
}

/** Marks a student in a lesson. */
export function sjMark(group: string, who: string, lesson: number, mark: Mark): void {
  SJ_M.get(group)!.get(who)![lesson] = mark;
  isMarked = true;
}

/** The average of a student's marks, "—" where there are none. */
export function sjAvg(cells: readonly Mark[]): string {
  const marks = cells.filter((mark) => mark && mark !== 'н').map(Number);
  return marks.length ? (sum(marks) / marks.length).toFixed(1) : '—';
}

/** To how many of the lessons a student came, in percent. */
export function attendance(cells: readonly Mark[]): number {
  const noted = cells.filter(Boolean);
  return noted.length ? Math.round((noted.filter((mark) => mark !== 'н').length / noted.length) * 100) : 100;
}

// What puts a student at risk.
export const isLow = (cells: readonly Mark[]): boolean => Number(sjAvg(cells)) < 3.5;
export const isAway = (cells: readonly Mark[]): boolean => attendance(cells) < 75;
