import { OS_SHIFTS, OS_WORKERS, type StaffShift, type StaffWorker } from '#data';
import { sameDay } from '#kit';
import { aMe } from '../../shell/apps.ts';

/** Where the worker is paid to, within a sentence and at the beginning of one. */
export const S_CARD = 'карта «Мир» •• 4417';
export const OWN_CARD = S_CARD.replace('к', 'К');

/** The record of the worker whose app it is. Others who come here have none, and see nobody else's. */
export const sWorker = (): StaffWorker | undefined => OS_WORKERS.find(({ n }) => n === aMe('staff').name);

export function sMine(): StaffShift[] {
  const worker = sWorker();
  return worker ? OS_SHIFTS.filter(({ who }) => who === worker.n) : [];
}

/** The worker's shift that a button is about, unless the office has taken it away meanwhile. */
export const shiftOf = ({ dataset: { id } }: HTMLElement): StaffShift | undefined => sMine().find((r) => r.id === id);

/** Whether the worker comes to a shift on that day already. */
export const isTaken = (date: string): boolean => sMine().some((r) => r.st !== 'noshow' && sameDay(r.date, date));
