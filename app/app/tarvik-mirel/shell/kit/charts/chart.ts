import { $, $$ } from '../basics/dom.ts';
import { html, type Markup } from '../markup/html.ts';
import { legend } from '../markup/panels.ts';
import { place } from '../markup/place.ts';
import { bar } from './bar.ts';
import { candles } from './candles.ts';
import { donut } from './donut.ts';
import type { Drawing } from './drawing.ts';
import { line } from './line.ts';
import { spark } from './spark.ts';
import { hideTT } from './tooltip.ts';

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
  /** Several series are named above the chart unless this is false. */
  legend?: false;
};

interface Chart {
  type: ChartType;
  data: ChartData;
  options: ChartOptions;
}

/** What stands in the place of a chart on the page. The place may outlive the chart when a screen is patched. */
interface Shown {
  width: number;
  height: number;
  drawing?: Drawing;
  /** The pointer's last move, while it is over the chart. */
  pointer?: PointerEvent;
}

const charts = new Map<string, Chart>();
const places = new WeakMap<Element, Shown>();
let count = 0;

/** What the series of a chart are called, where there is more than one and they aren't named at their ends. */
function names(type: ChartType, data: ChartData, options: ChartOptions): Markup | false {
  if (!('series' in data) || options.legend === false || ('endLabels' in options && options.endLabels)) return false;
  const series = 'line' in data && data.line ? [...data.series, { color: 'var(--ink-2)', ...data.line }] : data.series;
  return (
    series.length > 1 &&
    legend(
      series.map(({ name, color }) => ({ n: name, c: color })),
      type === 'line',
    )
  );
}

/**
 * A chart as part of a screen's markup: `chart('line', { labels, series: [{ name: 'Выручка', values }] }, { yfmt: money })`.
 * `drawCharts` fills it once it is on the page; `updateChart` knows it by its `id`.
 */
export function chart<T extends ChartType>(
  type: T,
  data: ChartData<T>,
  options: ChartOptions<T> = {},
): Markup & { id: string } {
  const id = `ch${++count}`;
  const { h = 220, w, label } = options;
  charts.set(id, { type, data, options });
  const size = `height:${h}px${w ? `;width:${w}px;flex:none` : ''}`;
  const markup = html`${names(type, data, options)}<div class="chart" id="${id}" data-own="${type}" style="${size}"${
    label && html` role="img" aria-label="${label}"`
  }></div>`;
  return Object.assign(markup, { id });
}

type Draw = (data: ChartData, options: ChartOptions, width: number, height: number) => Drawing;

function draw(el: Element): void {
  const chart = charts.get(el.id);
  const shown = places.get(el);
  if (!chart || !shown || shown.width < 10 || shown.height < 10) return;
  const { width, height, pointer } = shown;
  try {
    const drawing = (TYPES[chart.type] as Draw)(chart.data, chart.options, width, height);
    if (drawing.shapes.text !== shown.drawing?.shapes.text) {
      const svg = $(`[width="${width}"][height="${height}"]`, el);
      // Inside an svg element that stays, new shapes need no new layout of the screen.
      if (svg) place(svg, drawing.shapes);
      else place(el, html`<svg class="${chart.type}" width="${width}" height="${height}">${drawing.shapes}</svg>`);
    }
    shown.drawing = drawing;
    if (pointer) hover(el, shown, pointer);
  } catch (error) {
    console.error('chart', chart.type, error);
  }
}

function hover(el: Element, shown: Shown, event: PointerEvent): void {
  const svg = el.firstElementChild as SVGSVGElement | null;
  if (!svg || !shown.drawing?.hover) return;
  shown.pointer = event;
  const { left, top, width } = el.getBoundingClientRect();
  // The page may be zoomed, and the phone shrunk to fit.
  const scale = width / shown.width;
  const found = shown.drawing.hover(svg, (event.clientX - left) / scale, (event.clientY - top) / scale, event);
  svg.classList.toggle('on', found);
  if (!found) hideTT();
}

function leave(el: Element, shown: Shown): void {
  shown.pointer = undefined;
  el.firstElementChild?.classList.remove('on');
  shown.drawing?.leave?.();
  hideTT();
}

/** Tells the size of a place without a measurement: on a new page, in a tab that opens, as the window changes. */
const sizes = new ResizeObserver((entries) => {
  for (const { target, contentRect } of entries) {
    const shown = places.get(target)!;
    shown.width = Math.round(contentRect.width);
    shown.height = Math.round(contentRect.height);
    draw(target);
  }
});

/** Draws the charts inside `root` before the page is next shown, and from then on whenever their size changes. */
export function drawCharts(root: ParentNode = document): void {
  for (const el of $$('.chart', root)) {
    if (places.has(el)) {
      draw(el);
      continue;
    }
    const shown: Shown = { width: 0, height: 0 };
    places.set(el, shown);
    el.onpointermove = (event) => hover(el, shown, event);
    el.onpointerleave = () => leave(el, shown);
    sizes.observe(el);
  }
}

/** Gives a chart new data, and changes the options that are named. */
export function updateChart(id: string, data?: ChartData, options?: ChartOptions): void {
  const chart = charts.get(id);
  if (!chart) return;
  chart.data = data ?? chart.data;
  chart.options = { ...chart.options, ...options };
  const el = document.getElementById(id);
  if (el) draw(el);
}

/** Forgets the charts that have left the page. */
export function gcCharts(): void {
  for (const id of charts.keys()) if (!document.getElementById(id)) charts.delete(id);
}
