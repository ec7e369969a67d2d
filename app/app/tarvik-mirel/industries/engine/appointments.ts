import type { Appointment } from '#data';
import { dateStr, dDiff, fmtD, html, labelOf, type Markup, once, S, type Status, sameDay } from '#kit';
import { type Column, can, type Descriptor, type Field, lic, opens, tmChk, tmMin, xRows } from '#records';
import { vxDaySeg } from './day-switch.ts';
import { type Slot, type TimeGrid, vxGrid } from './time-grid.ts';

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

/** What the records of all appointment books have in common. */
export function appointments<R extends Appointment>({ type, icon, rows, states, client, what, whom, taken }: Book<R>) {
  return {
    icon,
    rows: () => rows,
    title: (r) => `${client(r)}, ${what(r)}`,
    sub: (r) => `${fmtD(r.date, { rel: true })}, ${r.tm} · ${whom(r)}`,
    lead: lic<R>(({ st }) => (({ plan: 'acc', came: 'warn', done: 'ok', noshow: 'err' }) as const)[st], icon),
    personal: true,
    sort: { k: 'date', dir: 'asc' },
    status: { k: 'st', hideField: true, next: { plan: ['came', 'noshow'], came: ['done'], done: [], noshow: [] } },

    acts: [
      { l: labelOf(states, 'came'), icon: 'login', cls: 'okfill', primary: true, to: 'came' },
      { l: labelOf(states, 'done'), icon: 'check', cls: 'okfill', primary: true, to: 'done' },
      { l: labelOf(states, 'noshow'), icon: 'userx', primary: true, to: 'noshow' },
    ],

    // Times may overlap, but nobody begins with two clients at once.
    check(r, { id }) {
      const at = tmMin(r.tm);
      const rival = rows.find(
        (other) =>
          other.id !== id &&
          other.st !== 'noshow' &&
          whom(other) === whom(r) &&
          tmMin(other.tm) === at &&
          sameDay(other.date, r.date),
      );
      if (!rival || r.st === 'noshow') return;
      const tm = can(type, 'view', rival) ? taken(rival) : 'Это время уже занято';
      return { tm } as Partial<Record<keyof R & string, string>>;
    },
  } satisfies Partial<Descriptor<R>>;
}

/** The fields of its day and time, which is at first that one of tomorrow. */
export const timeFields = (tm: string): Field<Appointment>[] => [
  { k: 'date', l: 'Дата', t: 'date', req: true, def: () => dateStr(1) },
  { k: 'tm', l: 'Время', req: true, def: tm, check: tmChk },
];

/** Their columns. Those of one day go by the clock. */
export const TIME_COLS: Column<Appointment>[] = [
  { k: 'date', sv: ({ date, tm }) => (dDiff(date) ?? Infinity) + (tmMin(tm) ?? 0) / 1440 },
  { k: 'tm', sv: ({ tm }) => tmMin(tm) ?? 0 },
];

/** The appointments of the day that the schedules show. */
function onDay<R extends Appointment>(rows: readonly R[]): R[] {
  const away = once(dDiff);
  return rows.filter(({ date }) => away(date) === S.vxDay);
}

/** Those of them that the user may see. */
export const ofDay = <R extends Appointment>({ type }: Book<R>): R[] =>
  onDay(xRows(type) as readonly Appointment[] as readonly R[]);

const TONES = { plan: undefined, came: 'acc', done: 'ok', noshow: 'err' } as const;

/** The schedule of the chosen day. A click on free time runs the action `empty`, where the user may book. */
export function timetable<R extends Appointment>(
  { type, rows, states, client, whom, minutes }: Book<R>,
  { about, empty, ...grid }: Pick<TimeGrid, 'cols' | 'from' | 'to'> & { about(r: R): string; empty: string },
): Markup {
  const mayBook = can(type, 'create');
  const slots = (r: R): Slot[] => {
    const at = { col: whom(r), tm: r.tm, dur: minutes(r) };
    const gone = r.st === 'noshow';
    // Whoever may not see the client still sees that the time is taken.
    if (!can(type, 'view', r)) return gone ? [] : [{ ...at, t: 'Занято' }];
    const st = labelOf(states, r.st);
    return [{ ...at, t: client(r), s: about(r), tone: TONES[r.st], st, gone, use: opens(type, r.id) }];
  };
  return html`${vxDaySeg(mayBook)}
    ${vxGrid({ ...grid, step: 30, now: S.vxDay === 0, empty: mayBook && empty, items: onDay(rows).flatMap(slots) })}`;
}
