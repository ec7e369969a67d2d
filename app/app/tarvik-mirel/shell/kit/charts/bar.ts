import { EMPTY } from '../markup/html.ts';
import type { Drawing, Series } from './drawing.ts';

export interface BarData {
  labels: readonly (string | number)[];
  series: readonly Series[];
  /** A line over the bars. */
  line?: Series;
}

export interface BarOptions {
  /** The value as the axis shows it. */
  yfmt?: (value: number) => string;
  /** The value as the tooltip shows it; as the axis does by default. */
  fmt?: (value: number) => string;
  stacked?: boolean;
  /** The bars of a group stand on one another's place, for series of opposite signs. */
  overlay?: boolean;
  /** The greatest width of a bar. */
  bw?: number;
  /** About how many steps the value axis has. */
  ticks?: number;
  noX?: boolean;
  noY?: boolean;
  noGrid?: boolean;
  /** The least distance between two labels of the x axis. */
  xw?: number;
}

export function bar(_data: BarData, _options: BarOptions, _width: number, _height: number): Drawing {
  return { shapes: EMPTY };
}
