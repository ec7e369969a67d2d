import { AWO_SL, type BaySlot, type WorkOrder } from '#data';
import { dDiff, sameDay, toast } from '#kit';
import { keptTable, tmMin, xGet } from '#records';

// Which car stands on which post, and when. Deleted orders keep their times here, in case they come back, but take no place.

const change = keptTable('bays', AWO_SL, 'awo');

/** Puts a car on a post. */
export const takeBay = (slot: BaySlot): void => change(slot.awo, slot);

/** Where a car stands today or is going to. Whoever stood there yesterday and isn't done waits for a post again. */
export const slotOf = (id: string): BaySlot | undefined =>
  AWO_SL.find(({ awo, date }) => awo === id && dDiff(date)! >= 0);

/** What has the post at some of the same time. */
export function rivalOf({ awo, bay, date, tm, dur }: BaySlot): BaySlot | undefined {
  const from = tmMin(tm)!;
  return AWO_SL.find(
    (other) =>
      other.awo !== awo &&
      other.bay === bay &&
      sameDay(other.date, date) &&
      tmMin(other.tm)! < from + dur &&
      tmMin(other.tm)! + other.dur > from &&
      xGet('awo', other.awo),
  );
}

/** Takes the car off its post. A new order may have the number of one that was deleted for good. */
export function leaveBay({ id }: WorkOrder): void {
  if (slotOf(id)) change(id, null);
}

/** A car that is done doesn't come back tomorrow. */
export function endStay({ id, st }: WorkOrder): void {
  const slot = slotOf(id);
  if (slot && st === 'done') takeBay(slot);
}

/** An order that is back from the trash has its post again if that is still free. */
export function backToBay(r: WorkOrder): void {
  const slot = slotOf(r.id);
  const rival = slot && rivalOf(slot);
  if (!rival) return;
  leaveBay(r);
  toast(`Пост занят: ${rival.awo}. ${r.id} восстановлен без поста`, 'warn');
}
