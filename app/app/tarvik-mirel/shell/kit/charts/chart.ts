import { $, $$ } from '../basics/dom.ts';
import { html, Markup } from '../markup/html.ts';
import { legend } from '../markup/panels.ts';
import { patch, patchItems, place } from '../markup/place.ts';
import { bar } from './bar.ts';
import { candles } from './candles.ts';
import { donut } from './donut.ts';
import type { Drawing } from './drawing.ts';
import { line } from './line.ts';
import { moveAlong, readAgain, readAt, type ShownChart } from './reading.ts';
import { spark } from './spark.ts';
import { describe, faceHTML } from './words.ts';

const TYPES = { line, bar, donut, spark, candles };

export type ChartType = keyof typeof TYPES;
export type ChartData<T extends ChartType = ChartType> = Parameters<(typeof TYPES)[T]>[0];
export type ChartOptions<T extends ChartType = ChartType> = Parameters<(typeof TYPES)[T]>[1] & {
  /** The height in pixels; 220 by default. */
  h?: number;
  /** A fixed width; without one the chart fills its place. */
  w?: number;
  /**
   * What a screen reader calls the chart; by default as the panel around it, or its series. An empty text hides it
   * from screen readers, as suits one that adorns the figure beside it.
   */
  label?: string;
  /** Several series are named above the chart unless this is false. */
  legend?: false;
};

interface Chart {
  type: ChartType;
  data: ChartData;
  options: ChartOptions;
}

const charts = new Map<string, Chart>();
const places = new WeakMap<Element, ShownChart>();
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
  const { h = 220, w } = options;
  charts.set(id, { type, data, options });
  const size = `height:${h}px${w ? `;width:${w}px;flex:none` : ''}`;
  const markup = html`${names(type, data, options)}<div class="chart" id="${id}" data-own="${type}" style="${size}"></div>`;
  return Object.assign(markup, { id });
}

/** Puts into words what a chart shows now. */
function tell(el: HTMLElement, shown: ShownChart): void {
  clearTimeout(shown.untold);
  shown.untold = undefined;
  describe(el, shown.drawing!, charts.get(el.id)?.options.label);
}

type Draw = (data: ChartData, options: ChartOptions, width: number, height: number) => Drawing;

function draw(el: HTMLElement, live = false): void {
  const chart = charts.get(el.id);
  const shown = places.get(el);
  if (!chart || !shown || shown.width < 10 || shown.height < 10) return;
  const { type, data, options } = chart;
  try {
    const drawing = (TYPES[type] as Draw)(data, options, shown.width, shown.height);
    if (!el.firstChild) place(el, faceHTML(type, options.label));
    // Inside an svg element that stays, new shapes need no new layout of the screen.
    const svg = $('svg', el)!;
    if (!(drawing.shapes instanceof Markup)) patchItems(svg, drawing.shapes);
    else if (String(drawing.shapes) !== String(shown.drawing?.shapes)) patch(svg, drawing.shapes);
    shown.drawing = drawing;
    // Live charts are drawn every second, and hardly anybody listens.
    if (live) shown.untold ??= setTimeout(tell, 5000, el, shown);
    else tell(el, shown);
    readAgain(el, shown);
  } catch (error) {
    console.error('chart', type, error);
  }
}

/** Tells the size of a place without a measurement: on a new page, in a tab that opens, as the window changes. */
const sizes = new ResizeObserver((entries) => {
  for (const { target, contentRect } of entries) {
    const shown = places.get(target)!;
    shown.width = Math.round(contentRect.width);
    shown.height = Math.round(contentRect.height);
    draw(target as HTMLElement);
  }
});

/** Draws the charts inside `root` before the page is next shown, and from then on whenever their size changes. */
export function drawCharts(root: ParentNode = document): void {
  for (const el of $$('.chart', root)) {
    if (places.has(el)) {
      draw(el);
      continue;
    }
    const shown: ShownChart = { width: 0, height: 0 };
    places.set(el, shown);
    el.onpointerdown = el.onpointermove = (event) => readAt(el, shown, event);
    el.onkeydown = (event) => moveAlong(el, shown, event);
    el.addEventListener('focusout', () => tell(el, shown));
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
  if (el) draw(el, true);
}

/** Forgets the charts that have left the page. */
export function gcCharts(): void {
  for (const id of charts.keys()) if (!document.getElementById(id)) charts.delete(id);
}
