import { clamp } from '../basics/lists.ts';
import { fcomp } from '../format/numbers.ts';
import { html, type Markup } from '../markup/html.ts';
import { crisp, fit, textWidth, widest } from './drawing.ts';
import { ticks } from './ticks.ts';

export interface AxesOptions {
  /** A value as the axis shows it. */
  yfmt?: (value: number) => string;
  /** A value as the tooltip shows it; by default as on the axis. */
  fmt?: (value: number) => string;
  /** About how many steps the value axis has. */
  ticks?: number;
  noX?: boolean;
  noY?: boolean;
  noGrid?: boolean;
  /** The least distance between two labels of the x axis. */
  xw?: number;
}

/** The part of a chart where values stand, between its axes. */
export interface Plot {
  left: number;
  right: number;
  top: number;
  bottom: number;
  /** Where a value stands; one beyond the scale stands at its end. */
  y(value: number): number;
  /** The lines at the round values, with their labels. */
  grid: Markup;
}

/** Round values for the scale. A format without decimals may need fewer of them, for each to have a label of its own. */
function scale([min, max]: readonly [number, number], yfmt: (value: number) => string, n = 4) {
  let steps = min === max ? 1 : n;
  let found = ticks(min, max, steps);
  while (steps > 1 && new Set(found.at.map(yfmt)).size < found.at.length) found = ticks(min, max, --steps);
  return found;
}

/** Lays out the axes for a range of values in a place of that size, less some room at the right and the bottom. */
export function plot(
  range: readonly [min: number, max: number],
  options: AxesOptions,
  width: number,
  height: number,
  margin: { right: number; bottom: number },
): Plot {
  const { yfmt = fcomp, noY, noGrid } = options;
  const { low, high, at } = scale(range, yfmt, options.ticks);
  const labels = at.map(yfmt);
  const left = noY ? 6 : Math.max(30, 12 + widest(labels));
  const [top, right, bottom] = [8, width - margin.right, height - (options.noX ? margin.bottom : 24)];
  const y = (value: number) => bottom - clamp((value - low) / (high - low), 0, 1) * (bottom - top);
  const grid = html`${at.map((value, i) => {
    const level = crisp(y(value));
    return html`${!noGrid && html`<path class="${value === 0 ? 'grid zero' : 'grid'}" d="M${left} ${level}H${right}"/>`}${
      !noY && html`<text x="${left - 8}" y="${level + 3.5}" text-anchor="end">${labels[i]}</text>`
    }`;
  })}`;
  return { left, right, top, bottom, y, grid };
}

/**
 * Labels under the middles of `labels.length` equal bands: as many as have room, `least` apart, and shortened where
 * they are too long. An empty one takes no room.
 */
export function bandLabels(
  labels: readonly (string | number)[],
  { left, right }: Pick<Plot, 'left' | 'right'>,
  height: number,
  least: number,
): Markup {
  const band = (right - left) / labels.length;
  const step = Math.ceil(Math.min(least, (right - left) / 2) / band);
  let next = 0;
  return html`${labels.map((label, i) => {
    if (i < next || label === '') return null;
    next = i + step;
    const text = fit(String(label), step * band - 6);
    // The outer ones stay inside the drawing.
    const half = textWidth(text) / 2;
    const x = clamp(left + (i + 0.5) * band, half, right + 8 - half);
    return html`<text x="${x}" y="${height - 6}" text-anchor="middle">${text}</text>`;
  })}`;
}
