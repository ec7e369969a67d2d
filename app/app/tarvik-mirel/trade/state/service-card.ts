import { html, ic, item, type Markup, type Piece, panel, pill, type Tone, tile } from '#kit';

/** A line that its icon leads. */
export const ledBy = (icon: string, text: Piece): Markup =>
  html`<p class="led">${ic(icon, 14)}<span>${text}</span></p>`;

/** A state service that the holding works with: how it stands, what it is for, and what else there is to know. */
export const serviceCard = (
  icon: string,
  name: string,
  state: readonly [text: string, tone: Tone],
  what: string,
  more: Piece,
): Markup =>
  panel(null, html`${item(html`${tile(icon)}<div><b>${name}</b></div>${pill(...state)}`)}<p>${what}</p>${more}`, {
    cls: 'service',
  });
