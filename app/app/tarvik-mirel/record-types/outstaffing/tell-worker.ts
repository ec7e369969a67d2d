import { OS_SHIFTS, type StaffShift, type StaffWorker } from '#data';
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

/** The shift that a worker has to come to next. */
const nextShift = ({ n }: StaffWorker): StaffShift | undefined =>
  OS_SHIFTS.filter((r) => r.who === n && r.st === 'confirmed' && hoursTo(r) > 0).sort((a, b) => hoursTo(a) - hoursTo(b))[0];

/**
 * Reminds a worker of the next shift so many hours before, unless it is nearer than `least` by then. That belongs to the
 * worker, who stays: the demo shifts are others every day, unless something is kept of them.
 */
const reminder = (hours: number, least: number) => ({
  on(worker: StaffWorker): string | undefined {
    const shift = nextShift(worker);
    const start = shift && momentOf(`${shift.date}, ${shift.from}`);
    if (!start) return;
    const due = new Date(start - hours * HOUR);
    return `${dStore(due)}, ${hhmm(due)}`;
  },
  when(worker: StaffWorker): boolean {
    const shift = nextShift(worker);
    return !!shift && hoursTo(shift) > least;
  },
  run(worker: StaffWorker): void {
    const r = nextShift(worker)!;
    tell(r.who, { ...about(r), t: `Смена ${fmtD(r.date)} в ${r.from}`, d: `${r.cl}, ${r.obj}`, st: r.st });
  },
});

export const reminders = { dayBefore: reminder(24, 2), hoursBefore: reminder(2, 0) };
