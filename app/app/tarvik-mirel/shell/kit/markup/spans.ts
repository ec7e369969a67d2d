import { type Data, data, html, type Markup, type Piece } from './html.ts';

/** What takes a while in a table of times. */
export interface Span {
  /** How far behind the beginning of its cell it begins, and how long it is: both in cells. */
  from?: number;
  long: number;
  inside: Piece;
  cls?: string;
  /** What a click does, and what the tooltip says. */
  use?: Data;
}

/** It stands in the cell where it begins, and reaches over the next ones. The table has the class `spans`. */
export function spanHTML({ from = 0, long, inside, cls, use }: Span): Markup {
  const place = html`class="span ${cls}" style="--from:${from};--long:${long}"`;
  return use
    ? html`<button type="button" ${place}${data(use)}>${inside}</button>`
    : html`<div ${place}>${inside}</div>`;
}
