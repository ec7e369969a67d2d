import type { GoodsReceipt } from '#data';
import { endReceiving } from '#record-types/warehouse/receiving.ts';
import { xGet, xUpdate } from '#records';

/** An accepted receipt closes its order, also when less has come than was ordered. Returns what takes that back. */
export function closeOrder({ id, po }: GoodsReceipt): (() => void) | undefined {
  const order = xGet('po', po);
  if (!order || order.st === 'recv') return;
  const { st } = order;
  xUpdate('po', po, { st: 'recv' });
  const expectAgain = endReceiving(order, id);
  return () => {
    xUpdate('po', po, { st });
    expectAgain();
  };
}
