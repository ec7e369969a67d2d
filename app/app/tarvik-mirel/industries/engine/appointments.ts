import type { Appointment } from '#data';
import { dateStr, dDiff, fmtD, labelOf, type Status, sameDay, sum } from '#kit';
import { isRecent } from '#record-types/term.ts';
import { isOver, planAnew } from '#record-types/today.ts';
import { can, type Descriptor, type Field, lic, type RecordColumn, tmMin, tmStr } from '#records';

/** An appointment book: who comes to whom, for what and for how many minutes. */
export interface Book<R extends Appointment> {
  type: 'visit' | 'appt';
  icon: string;
  rows: R[];
  states: Status<R['st']>[];
  client(r: R): string;
  what(r: R): string;
  whom(r: R): string;
  minutes(r: R): number;
  /** What the form says of a time at which that other client comes. */
  taken(other: R): string;
}

/** Whether a client who is expected, or was here, comes to the same person on the same day as `r`. */
const isBeside = <R extends Appointment>({ whom }: Book<R>, r: R, other: R): boolean =>
  other.st !== 'noshow' && whom(other) === whom(r) && sameDay(other.date, r.date);

/** The client, other than `r`, who already comes to the same person at that minute of that day. */
const rivalOf = <R extends Appointment>(book: Book<R>, r: R, at: number | undefined, id?: string): R | undefined =>
  book.rows.find((other) => other.id !== id && tmMin(other.tm) === at && isBeside(book, r, other));

const NEXT: Record<Appointment['st'], Appointment['st'][]> = {
  plan: ['came', 'noshow'],
  came: ['done'],
  done: [],
  noshow: [],
};

/** What a client's status becomes once the day is over. Who was here, but hasn't been marked, can still get that. */
const AFTERWARDS: Partial<Record<Appointment['st'], Appointment['st']>> = { plan: 'noshow', came: 'done' };

/** Whether an appointment counts in the figures of this week. */
export const isOfWeek = ({ date }: Appointment): boolean => isRecent(date, 7);

/** What appointments bring in. Who doesn't come pays nothing. */
export const revenue = (rows: readonly Appointment[]): number => sum(rows.map((r) => (r.st === 'noshow' ? 0 : r.sum)));

/** What the records of all appointment books have in common. */
export function appointments<R extends Appointment>(book: Book<R>) {
  const { type, icon, rows, states, client, what, whom, taken } = book;
  return {
    icon,
    rows: () => rows,
    title: (r) => `${client(r)}, ${what(r)}`,
    sub: (r) => `${fmtD(r.date, { rel: true })}, ${r.tm} · ${whom(r)}`,
    lead: lic<R>(({ st }) => (({ plan: 'acc', came: 'warn', done: 'ok', noshow: 'err' }) as const)[st], icon),
    personal: true,
    // The time of the first one is taken, so a copy is there to be changed.
    dupForm: true,
    sort: { k: 'date', dir: 'asc' },
    status: { k: 'st', hideField: true, next: (r) => (r.st === 'noshow' && isOver(r.date) ? ['done'] : NEXT[r.st]) },

    acts: [
      { l: labelOf(states, 'came'), icon: 'login', cls: 'okfill', primary: true, to: 'came' },
      { l: labelOf(states, 'done'), icon: 'check', cls: 'okfill', primary: true, to: 'done' },
      { l: labelOf(states, 'noshow'), icon: 'userx', primary: true, to: 'noshow' },
    ],

    prep: (r, _, changes) => planAnew(r, changes, 'noshow'),
    // Whoever is still planned when the day is over hasn't come.
    now: (r) => (isOver(r.date) ? ({ st: AFTERWARDS[r.st] ?? r.st } as Partial<R>) : {}),

    // Times may overlap, but nobody begins with two clients at once.
    check(r, { id }) {
      const rival = rivalOf(book, r, tmMin(r.tm), id);
      if (!rival || r.st === 'noshow') return;
      const tm = can(type, 'view', rival) ? taken(rival) : 'Это время уже занято';
      return { tm } as Partial<Record<keyof R & string, string>>;
    },
    afterwards: (r) => (isOver(r.date) && r.st !== 'noshow' ? ({ st: 'done' } as Partial<R>) : {}),
    clash(r, other) {
      const [at, from] = [tmMin(r.tm)!, tmMin(other.tm)!];
      return at < from + book.minutes(other) && from < at + book.minutes(r) && isBeside(book, r, other);
    },
  } satisfies Partial<Descriptor<R>>;
}

/** The fields of its day and time, which is at first that one of tomorrow, or when those who come then are done. */
export function timeFields(book: Book<Appointment>, tm: string): Field<Appointment>[] {
  const free = (r: Appointment): string => {
    let at = tmMin(tm)!;
    for (let other = rivalOf(book, r, at); other; other = rivalOf(book, r, at)) at += book.minutes(other);
    return tmStr(at);
  };
  return [
    { k: 'date', l: 'Дата', t: 'date', req: true, def: () => dateStr(1) },
    { k: 'tm', l: 'Время', t: 'time', req: true, def: free },
  ];
}

/** The columns of a day and time. What is on one day goes by the clock. */
export const TIME_COLS: RecordColumn<Pick<Appointment, 'date' | 'tm'>>[] = [
  { k: 'date', sv: ({ date, tm }) => (dDiff(date) ?? Infinity) + (tmMin(tm) ?? 0) / 1440 },
  { k: 'tm', sv: ({ tm }) => tmMin(tm) ?? 0 },
];
