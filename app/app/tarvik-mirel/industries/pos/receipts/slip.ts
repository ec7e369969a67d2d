import { html, ic, type Markup, type Piece, qrSVG } from '#kit';

/** A receipt as the buyer reads it, from top to bottom. */
export interface Slip {
  /** Who has sold, and where. */
  seller: Piece[];
  /** What paper it is. */
  about: Piece[];
  lines: { n: Piece; about: Piece; sum: string }[];
  /** What the lines come to, and how it was paid. `total` marks the line that people look for. */
  sums: { l: Piece; sum: string; total?: boolean }[];
  /** What the pattern is made from, and what the tax service knows the receipt by. */
  code: string;
  signs: Piece[];
  /** Where the receipt has gone. */
  sent: string;
}

const rows = (texts: readonly Piece[]): Markup => html`${texts.map((text) => text && html`<p>${text}</p>`)}`;

export function slipHTML({ seller, about, lines, sums, code, signs, sent }: Slip): Markup {
  return html`<article class="receipt">
    <header>${rows(seller)}</header>
    <header>${rows(about)}</header>
    <ul>${lines.map(({ n, about, sum }) => html`<li><span>${n}<small>${about}</small></span><b class="num">${sum}</b></li>`)}</ul>
    <dl>${sums.map(({ l, sum, total }) => html`<div class="${total && 'total'}"><dt>${l}</dt><dd class="num">${sum}</dd></div>`)}</dl>
    <footer>${qrSVG(code, 96, 'QR-код')}<div>${rows(signs)}<p class="toned ok">${ic('check', 14)} ${sent}</p></div></footer>
  </article>`;
}
