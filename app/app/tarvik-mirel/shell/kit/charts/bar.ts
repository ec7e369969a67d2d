/*
 * Turns labels and series into the shapes, numbers and pointer handling of a bar chart, with bars
 * grouped, stacked or overlaid. The value range is settled first, since the plot's scale and the
 * width of a band follow from it. Bars, line points and pointer lookup then share that one band
 * geometry, so a change to it moves all three together.
 */
import { sum } from '../basics/lists.ts';
import { fcomp } from '../format/numbers.ts';
import { html } from '../markup/html.ts';
import { type AxesOptions, bandLabels, plot } from './axes.ts';
import { colored, type Drawing, extent, known, linePath, type Point, type Series, single, widest } from './drawing.ts';

export interface BarData {
  labels: readonly (string | number)[];
  series: readonly Series[];
  /** A line over the bars. */
  line?: Series;
}

export interface BarOptions extends AxesOptions {
  stacked?: boolean;
  /** The bars of a group stand in one place, as suits series of opposite signs. */
  overlay?: boolean;
  /** The greatest width of a bar. */
  bw?: number;
}

/** Amounts side by side, in a group a label. */
export function bar(data: BarData, options: BarOptions, width: number, height: number): Drawing {
  const { labels, line } = data;
  const series = colored(data.series);
  const stroke = line?.color ?? 'var(--ink-2)';
  const { stacked, overlay, bw = 24, fmt = options.yfmt ?? fcomp } = options;
  // A missing value counts as 0, which keeps every position matched to its series and colour; such
  // a bar is later dropped as too short.
  const at = (i: number) => series.map(({ values }) => values[i] || 0);
  // A stack grows both ways from zero, so its two sides are summed apart: 3, -2 and 4 reach 7 and
  // -2, not 5.
  const levels = stacked
    ? labels.flatMap((_, i) => [sum(at(i).filter((value) => value > 0)), sum(at(i).filter((value) => value < 0))])
    : series.flatMap(({ values }) => values);
  const range = extent([0, ...levels, ...(line?.values ?? [])]);
  const { left, right, y, grid } = plot(range, options, width, height, { right: 8, bottom: 4 });

  const band = (right - left) / labels.length;
  const middle = (i: number) => left + (i + 0.5) * band;
  const count = stacked || overlay ? 1 : series.length;
  // Bars share 72% of the band, less 2 pixels between neighbours: a band of 50 with 3 series gives
  // (36 - 4) / 3, about 10.7 each.
  const size = Math.max(2, Math.min(bw, (band * 0.72 - (count - 1) * 2) / count));

  const groups = labels.map((_, i) => {
    const values = at(i);
    const first = middle(i) - (count * (size + 2) - 2) / 2;
    // How far the stack reaches on either side of zero.
    const reached = { up: 0, down: 0 };
    // Series order matters here, as each stacked bar starts where the earlier ones of its sign
    // ended. Only the outermost bar on each side gets round corners.
    return html`<g class="part">${values.map((value, s) => {
      const side = value > 0 ? 'up' : 'down';
      const from = stacked ? reached[side] : 0;
      reached[side] += value;
      const foot = y(from) - (from && 2 * Math.sign(value));
      const end = y(from + value);
      const length = (foot - end) * Math.sign(value);
      if (length < 0.4) return null;
      const inner = stacked && values.slice(s + 1).some((later) => later * value > 0);
      const x = first + (count > 1 ? s * (size + 2) : 0);
      return html`<path fill="${series[s].color}" d="${column(x, size, foot, end, inner ? 0 : Math.min(4, size / 2, length))}"/>`;
    })}</g>`;
  });
  const points = line?.values.map((value, i): Point | null => (known(value) ? [middle(i), y(value)] : null));

  return {
    shapes: html`${grid}${groups}${
      points && html`<path class="trace" stroke="${stroke}" stroke-width="2" d="${linePath(points)}"/>`
    }${points?.map((point) => point && html`<circle class="end" fill="${stroke}" cx="${point[0]}" cy="${point[1]}" r="3"/>`)}${
      !options.noX && bandLabels(labels, { left, right }, height, options.xw ?? Math.min(44, widest(labels) + 10))
    }`,

    numbers: { labels, series: line ? [...series, { ...line, color: stroke }] : series, fmt },
    points: {
      keys: 'squares',
      // Beside the plot this gives a negative number or one past the last label, which means no
      // point.
      at: (x) => Math.floor((x - left) / band),
      mark(svg, i) {
        single(svg, i);
        return middle(i);
      },
    },
  };
}

/** The outline of a bar from its foot to its free end, which has round corners. */
function column(x: number, width: number, foot: number, end: number, r: number): string {
  // Heights grow downwards, so a positive bar has its end above its foot and the curve starts
  // below that end; a negative bar mirrors this.
  const neck = end < foot ? end + r : end - r;
  const far = x + width;
  return `M${x} ${foot}V${neck}Q${x} ${end} ${x + r} ${end}H${far - r}Q${far} ${end} ${far} ${neck}V${foot}`;
}
