import { B2B, type ClientOrder, type Order } from '#data';
import { xUpdate } from '#records';

/** How far a client's order is with each status of the warehouse's. What comes back is for people to settle. */
const STATUS: Partial<Record<Order['st'], ClientOrder['st']>> = { new: 'conf', pick: 'pick', ship: 'ship', done: 'done' };

/** The client's order goes where the warehouse's goes, also when that is taken back. One that was cancelled stays so. */
export function followWarehouse({ id, st }: Order): void {
  const order = B2B.find(({ wo }) => wo === id);
  const to = STATUS[st];
  if (to && order && order.st !== 'cancel') xUpdate('b2b', order.id, { st: to });
}
