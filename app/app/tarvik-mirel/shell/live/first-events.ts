import { EVENT_TPL } from '#data';
import { rnd } from '#kit';
import { pushEvent } from './feed.ts';

/** Fills the feed with the last three quarters of an hour: an event of every kind, with the same texts at every start. */
export function firstEvents(): void {
  const next = rnd(31);
  for (let i = 11; i >= 0; i--) {
    const { make, when, ...kind } = EVENT_TPL[(i * 5 + 3) % EVENT_TPL.length];
    const [t, d] = make(next);
    const age = (i * 4 + 1) * 60_000 + Math.floor(next() * 50_000);
    if (when?.() ?? true) pushEvent({ ...kind, id: `s${i}`, t, d, at: Date.now() - age });
  }
}
