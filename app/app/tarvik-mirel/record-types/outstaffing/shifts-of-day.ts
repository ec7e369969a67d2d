import { OS_SHIFTS } from '#data';
import { daysFromToday, dDiff, refill, today0 } from '#kit';
import { inTrash, isUntouched, whenLoaded, xGet } from '#records';

/** The last day on which anybody works for an order, counted from today. One that was closed or deleted today changes on the next. */
function lastDay(id: string): number {
  const order = xGet('osorder', id);
  if (!order) {
    const at = inTrash('osorder', id)?.at ?? 0;
    return at < today0().getTime() ? Math.floor(daysFromToday(new Date(at))) : Infinity;
  }
  const [to, ended] = [order.to, order.ended].map((date) => dDiff(date) ?? Infinity);
  return order.st === 'closed' && ended < 0 ? Math.min(to, ended) : to;
}

// The demo shifts are there anew every day, but not for clients who need nobody any more.
whenLoaded(() => {
  const isOver = (id: string, date: string) => dDiff(date)! > lastDay(id);
  const shifts = OS_SHIFTS.filter(({ id, ord, date }) => !isUntouched('osshift', id) || !isOver(ord, date));
  if (shifts.length < OS_SHIFTS.length) refill(OS_SHIFTS, shifts);
});
