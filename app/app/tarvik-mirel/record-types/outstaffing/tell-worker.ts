import type { StaffShift } from '#data';
import { dStore, fmtD, fmx, hhmm, inFull } from '#kit';
import { type Change, isChanged, momentOf, tell, tellOther } from '#records';

// What workers hear of their shifts, which others plan and confirm.

const about = ({ id }: StaffShift) => ({ ic: 'cal', route: 'portal', rec: ['osshift', id] }) as const;

const whenAndWhere = ({ date, from, to, cl, obj }: StaffShift): string =>
  `${fmtD(date)}, ${from}–${to}, ${[cl, obj].filter(Boolean).join(', ')}`;

/** Somebody else has planned a shift for a worker. */
export const tellPlanned = (r: StaffShift): void => tellOther(r.who, { ...about(r), t: 'Назначена смена', d: whenAndWhere(r) });

/** The client has confirmed the hours, which can be paid out from now on. */
export function tellConfirmed(r: StaffShift, changes: readonly Change[]): void {
  if (!r.ok || !isChanged(changes, 'ok')) return;
  tellOther(r.who, { ...about(r), ic: 'coins', sev: 'ok', t: `Клиент подтвердил ${fmx(r.hrs)} ч`, d: `${r.cl}, ${inFull(r.earned)}` });
}

const HOUR = 3_600_000;

/** How many hours are left until a shift begins. */
const hoursTo = ({ date, from }: StaffShift): number => ((momentOf(`${date}, ${from}`) ?? 0) - Date.now()) / HOUR;

/** Reminds a worker of a shift so many hours before, unless it is nearer than `least` by then. */
const reminder = (hours: number, least: number) => ({
  on({ date, from }: StaffShift): string | undefined {
    const start = momentOf(`${date}, ${from}`);
    if (!start) return;
    const due = new Date(start - hours * HOUR);
    return `${dStore(due)}, ${hhmm(due)}`;
  },
  when: (r: StaffShift) => r.st === 'confirmed' && hoursTo(r) > least,
  run: (r: StaffShift) => tell(r.who, { ...about(r), t: `Смена ${fmtD(r.date)} в ${r.from}`, d: `${r.cl}, ${r.obj}`, st: r.st }),
});

export const reminders = { dayBefore: reminder(24, 2), hoursBefore: reminder(2, 0) };
