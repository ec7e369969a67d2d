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

  const cell = (value: number | null | undefined, row: string, column: string) => {
    if (value == null) return html`<span></span>`;
    const color = seqColor((value - low) / range);
    const tip = data({ tt: `${row}, ${column}`, ttv: fmt(value), ttc: color });
    return html`<span style="background:${color};color:${inkOn(color)}"${tip}>${showV && fmt(value)}</span>`;
  };

  const grid = `${lw} repeat(${columns.length},minmax(${cw}px,1fr))`;
  const heads = columns.map((column) => html`<span>${column}</span>`);
  const lines = rows.map((row, r) => [
    html`<span class="row-name">${row}</span>`,
    columns.map((column, c) => cell(values[r]?.[c], row, column)),
  ]);
  return html`<div class="heat" style="grid-template-columns:${grid}"><span></span>${heads}${lines}</div>`;
}
