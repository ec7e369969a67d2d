import { type FeedEvent, S } from '#kit';
import { FEED_SIZE, fillFeed } from '#shell';
import { xEvent } from '../engine/journal.ts';
import { demoValue, whenLoaded } from './demo-value.ts';

/** What the live feed has told of people's work, newest first. */
const kept = demoValue<FeedEvent[]>('events', []);

xEvent.wrap((inner) => (event) => {
  inner(event);
  kept.set([S.events.find(({ own }) => own)!, ...kept.get()].slice(0, FEED_SIZE));
});

whenLoaded(() => fillFeed([...S.events.filter(({ own }) => !own), ...kept.get()]));
