import { clamp } from '../basics/lists.ts';
import { fcomp } from '../format/numbers.ts';
import { html, type Markup } from '../markup/html.ts';
import { type AxesOptions, plot } from './axes.ts';
import {
  colored,
  crisp,
  type Drawing,
  extent,
  fit,
  known,
  linePath,
  type Point,
  type Series,
  spread,
  widest,
} from './drawing.ts';

export interface LineData {
  labels: readonly (string | number)[];
  series: readonly (Series & { dash?: boolean })[];
}

export interface LineOptions extends AxesOptions {
  /** The axis starts at zero unless this is false. */
  zero?: boolean;
  min?: number;
  max?: number;
  stacked?: boolean;
  /** Tints what lies under the lines. */
  area?: boolean;
  /** A range of values that is tinted. */
  band?: readonly [low: number, high: number];
  /** Writes the names of the series at their ends. */
  endLabels?: boolean;
  /** The points stand where bars of the same labels have their middles, for a line above them. */
  overBars?: boolean;
  /** The room at the right. */
  padR?: number;
  /** A dot marks the last value unless this is false. */
  endDot?: boolean;
  /** The width of the lines. */
  sw?: number;
}

/** Values over time. */
export function line({ labels, ...data }: LineData, options: LineOptions, width: number, height: number): Drawing {
  const series = colored(data.series);
  const { stacked, band, endLabels, endDot = true, sw = 2, fmt = options.yfmt ?? fcomp } = options;
  const levels = stacked ? sums(labels.length, series) : series.map(({ values }) => values);
  const [min, max] = extent(levels.flat());
  const low = options.min ?? (options.zero === false ? min : Math.min(0, min));
  const margin = { right: options.padR ?? (endLabels ? Math.min(92, width / 4) : 12), bottom: 6 };
  const { left, right, top, bottom, y, grid } = plot([low, options.max ?? max], options, width, height, margin);
  const inset = options.overBars ? (right - left) / labels.length / 2 : 0;
  const [from, to] = [left + inset, right - inset];
  const x = spread(labels.length, from, to);
  const points = levels.map((values) =>
    values.map((value, i): Point | null => (known(value) ? [x(i), y(value)] : null)),
  );
  const ends = points.map((all) => all.findLast((point) => point !== null));

  const areas = points.map((all, s) => {
    if (!(options.area || stacked) || !all.every((point) => point !== null)) return null;
    const below = all.map(([at], i): Point => [at, y((stacked && levels[s - 1]?.[i]) || 0)]);
    return html`<path fill="${series[s].color}" opacity="${stacked ? 0.18 : 0.1}" d="${linePath([...all, ...below.reverse()])}"/>`;
  });
  const lines = points.map(
    (all, s) =>
      html`<path class="trace" stroke="${series[s].color}" stroke-width="${sw}"${series[s].dash && html` stroke-dasharray="5 4"`} d="${linePath(all)}"/>`,
  );
  const dots = ends.map(
    (end, s) => end && html`<circle class="end" fill="${series[s].color}" cx="${end[0]}" cy="${end[1]}" r="4"/>`,
  );

  return {
    shapes: html`${grid}${
      band && html`<path class="range" d="M${left} ${y(band[0])}H${right}V${y(band[1])}H${left}"/>`
    }${areas}${lines}${endDot && dots}${endLabels && names(series, ends, width, bottom)}${
      !options.noX && times(labels, x, right - left, height - 6, options.xw)
    }<path class="cross" d="M0 ${top}V${bottom}"/>${series.map(({ color }) => html`<circle class="dot" fill="${color}" r="4"/>`)}`,

    numbers: { labels, series, fmt },
    points: {
      keys: 'dashes',
      at(pointer) {
        const end = labels.length - 1;
        return clamp(Math.round(((pointer - from) / (to - from)) * end), 0, end);
      },
      mark(svg, i) {
        svg.querySelector('.cross')?.setAttribute('transform', `translate(${crisp(x(i))})`);
        svg.querySelectorAll<SVGElement>('.dot').forEach((dot, s) => {
          const point = known(series[s].values[i]) && points[s][i];
          dot.style.display = point ? '' : 'none';
          if (point) dot.setAttribute('transform', `translate(${point})`);
        });
        return x(i);
      },
    },
  };
}

/** The series upon one another: for each the running totals up to its own values. */
function sums(length: number, series: LineData['series']): number[][] {
  let below = new Array<number>(length).fill(0);
  return series.map(({ values }) => {
    below = below.map((total, i) => total + (values[i] || 0));
    return below;
  });
}

/** As many labels as have room, at an even distance back from the last. */
function times(labels: LineData['labels'], x: (i: number) => number, room: number, y: number, xw = 0): Markup {
  const end = labels.length - 1;
  const width = widest(labels);
  // The outer labels reach inwards, so that two neighbours need half as much again as one is wide.
  const steps = room > width * 2 + 8 ? Math.max(1, Math.floor(room / Math.max(xw, width * 1.5 + 8))) : 0;
  const step = Math.max(1, Math.ceil(end / steps));
  return html`${labels.map((label, i) => {
    if ((end - i) % step) return null;
    const anchor = end === 0 ? 'middle' : i === 0 ? 'start' : i === end ? 'end' : 'middle';
    return html`<text x="${x(i)}" y="${y}" text-anchor="${anchor}">${label}</text>`;
  })}`;
}

/** The names of the series beside their ends, moved apart where lines end close together. */
function names(
  series: LineData['series'],
  ends: readonly (Point | undefined)[],
  width: number,
  bottom: number,
): Markup {
  const rows = series.flatMap(({ name }, s) => (ends[s] ? [{ name, x: ends[s][0] + 9, y: ends[s][1] + 4 }] : []));
  let free = 0;
  return html`${rows
    .sort((a, b) => a.y - b.y)
    .map(({ name, x, y }, i) => {
      const at = Math.min(Math.max(y, free), bottom - 14 * (rows.length - 1 - i));
      free = at + 14;
      return html`<text class="name" x="${x}" y="${at}">${fit(name, width - x)}</text>`;
    })}`;
}
