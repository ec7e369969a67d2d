import type { Appointment } from '#data';
import { A, dDiff, html, labelOf, type Markup, once, S, seg } from '#kit';
import { nearDays } from '#record-types/today.ts';
import { can, opens } from '#records';
import { refresh } from '#shell';
import type { Book } from './appointments.ts';
import { type GridItem, type TimeGrid, vxGrid } from './time-grid.ts';

declare module '#kit/state/state.ts' {
  interface State {
    /** The day that the schedules of all appointment books show, counted from today. */
    vxDay: number;
  }
}
S.vxDay = 0;

A.vxDay = ({ dataset }) => {
  S.vxDay = Number(dataset.v);
  refresh();
};

export const dayChoice = (): Markup => seg(nearDays(), S.vxDay, 'vxDay', undefined, 'День');

/** The appointments of that day. */
export function onDay<R extends Appointment>(rows: readonly R[]): R[] {
  const away = once(dDiff);
  return rows.filter(({ date }) => away(date) === S.vxDay);
}

const TONES = { plan: undefined, came: 'acc', done: 'ok', noshow: 'err' } as const;

/** The schedule of that day, below the choice of it. A click on free time runs the action `empty`, where the user may book. */
export function timetable<R extends Appointment>(
  { type, rows, states, client, whom, minutes }: Book<R>,
  { about, empty, ...grid }: Pick<TimeGrid, 'cols' | 'from' | 'to'> & { about(r: R): string; empty: string },
): Markup {
  const mayBook = can(type, 'create');
  const slots = (r: R): GridItem[] => {
    const at = { col: whom(r), tm: r.tm, dur: minutes(r) };
    const gone = r.st === 'noshow';
    // Whoever may not see the client still sees that the time is taken.
    if (!can(type, 'view', r)) return gone ? [] : [{ ...at, t: 'Занято' }];
    const st = labelOf(states, r.st);
    return [{ ...at, t: client(r), s: about(r), tone: TONES[r.st], st, gone, use: opens(type, r.id) }];
  };
  return html`<div class="row">
      ${dayChoice()}
      <small class="muted">Нажмите на ${mayBook && 'свободное время, чтобы записать, или на '}запись, чтобы открыть её</small>
    </div>
    ${vxGrid({ ...grid, step: 30, now: S.vxDay === 0, empty: mayBook && empty, items: onDay(rows).flatMap(slots) })}`;
}
