import { WTASKS } from '#data';
import { TRASH, xDelete, xRestore } from '#records';

/** Nobody receives or picks goods for an order that is gone. */
export function callOff(order: { id: string }): void {
  const open = WTASKS.filter(({ ref, st }) => ref === order.id && st !== 'done');
  xDelete(
    'wtask',
    open.map(({ id }) => id),
    { quiet: true, spare: true },
  );
}

/** The order is back, and so is what was called off with it. */
export function resume({ id }: { id: string }): void {
  for (const { t, r, spare, tid } of [...TRASH]) if (t === 'wtask' && r.ref === id && spare) xRestore(tid, true);
}
