import { OS_SHIFTS, OS_WORKERS, type StaffShift, type StaffWorker } from '#data';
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
