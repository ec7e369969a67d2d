import { EMPTY } from '../markup/html.ts';
import type { Drawing } from './drawing.ts';

export interface DonutData {
  items: readonly { name: string; value: number; color?: string }[];
}

export interface DonutOptions {
  /** The value as the tooltip shows it. */
  fmt?: (value: number) => string;
  /** The size of the hole, as a part of the whole. */
  inner?: number;
  /** Two lines in the hole: a figure and what it is. */
  center?: readonly [big: string, small?: string];
}

export function donut(_data: DonutData, _options: DonutOptions, _width: number, _height: number): Drawing {
  return { shapes: EMPTY };
}
