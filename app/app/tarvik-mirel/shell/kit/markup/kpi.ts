import { chart } from '../charts/chart.ts';
import { fmx } from '../format/numbers.ts';
import { delta } from './badges.ts';
import { type Data, data, html, type Markup, type Piece } from './html.ts';
import { icIf } from './icons.ts';

export interface KeyFigure {
  label: string;
  value: Piece;
  /** The change, its unit where that isn't percent, and whether a rise is good news. */
  d?: number;
  unit?: string;
  good?: boolean;
  /** A note behind the change, or in its place. */
  dl?: Piece;
  icon?: string;
  /** The run of the figure, in the colour given. */
  spark?: { v: readonly number[]; c?: string };
  /** The action that a click runs, and its arguments. */
  a?: string;
  data?: Data;
}

/** A key figure with its change. Several stand in a block of the class `kpis`. */
export function kpi({ label, value, d, unit, good, dl, icon, spark, a, data: more }: KeyFigure): Markup {
  const change = [d != null && delta(d, good, unit), dl && html`<span>${dl}</span>`];
  const inside = html`<span class="label">${icIf(icon, 14)}<span>${label}</span></span><span class="value">${typeof value === 'number' ? fmx(value) : value}</span>
    <span class="change">${change}</span>${spark && chart('spark', spark.v, { h: 30, color: spark.c, label: '' })}`;
  const use = { a, ...more };
  return use.a
    ? html`<button type="button" class="kpi"${data(use)}>${inside}</button>`
    : html`<div class="kpi"${data(use)}>${inside}</div>`;
}
