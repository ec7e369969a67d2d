import { SJ_GROUPS } from '#data';
import { addDays, hashStr, isoDay, parseRu, sum, today0 } from '#kit';
import { demoValue } from '#records';

/** What a cell of the journal holds: a mark, "н" for who was absent, or nothing. A click leads from one to the next. */
export const MARKS = ['5', '4', '3', '2', 'н', ''] as const;

export type Mark = (typeof MARKS)[number];

/** How many of twenty marks are which. */
const USUAL: readonly Mark[] = [...'нн444433255555555555'] as Mark[];

/** The days of the lessons in the journal at first, counted from today. */
const DAYS = [-21, -18, -14, -11, -7, -4, 0];

/** A lesson in the journal: its day, and which of the first ones it was. The last of these has no marks yet. */
type Marked = readonly [day: string, i: number];

/** The lessons as they stood when somebody marked the last time, and what people have entered, by group, student and day. */
const kept = demoValue<{ lessons: readonly Marked[]; marks: Record<string, Mark | undefined> }>('marks', {
  lessons: [],
  marks: {},
});

/** The lessons that the journal shows, today's last. Once somebody has marked one, all keep their days. */
function lessons(): readonly Marked[] {
  const { lessons } = kept.get();
  const last = DAYS.length - 1;
  const today = isoDay(today0());
  if (!lessons.length) return DAYS.map((day, i) => [isoDay(addDays(today0(), day)), i]);
  return lessons[last][0] === today ? lessons : [...lessons.slice(1), [today, last]];
}

export const sjDates = (): Date[] => lessons().map(([day]) => parseRu(day)!);

const keyOf = (group: string, who: string, day: string): string => [group, who, day].join('|');

/** The marks of a group by student, one for each lesson. */
export function sjMarks(group: string): ReadonlyMap<string, readonly Mark[]> {
  const { marks } = kept.get();
  const students = SJ_GROUPS.find(({ n }) => n === group)?.students ?? [];
  const usual = (who: string, i: number): Mark => (DAYS[i] === 0 ? '' : USUAL[hashStr(group + who + i) % USUAL.length]);
  return new Map(
    students.map((who) => [who, lessons().map(([day, i]) => marks[keyOf(group, who, day)] ?? usual(who, i))]),
  );
}

/** Marks a student in a lesson. */
export function sjMark(group: string, who: string, lesson: number, mark: Mark): void {
  const now = lessons();
  kept.set({ lessons: now, marks: { ...kept.get().marks, [keyOf(group, who, now[lesson][0])]: mark } });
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
