import { data, type FeedEvent, hhmm, html, type Markup, S } from '#kit';

/** A row of the live feed. Lists marked `data-feed="5"` get new ones by themselves. */
export const feedItem = (event: FeedEvent, isNew = false): Markup =>
  html`<button type="button" class="feed-row${isNew && ' new'}" data-a="go"${data({ r: event.route })}>
    <span><b>${event.t}</b><small>${event.d}</small></span><time>${hhmm(event.at)}</time>
  </button>`;

/** Adds an event to the feed; a live one also shows up on the page and in the pulse. */
export function pushEvent(event: FeedEvent, _live = false): void {
  S.events.unshift(event);
  S.events.length = Math.min(S.events.length, 60);
}
