import { EVENT_TPL } from '#data';
import { pick } from '#kit';
import { pushEvent } from './feed.ts';
import { marketsTick } from './markets.ts';
import { updateLive } from './parts.ts';
import { serversTick } from './servers.ts';

/** What else runs on every tick, 1.6 seconds apart. It should touch only what is on the page. */
export const LIVE_HOOKS: (() => void)[] = [];

/** A step of the simulation that keeps the page alive. */
export function liveTick(): void {
  marketsTick();
  serversTick();
  updateLive();
  if (Math.random() < 0.38) {
    const { make, when, ...kind } = pick(EVENT_TPL.filter((template) => template.when?.() ?? true));
    const [t, d] = make(Math.random);
    pushEvent({ ...kind, id: `e${Date.now()}`, t, d, at: Date.now() }, true);
  }
  for (const hook of LIVE_HOOKS) {
    try {
      hook();
    } catch (error) {
      console.error('live', error);
    }
  }
}
