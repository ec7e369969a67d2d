import { COURIERS, DELIVS, type Delivery, isForNow, isUnderway } from '#data';
import { $$ } from '#kit';
import { xGet } from '#records';
import { LIVE_HOOKS } from '#shell';
import { spotOf } from './city-map.ts';

/** What part of the way that is left a courier comes along with each tick. */
const STEP = 0.06;

/** Where each courier is going now: to the delivery that is on its way, or else to the first one that waits for that. */
function targets(): Map<string, Delivery> {
  const next = new Map<string, Delivery>();
  for (const r of DELIVS) {
    const known = next.get(r.cour);
    if (isUnderway(r) && isForNow(r) && (!known || (r.st === 'route' && known.st !== 'route'))) next.set(r.cour, r);
  }
  return next;
}

/** The couriers on their way come nearer to their next delivery. */
export function moveCouriers(): void {
  const next = targets();
  for (const courier of COURIERS) {
    const target = courier.st === 'route' && next.get(courier.id);
    if (!target) continue;
    courier.x += (target.x - courier.x) * STEP;
    courier.y += (target.y - courier.y) * STEP;
  }
}

/** Their markers glide there; nothing else on the page is touched. */
LIVE_HOOKS.push(() => {
  if (document.hidden) return;
  moveCouriers();
  for (const spot of $$('.city-map > div > .spot')) {
    const courier = xGet('courier', spot.dataset.id);
    if (courier) spot.style.translate = spotOf(courier);
  }
});
