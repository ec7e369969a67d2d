/*
 * Turns a row of values into a bare SVG line with a filled area and an end dot, and passes the
 * values on as numbers without labels.
 */
import { fcomp } from '../format/numbers.ts';
import { EMPTY, html } from '../markup/html.ts';
import { seriesColor } from '../markup/tones.ts';
import { type Drawing, extent, known, linePath, type Point, spread, type Value } from './drawing.ts';

export interface SparkOptions {
  color?: string;
}

/**
 * Equals the radius of the end dot, which would be cut off at the border otherwise.
 */
const INSET = 3;

/** A small line without axes that shows how a figure has moved. */
export function spark(values: readonly Value[], options: SparkOptions, width: number, height: number): Drawing {
  const { color = seriesColor(0) } = options;
  const [min, max] = extent(values);
  const bottom = height - INSET;
  const x = spread(values.length, INSET, width - INSET);
  // Unknown values drop out without shifting the others along x. At height 30, with values from 2
  // to 6, 4 lies at 27 - 24 * 2 / 4 = 15. Equal values lie on the bottom: `|| 1` avoids 0 / 0.
  const points = values.flatMap((value, i): Point[] =>
    known(value) ? [[x(i), bottom - ((bottom - INSET) * (value - min)) / (max - min || 1)]] : [],
  );
  const numbers = { labels: [], series: [{ name: '', values }], fmt: fcomp };
  const end = points.at(-1);
  // With no known value, `points[0]` below would fail.
  if (!end) return { shapes: EMPTY, numbers };
  const path = linePath(points);
  return {
    shapes: html`<path class="area" fill="${color}" d="${path}V${bottom}H${points[0][0]}"/><path class="trace" stroke="${color}" stroke-width="1.5" d="${path}"/><circle class="end" fill="${color}" cx="${end[0]}" cy="${end[1]}" r="3"/>`,
    numbers,
  };
}
