import { $$, stepTo } from '../../basics/dom.ts';
import { data, html, type Markup } from '../html.ts';
import { inkOn, seqColor } from './scale.ts';

export interface HeatOptions {
  fmt?: (value: number) => string;
  /** The ends of the scale, where they aren't the least and the largest value. */
  max?: number;
  min?: number;
  /** The width of the column with the names of the rows, and the least width of a cell in pixels. */
  lw?: string;
  cw?: number;
  /** Writes the values into the cells. */
  showV?: boolean;
}

/** A table of values as colours. A value that is null leaves its cell empty. */
export function heatHTML(
  rows: readonly string[],
  columns: readonly string[],
  values: readonly (readonly (number | null)[])[],
  { fmt = String, max, min, lw = 'minmax(84px, max-content)', cw = 22, showV }: HeatOptions = {},
): Markup {
  const known = values.flat().filter((value) => value != null);
  const low = min ?? Math.min(...known);
  const range = (max || Math.max(...known)) - low || 1;

  const cell = (r: number, c: number) => {
    const value = values[r]?.[c];
    // Tab stops at the first cell, from which the arrows lead to the others.
    const stop = html`role="gridcell" tabindex="${r + c ? -1 : 0}"`;
    if (value == null) return html`<span ${stop}></span>`;
    const color = seqColor((value - low) / range);
    const tip = data({ tt: `${rows[r]}, ${columns[c]}`, ttv: fmt(value), ttc: color });
    return html`<span ${stop} aria-label="${fmt(value)}" style="background:${color};color:${inkOn(color)}"${tip}>${showV && fmt(value)}</span>`;
  };

  const grid = `${lw} repeat(${columns.length},minmax(${cw}px,1fr))`;
  return html`<div class="heat" role="grid" style="grid-template-columns:${grid}">
    <div role="row"><span role="gridcell"></span>${columns.map((column) => html`<span role="columnheader">${column}</span>`)}</div>
    ${rows.map(
      (row, r) =>
        html`<div role="row"><span class="row-name" role="rowheader">${row}</span>${columns.map((_, c) => cell(r, c))}</div>`,
    )}</div>`;
}

/** The arrows walk through the cells of a heat map. Tab comes back to the one that was left. */
document.addEventListener('keydown', (event) => {
  const cell = (event.target as Element).closest<HTMLElement>('.heat [tabindex]');
  if (!cell || event.ctrlKey || event.altKey || event.metaKey) return;
  const row = cell.parentElement!;
  const column = `:nth-child(${[...row.children].indexOf(cell) + 1})`;
  const next =
    stepTo($$('[tabindex]', row), event.key, ['ArrowLeft', 'ArrowRight']) ??
    stepTo($$(`[tabindex]${column}`, row.parentElement!), event.key, ['ArrowUp', 'ArrowDown']);
  if (!next) return;
  event.preventDefault();
  cell.tabIndex = -1;
  next.tabIndex = 0;
  next.focus();
});
