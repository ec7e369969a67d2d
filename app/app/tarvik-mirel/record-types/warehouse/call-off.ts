import { DELIVS, isUnderway, type Order, WTASKS } from '#data';
import { lacking, restoreSpare, xDelete, xRestore, xUpdate } from '#records';

/** The tasks that go with an order: nobody has to do them any more, or they have received its goods. */
const goWith = (order: { id: string }): string[] =>
  WTASKS.filter(({ ref, st, kind }) => ref === order.id && (st !== 'done' || kind === 'recv')).map(({ id }) => id);

/** Whether goods that tasks have received for an order have left the stock again. */
export const isSpent = (order: { id: string }): boolean => !!lacking('wtask', goWith(order));

/** Nobody receives or picks goods for an order that is gone. */
export const callOff = (order: { id: string }): string[] => xDelete('wtask', goWith(order), { quiet: true, spare: true });

/** The order is back, and so is what was called off with it. */
export const resume = ({ id }: { id: string }): void => restoreSpare('wtask', ({ ref }) => ref === id);

/** Nobody picks an order any more that comes back, or brings it to the customer. Returns what takes that back. */
export function bringBack(r: Order): () => void {
  const { id: order, retWhy } = r;
  const tasks = callOff(r);
  const open = DELIVS.filter((r) => r.ord === order && (r.st === 'new' || isUnderway(r)));
  const before = open.map(({ id, st, eta, fail }) => ({ id, st, eta, fail }));
  for (const { id } of open) xUpdate('delivery', id, { st: 'return', fail: retWhy });
  return () => {
    for (const tid of tasks) xRestore(tid, true);
    for (const { id, ...was } of before) xUpdate('delivery', id, was);
  };
}
