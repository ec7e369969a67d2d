import { fcomp } from '../format/numbers.ts';
import { html } from '../markup/html.ts';
import { type Drawing, known, linePath, type Series, seriesColor } from './drawing.ts';
import { ticks } from './ticks.ts';

export interface LineData {
  labels: readonly (string | number)[];
  series: readonly (Series & { dash?: boolean })[];
}

export interface LineOptions {
  /** The value as the axis shows it. */
  yfmt?: (value: number) => string;
  /** The value as the tooltip shows it; as the axis does by default. */
  fmt?: (value: number) => string;
  /** The axis starts at zero unless this is false. */
  zero?: boolean;
  min?: number;
  max?: number;
  /** About how many steps the value axis has. */
  ticks?: number;
  stacked?: boolean;
  area?: boolean;
  /** A range of values that is tinted. */
  band?: readonly [low: number, high: number];
  noX?: boolean;
  noY?: boolean;
  noGrid?: boolean;
  /** The least distance between two labels of the x axis. */
  xw?: number;
  /** Room at the right. */
  padR?: number;
  /** Names the series at their ends. */
  endLabels?: boolean;
  endDot?: boolean;
  /** The width of the lines. */
  sw?: number;
}

export function line({ series }: LineData, options: LineOptions, width: number, height: number): Drawing {
  const { yfmt = fcomp } = options;
  const all = series.flatMap(({ values }) => values.filter(known));
  const scale = ticks(Math.min(0, ...all), Math.max(...all));
  const y = (value: number) => 8 + (1 - (value - scale.low) / (scale.high - scale.low)) * (height - 32);
  return {
    shapes: html`${scale.at.map((at) => html`<text x="0" y="${y(at)}">${yfmt(at)}</text>`)}${series.map(
      ({ values, color }, s) => {
        const points = values.map((value, i) =>
          known(value) ? ([50 + (i / Math.max(1, values.length - 1)) * (width - 62), y(value)] as const) : null,
        );
        return html`<path d="${linePath(points)}" fill="none" stroke="${color ?? seriesColor(s)}" stroke-width="2" />`;
      },
    )}`,
  };
}
