import { OS_SHIFTS, type StaffOrder, type StaffShift, type StaffWorker } from '#data';
import { dateStr, dDiff, sameDay } from '#kit';
import { xCreate } from '#records';
import { fillPlaces, otherShift, sendBack, setWorker } from './assignment.ts';
import { shiftTimes } from './hours.ts';

/** Sends workers to the client, each with a shift on the first day that is still to come. */
export function assign(order: StaffOrder, workers: readonly StaffWorker[]): void {
  for (const worker of workers) setWorker(worker, { st: 'busy', cl: order.cl });
  planShifts(
    order,
    workers.map(({ n }) => n),
    1,
  );
  fillPlaces(order, workers.length);
}

/** Plans a shift for each of those people on so many days, from the first one on that is still to come. */
export function planShifts(order: StaffOrder, names: readonly string[], days: number): void {
  const { id } = order;
  const first = Math.max(0, dDiff(order.from) ?? 0);
  for (let day = first; day < first + days; day++) {
    const date = dateStr(day);
    const planned = OS_SHIFTS.filter((r) => r.ord === id && r.st !== 'noshow' && sameDay(r.date, date)).map(({ who }) => who);
    // Somebody may have entered one by hand.
    for (const who of names) if (!planned.includes(who)) planShift(order, { who, date });
  }
}

function planShift({ id, shift }: StaffOrder, values: Partial<StaffShift>): void {
  const [from, to] = shiftTimes(shift);
  xCreate('osshift', { ord: id, from, to, ...values });
}

/** Somebody takes shifts of an order on those days, maybe besides other work. However many they are, that is one place. */
export function takeShifts(order: StaffOrder, worker: StaffWorker, dates: readonly string[]): void {
  const { n: who, st } = worker;
  const before = otherShift({ ord: order.id, who });
  const place = before ? before.place : st === 'busy' ? 'besides' : undefined;
  sendBack([worker.id], order);
  for (const date of dates) planShift(order, { who, date, place });
  // A shift that was planned for somebody free is no place yet.
  if (!before || (st === 'free' && !before.place)) fillPlaces(order, 1);
}
