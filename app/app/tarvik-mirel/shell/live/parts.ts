import { $$, html, type Markup, type Piece, patch } from '#kit';

/** Parts of screens that change with every tick, by name: `LIVE.portfolio = () => usd(portfolioValue(), 0)`. */
export const LIVE: Record<string, (() => Piece) | undefined> = {};

/** A part as it is now. It follows the data for as long as it is on the page. */
export const live = (name: string): Markup => html`<span data-live="${name}">${LIVE[name]?.()}</span>`;

/** Brings the live parts on the page up to date. */
export function updateLive(): void {
  for (const el of $$('[data-live]')) patch(el, html`${LIVE[el.dataset.live!]?.()}`);
}
