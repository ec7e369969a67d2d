import { DELIVS, type Delivery } from '#data';
import { dateStr } from '#kit';
import { DB, isUntouched, whenLoaded, xGet } from '#records';

/** Where an order stands once its delivery has ended so. */
const ENDS: Partial<Record<Delivery['st'], string>> = { done: 'done', fail: 'ret' };

/** Whether a delivery may still be that of its order: nobody has brought or got back the goods otherwise, or is about to. */
function isFor(r: Delivery): boolean {
  const order = xGet('order', r.ord);
  const isOver = order?.st === 'done' || order?.st === 'ret';
  const fits = order && (ENDS[r.st] ? order.st === ENDS[r.st] : !isOver);
  return !!fits && !DELIVS.some((other) => other !== r && other.ord === r.ord);
}

// The demo deliveries are there anew every day, but people go on with their orders.
whenLoaded(() => {
  // An earlier version has kept no days.
  for (const r of DELIVS.filter(({ date }) => !date)) {
    r.date = dateStr(0);
    DB.save('delivery', r.id);
  }
  for (const r of DELIVS) if (r.ord && isUntouched('delivery', r.id) && !isFor(r)) r.ord = '';
});
