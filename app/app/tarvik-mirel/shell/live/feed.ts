import { $$, count, element, type FeedEvent, type Markup, S, timeOf } from '#kit';
import { engine } from '../engine.ts';
import { pulseSpike } from '../pulse/pulse.ts';
import { link } from '../router/link.ts';
import { eventRow } from './event-row.ts';

/** So many events the feed has at most. */
export const FEED_SIZE = 60;

/** Fills the feed, the newest events first. */
export function fillFeed(events: FeedEvent[]): void {
  S.events = events.sort((a, b) => b.at - a.at).slice(0, FEED_SIZE);
}

/** A row of the live feed. A list marked `data-feed="5"` gets the new ones by itself and keeps five. */
export const feedItem = (event: FeedEvent, isNew = false): Markup =>
  eventRow(event, timeOf(event.at), link(event.route, event.tab), isNew ? 'new' : '');

/** Whether the user may hear of an event: the module that it leads to is open, and so is its record. */
export const mayHear = ({ route, rec }: { route: string; rec?: readonly [type: string, id: string] }): boolean =>
  !engine.now?.denied(route) && (!rec || (engine.now?.heard(...rec) ?? true));

/** The latest events that the user may hear of. */
export const latest = (n: number): FeedEvent[] => S.events.filter(mayHear).slice(0, n);

/** How many signals the systems have given in the last day. The feed has the newest of them. */
export const signals = (): string => count(202 + S.events.length, 'сигнал', 'сигнала', 'сигналов');

/** Adds an event to the feed. A live one also shows itself on the page. */
export function pushEvent(event: FeedEvent, live = false): void {
  fillFeed([event, ...S.events]);
  if (!live) return;
  pulseSpike(event.ch, 0.8 + Math.random() * 0.6, event.t, event.route, event.tab, event.rec);
  if (!mayHear(event)) return;
  for (const list of $$('[data-feed]')) {
    list.prepend(element(feedItem(event, true)));
    const most = Number(list.dataset.feed) || 8;
    while (list.childElementCount > most) list.lastElementChild?.remove();
  }
}
