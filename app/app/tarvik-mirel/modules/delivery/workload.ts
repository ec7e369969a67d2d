import { type Courier, DELIVS, type Delivery, isForNow, isUnderway } from '#data';

/** How many deliveries each courier is at today, by the courier's id. */
export function workload(): Map<string, number> {
  const load = new Map<string, number>();
  for (const r of DELIVS) if (isUnderway(r) && isForNow(r)) load.set(r.cour, (load.get(r.cour) ?? 0) + 1);
  return load;
}

/** How far a courier is from a delivery, as a fraction of the map. */
export const wayTo = (courier: Courier, r: Delivery): number => Math.hypot(courier.x - r.x, courier.y - r.y);
