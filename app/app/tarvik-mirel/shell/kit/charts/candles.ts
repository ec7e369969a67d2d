import { EMPTY } from '../markup/html.ts';
import type { Drawing, Value } from './drawing.ts';

/** Prices and volume of one span of time. */
export interface Candle {
  t: string;
  o: number;
  h: number;
  l: number;
  c: number;
  v: number;
}

export interface CandlesData {
  bars: readonly Candle[];
  /** Moving averages, a value a bar. */
  ma?: readonly { values: readonly Value[]; color: string }[];
}

export interface CandlesOptions {
  /** The decimals of a price. */
  dec?: number;
  /** False hides the volumes. */
  vol?: boolean;
  /** Told of the bar under the pointer, and of none when the pointer leaves. */
  onHover?: (bar?: Candle) => void;
}

export function candles(_data: CandlesData, _options: CandlesOptions, _width: number, _height: number): Drawing {
  return { shapes: EMPTY };
}
