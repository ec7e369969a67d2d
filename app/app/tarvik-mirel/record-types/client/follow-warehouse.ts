import { B2B, CL, type ClientOrder, COURIERS, DELIVS, type Delivery, type Order } from '#data';
import { type Change, isChanged, xGet, xUpdate } from '#records';
import { tellFailed, tellMoved } from './tell-client.ts';

/** How far a client's order is with each status of the warehouse's. */
const STATUS: Record<Order['st'], ClientOrder['st']> = { new: 'conf', pick: 'pick', ship: 'ship', done: 'done', ret: 'cancel' };

/** What the client reads of goods that never came. The invoice is for people to settle. */
const CAME_BACK = 'Товар вернулся на склад';

/** Whether no courier is on the way with what the warehouse has given away, or has brought it. */
function isWaiting({ id }: Order): boolean {
  const deliveries = DELIVS.filter(({ ord }) => ord === id);
  return deliveries.length > 0 && !deliveries.some(({ st }) => st === 'route' || st === 'done');
}

/** The history of an order is read by the client, who knows nobody else of the holding's people. */
const follow = ({ id }: ClientOrder, values: Partial<ClientOrder>): unknown => xUpdate('b2b', id, values, { who: CL.mgr });

/**
 * The client's order goes where the warehouse's goes, also when that is taken back. One that the client has cancelled stays
 * so, and one that was delivered stays delivered, whatever comes back later.
 */
export function followWarehouse(r: Order): void {
  const { id, st } = r;
  const order = B2B.find(({ wo }) => wo === id);
  if (!order || (order.st === 'cancel' && order.why !== CAME_BACK) || (order.st === 'done' && st === 'ret')) return;
  const now = st === 'ship' && isWaiting(r) ? 'pick' : STATUS[st];
  follow(order, { st: now, why: st === 'ret' ? CAME_BACK : undefined });
}

/** Who brings a delivery and when, once that one has set out. */
function trackOf({ st, cour, eta }: Delivery): ClientOrder['track'] {
  const courier = COURIERS.find(({ id }) => id === cour);
  return st === 'route' && eta && courier ? { drv: courier.n, car: courier.tr, eta, p: 40 } : undefined;
}

/** The client knows when their order comes, what of it, and who brings it, also once its delivery was put off or came early. */
export function followDelivery(r: Delivery, changes: readonly Change[]): void {
  const order = B2B.find(({ wo }) => wo && wo === r.ord);
  if (!order) return;
  const { date, slot, lack } = r;
  follow(order, { date, lack, track: trackOf(r), ...(isChanged(changes, 'slot') && { slot }) });
  followWarehouse(xGet('order', r.ord)!);
  if (r.st === 'fail' && isChanged(changes, 'st')) tellFailed(order, r.fail);
  if (r.st !== 'done' && isChanged(changes, 'date', 'slot')) tellMoved(order);
}
