import { OS_ORDERS, OS_SHIFTS, OS_WORKERS, type StaffOrder, type StaffShift, type StaffWorker } from '#data';
import { clamp, dDiff } from '#kit';
import { restoreSpare, xChanged, xDelete, xGet, xUpdate } from '#records';
import { isOver } from '../today.ts';

/** The worker of a shift, which knows them by name. */
export const workerOf = ({ who }: StaffShift): StaffWorker | undefined => OS_WORKERS.find(({ n }) => n === who);

/** Changes what follows from work. It leaves no entry in the worker's history. */
export function setWorker(worker: StaffWorker, values: Partial<StaffWorker>): void {
  Object.assign(worker, values);
  xChanged('osworker', worker.id, Object.keys(values));
}

/** Takes a part of a worker's rating away. Returns what gives that part back. */
export function lowerRating(worker: StaffWorker, by: number): () => void {
  const change = (step: number) => setWorker(worker, { r: Math.max(1, Math.round((worker.r + step) * 10) / 10) });
  const before = worker.r;
  change(-by);
  const lost = before - worker.r;
  return () => change(lost);
}

/** Whether an order still looks for people. */
export const isShort = ({ st, qty, filled }: StaffOrder): boolean => st !== 'closed' && filled < qty;

/** Whether people are being found for an order, and don't work yet. */
export const isPicking = ({ st }: StaffOrder): boolean => st === 'search' || st === 'filled';

/** More of the people that an order wants are found, or are gone again. */
export function fillPlaces(order: StaffOrder, step: number): void {
  const { id, qty, st } = order;
  const filled = clamp(order.filled + step, 0, qty);
  const goesOn = isPicking(order) || (st === 'new' && filled > 0);
  xUpdate('osorder', id, { filled, st: goesOn ? (filled < qty ? 'search' : 'filled') : st });
}

/** The order for which a worker is with a client. */
const placeOf = ({ n }: StaffWorker, cl: string): StaffOrder | undefined => {
  const sent = OS_SHIFTS.filter(({ who, st, place }) => who === n && st !== 'noshow' && !place);
  const planned = new Set(sent.map(({ ord }) => ord));
  return OS_ORDERS.find((order) => order.cl === cl && order.st !== 'closed' && planned.has(order.id));
};

/** A worker is taken away from a client, whose order looks for somebody else. */
export function leavePlace(worker: StaffWorker, cl: string): void {
  const order = placeOf(worker, cl);
  if (order) fillPlaces(order, -1);
}

/** A worker is sent back to the client, if the place is still free. */
export function retakePlace(worker: StaffWorker): void {
  const order = placeOf(worker, worker.cl);
  if (!order) return;
  if (isShort(order)) fillPlaces(order, 1);
  else release([worker]);
}

/** Workers leave their client and are free. */
function release(workers: readonly StaffWorker[]): void {
  for (const worker of workers) setWorker(worker, { st: 'free', cl: '' });
}

/** Workers return to the client of an order, but for those who do something else by now. */
export function sendBack(ids: readonly string[], { cl }: StaffOrder): void {
  for (const id of ids) {
    const worker = xGet('osworker', id);
    if (worker?.st === 'free') setWorker(worker, { st: 'busy', cl });
  }
}

/** Another shift of an order to which the same worker comes. They have one place together. */
export const otherShift = ({ id, ord, who }: Partial<StaffShift>): StaffShift | undefined =>
  OS_SHIFTS.find((r) => r.id !== id && r.ord === ord && r.who === who && r.st !== 'noshow' && r.place !== 'none');

/** A shift doesn't take place. Where it was the worker's only one, the order looks for somebody else. Returns whether it does. */
export function losePlace(shift: StaffShift): boolean {
  const order = xGet('osorder', shift.ord);
  const worker = workerOf(shift);
  if (!order || order.st === 'closed' || otherShift(shift)) return false;
  const isThere = worker?.st === 'busy' && worker.cl === order.cl;
  if (shift.place === 'none' || !(shift.place || isThere)) return false;
  if (isThere && !placeOf(worker, order.cl)) release([worker]);
  fillPlaces(order, -1);
  return true;
}

/** The shift takes place after all. Its worker gets the place again, if both are still free. */
export function regainPlace(shift: StaffShift): void {
  const order = xGet('osorder', shift.ord);
  const worker = workerOf(shift);
  if (!order || !worker || otherShift(shift)) return;
  if (!isShort(order)) shift.place = 'none';
  else if (worker.st === 'free' || shift.place === 'besides') {
    sendBack([worker.id], order);
    fillPlaces(order, 1);
  }
}

/**
 * Nobody comes for that order any more, and all are free who were with the client for it alone. Returns their ids. What was
 * worked there stays to be billed.
 */
export function endWork({ id, cl }: StaffOrder): string[] {
  for (const shift of OS_SHIFTS) {
    if (shift.ord !== id || dDiff(shift.date)! > 0) continue;
    shift.billed ??= 0;
    xChanged('osshift', shift.id);
  }
  const others = new Set(OS_ORDERS.filter((order) => order.id !== id && order.cl === cl && order.st !== 'closed').map((order) => order.id));
  const planned = OS_SHIFTS.filter(({ st }) => st !== 'noshow');
  const here = new Set(planned.filter(({ ord }) => ord === id).map(({ who }) => who));
  for (const { ord, who } of planned) if (others.has(ord)) here.delete(who);
  const workers = OS_WORKERS.filter((worker) => worker.st === 'busy' && worker.cl === cl && here.has(worker.n));
  release(workers);
  xDelete('osshift', toCome(id), { quiet: true, spare: true });
  return workers.map((worker) => worker.id);
}

const toCome = (ord: string): string[] =>
  OS_SHIFTS.filter((r) => r.ord === ord && r.st === 'confirmed' && dDiff(r.date)! > 0).map(({ id }) => id);

/** The order goes on after all, with those whom its end has freed and the shifts that are still to come. */
export function resumeWork(freed: readonly string[], order: StaffOrder): void {
  sendBack(freed, order);
  restoreSpare('osshift', ({ ord, date }) => ord === order.id && !isOver(date));
}
