import { MKT } from '#data';
import { html, type Markup } from '#kit';
import { chgHTML, pxHTML } from '#shell';

/** All markets with their prices, which pass by without an end: what leaves on the left is followed by the same. */
export function tape(): Markup {
  const quotes = Object.values(MKT).map(({ k, sym }) => html`<span>${sym} ${pxHTML(k)} ${chgHTML(k)}</span>`);
  return html`<div class="tape" aria-hidden="true"><p>${quotes}</p><p>${quotes}</p></div>`;
}
