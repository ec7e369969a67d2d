import { type LineItem, trQty } from '#data';
import { count, fmx } from '#kit';

/** What a document is about, in short: "2 позиции, 42 ед." */
export const linesSub = (r: { lines: readonly LineItem[] }): string =>
  `${count(r.lines.length, 'позиция', 'позиции', 'позиций')}, ${fmx(trQty(r), 2)} ед.`;
