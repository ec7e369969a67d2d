import { AWO_SL, type BaySlot, type WorkOrder } from '#data';
import { refill, toast } from '#kit';
import { tmMin, xGet } from '#records';

// Which car stands on which post today. Deleted orders keep their times here, in case they come back, but take no place.

export const slotOf = (id: string): BaySlot | undefined => AWO_SL.find(({ awo }) => awo === id);

/** What has the post at some of the same time. */
export function rivalOf({ awo, bay, tm, dur }: BaySlot): BaySlot | undefined {
  const from = tmMin(tm)!;
  return AWO_SL.find(
    (other) =>
      other.awo !== awo &&
      other.bay === bay &&
      tmMin(other.tm)! < from + dur &&
      tmMin(other.tm)! + other.dur > from &&
      xGet('awo', other.awo),
  );
}

/** Takes the car off its post. A new order may have the number of one that was deleted for good. */
export const leaveBay = ({ id }: WorkOrder): void =>
  refill(
    AWO_SL,
    AWO_SL.filter(({ awo }) => awo !== id),
  );

/** An order that is back from the trash has its post again if that is still free. */
export function backToBay(r: WorkOrder): void {
  const slot = slotOf(r.id);
  const rival = slot && rivalOf(slot);
  if (!rival) return;
  leaveBay(r);
  toast(`Пост занят: ${rival.awo}. ${r.id} восстановлен без поста`, 'warn');
}
