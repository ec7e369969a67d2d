import { INVOICES, OS_SHIFTS, type StaffOrder, type StaffShift } from '#data';
import { clamp, sum } from '#kit';
import { inTrash, tmMin, xGet } from '#records';

const DAY = 24 * 60;

/** Nobody comes that many minutes before a shift begins: whoever seems to has come after midnight. */
export const TOO_EARLY = DAY / 2;

/** Roubles an hour where nothing is known any more of what was agreed. */
const USUAL_PAY = 1600;

/** The beginning and the end of a shift that an order has as one text: "08:00–20:00". */
export function shiftTimes(shift = ''): [from: string, to: string] {
  const [from, to] = shift.split(/[–-]/).map((time) => time.trim());
  return [from || '08:00', to || '20:00'];
}

/** Whether the client has yet to confirm the hours. */
export const isToConfirm = ({ st, ok }: StaffShift): boolean => st === 'done' && !ok;

export const shiftsOf = ({ id }: StaffOrder): StaffShift[] => OS_SHIFTS.filter(({ ord }) => ord === id);

export const hoursOf = (shifts: readonly StaffShift[]): number => sum(shifts.map(({ hrs }) => hrs));

/** The hours of a shift for which a worker is there, to the half hour. The client pays nobody who comes before it begins. */
export function workedHours({ from, to, chin }: Pick<StaffShift, 'from' | 'to' | 'chin'>): number {
  const [start, end] = [tmMin(from), tmMin(to)];
  if (start === undefined || end === undefined) return 8;
  const length = end > start ? end - start : end - start + DAY;
  const late = (tmMin(chin) ?? start) - start;
  const missed = late < -TOO_EARLY ? late + DAY : Math.max(0, late);
  return clamp(Math.round((length - missed) / 30) / 2, 0, 24);
}

/**
 * What an hour of a shift pays. An order that was deleted meanwhile still says so; for one that is gone for good, the hours
 * before do.
 */
export function payOf({ ord, hrs, earned }: StaffShift): number {
  const order = xGet('osorder', ord) ?? inTrash('osorder', ord)?.r;
  return Number(order?.pay ?? (hrs ? earned / hrs : USUAL_PAY));
}

/** Whether a shift has hours that aren't settled since the days of the demo data that it comes from. */
export const isWorked = ({ hrs, billed }: StaffShift): boolean => hrs > 0 && hrs !== billed;

/** Those of the shifts whose hours no client has been billed for. A cancelled invoice bills nothing. */
export function unbilled(shifts: readonly StaffShift[]): StaffShift[] {
  const billed = new Set(INVOICES.flatMap(({ st, shifts = [] }) => (st === 'cancel' ? [] : shifts)));
  return shifts.filter((r) => isWorked(r) && !billed.has(r.id));
}
