import { $$ } from '../basics/dom.ts';
import { html, Markup } from '../markup/html.ts';
import { place } from '../markup/place.ts';
import { bar } from './bar.ts';
import { candles } from './candles.ts';
import { donut } from './donut.ts';
import type { Drawing } from './drawing.ts';
import { line } from './line.ts';
import { spark } from './spark.ts';

const TYPES = { line, bar, donut, spark, candles };

export type ChartType = keyof typeof TYPES;
export type ChartData<T extends ChartType = ChartType> = Parameters<(typeof TYPES)[T]>[0];
export type ChartOptions<T extends ChartType = ChartType> = Parameters<(typeof TYPES)[T]>[1] & {
  /** The height in pixels; 220 by default. */
  h?: number;
  /** A fixed width; without one the chart fills its place. */
  w?: number;
  /** What a screen reader says of the chart. */
  label?: string;
};

interface Chart {
  type: ChartType;
  data: ChartData;
  options: ChartOptions;
}

const charts = new Map<string, Chart>();
let made = 0;

/** A chart for use in markup. It is drawn once it is on the page; its `id` is for `updateChart`. */
export class ChartMarkup extends Markup {
  readonly id: string;
  constructor(id: string, markup: Markup) {
    super(markup.text);
    this.id = id;
  }
}

/** Places a chart: `chart('line', { labels, series: [{ name: 'Выручка', values }] }, { h: 250, yfmt: money })`. */
export function chart<T extends ChartType>(type: T, data: ChartData<T>, options: ChartOptions<T> = {}): ChartMarkup {
  const id = `ch${++made}`;
  const { h = 220, w, label } = options;
  charts.set(id, { type, data, options });
  return new ChartMarkup(
    id,
    html`<div class="chart" id="${id}" style="height:${h}px${w && `;width:${w}px;flex:none`}"${
      label && html` role="img" aria-label="${label}"`
    }></div>`,
  );
}

type Draw = (data: ChartData, options: ChartOptions, width: number, height: number) => Drawing;

function draw(el: HTMLElement, width: number, height: number): void {
  const spec = charts.get(el.id);
  if (!spec || width < 10 || height < 10) return;
  try {
    const { shapes } = (TYPES[spec.type] as Draw)(spec.data, spec.options, width, height);
    place(el, html`<svg width="${width}" height="${height}">${shapes}</svg>`);
  } catch (error) {
    console.error('chart', spec.type, error);
  }
}

/** Draws the charts inside `root`. */
export function drawCharts(root: ParentNode = document): void {
  for (const el of $$('.chart', root)) draw(el, el.clientWidth, el.clientHeight);
}

/** Gives a chart new data or changes some of its options. */
export function updateChart(id: string, data?: ChartData, options?: ChartOptions): void {
  const spec = charts.get(id);
  if (!spec) return;
  if (data) spec.data = data;
  Object.assign(spec.options, options);
  const el = document.getElementById(id);
  if (el) draw(el, el.clientWidth, el.clientHeight);
}

/** Forgets the charts that have left the page. */
export function gcCharts(): void {
  for (const id of charts.keys()) if (!document.getElementById(id)) charts.delete(id);
}
