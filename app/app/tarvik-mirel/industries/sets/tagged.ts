import { html, type Markup, type Piece } from '#kit';

/** What something consists of, as tags below a heading, or what stands there where it has none. */
export const tagged = (heading: string, tags: readonly Markup[], none?: Piece): Markup =>
  html`<section class="tagged"><h3>${heading}</h3>${tags.length ? html`<div class="tags">${tags}</div>` : html`<p class="muted">${none}</p>`}</section>`;
