import { AWO_SL, type BaySlot, type WorkOrder } from '#data';
import { dDiff, sameDay, toast } from '#kit';
import { isToday } from '#record-types/today.ts';
import { keptTable, tmMin, xGet } from '#records';

// Which car stands on which post, and when. Deleted orders keep their times here, in case they come back, but take no place.

const change = keptTable('bays', AWO_SL, 'awo');

/** Puts a car on a post. */
export const takeBay = (slot: BaySlot): void => change(slot.awo, { ...slot, own: true });

/** Whether a car of an order that is there has the same post at some of the same time. */
const isRival = (other: BaySlot, { awo, bay, date, tm, dur }: BaySlot): boolean =>
  other.awo !== awo &&
  other.bay === bay &&
  sameDay(other.date, date) &&
  tmMin(other.tm)! < tmMin(tm)! + dur &&
  tmMin(other.tm)! + other.dur > tmMin(tm)! &&
  !!xGet('awo', other.awo);

/** Who stands where. The demo cars, which are there every day, give way to those that people have put there. */
export const placed = (): BaySlot[] =>
  AWO_SL.filter((slot) => slot.own || !AWO_SL.some((other) => other.own && isRival(other, slot)));

/** Where a car stands today or is going to. Whoever stood there yesterday and isn't done waits for a post again. */
export const slotOf = (id: string, slots = placed()): BaySlot | undefined =>
  slots.find(({ awo, date }) => awo === id && dDiff(date)! >= 0);

/** What has the post at some of the same time. */
export const rivalOf = (slot: BaySlot): BaySlot | undefined => placed().find((other) => isRival(other, slot));

/** Takes the car off its post. */
export function leaveBay({ id }: WorkOrder): void {
  if (slotOf(id, AWO_SL)) change(id, null);
}

/** A car that is done stands there until the evening, and doesn't come tomorrow. */
export function endStay(r: WorkOrder): void {
  const slot = slotOf(r.id);
  if (!slot || r.st !== 'done') return;
  if (isToday(slot)) takeBay(slot);
  else leaveBay(r);
}

/** An order that is back from the trash has its post again if that is still free. */
export function backToBay(r: WorkOrder): void {
  const slot = slotOf(r.id, AWO_SL);
  const rival = slot && rivalOf(slot);
  if (!rival) return;
  leaveBay(r);
  toast(`Пост занят: ${rival.awo}. ${r.id} восстановлен без поста`, 'warn');
}
