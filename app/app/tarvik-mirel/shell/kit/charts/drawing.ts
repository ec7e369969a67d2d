import type { Markup } from '../markup/html.ts';
import { seriesColor } from '../markup/tones.ts';
import type { TipRow } from './tooltip.ts';

/** A value of a series; nothing leaves a gap. */
export type Value = number | null | undefined;

export interface Series {
  name: string;
  values: readonly Value[];
  color?: string;
}

/** The values that a chart shows, each at the label of its place. */
export interface Numbers {
  labels: readonly (string | number)[];
  series: readonly Series[];
  fmt: (value: number) => string;
}

/** What a type of chart makes of its data for a place of a given size. */
export interface Drawing {
  /** The inside of the svg element. Given one by one, shapes that are as before cost nothing. */
  shapes: Markup | readonly Markup[];
  numbers: Numbers;
  points?: Points;
}

/** The places of a chart that can be read one by one, a label each. */
export interface Points {
  /** The number of the point at a place of the drawing; one without a label where there is none. */
  at(x: number, y: number): number;
  /**
   * Moves the marks to a point, at the pointer's height if there is a pointer, and tells how far right the point stands.
   * The marks show while the svg element has the class "on".
   */
  mark(svg: SVGSVGElement, i: number, y?: number): number;
  /** What the tooltip says of a point, and what a screen reader does; by default both tell its value in each series. */
  rows?(i: number): TipRow[];
  words?(i: number): string;
  /** How the tooltip keys its rows. Without keys the marks say enough, and there is no tooltip. */
  keys?: 'dashes' | 'squares';
  leave?(): void;
}

export type Point = readonly [x: number, y: number];

export const known = (value: Value): value is number => Number.isFinite(value);

/** Gives each series or segment without a colour of its own the one of its position. */
export const colored = <T extends { color?: string }>(list: readonly T[]): (T & { color: string })[] =>
  list.map((one, i) => ({ ...one, color: one.color ?? seriesColor(i) }));

/** The series that have a value at a point, as the rows of its tooltip. */
export const rowsAt = ({ series, fmt }: Numbers, i: number): TipRow[] =>
  series.flatMap(({ name, values: { [i]: value }, color }) => (known(value) ? [{ name, val: fmt(value), color }] : []));

/** The least and the greatest of the values. */
export function extent(values: readonly Value[]): [min: number, max: number] {
  const all = values.filter(known);
  return all.length ? [Math.min(...all), Math.max(...all)] : [0, 0];
}

/** Where each of `n` values stands from left to right; a single one stands in the middle. */
export const spread =
  (n: number, left: number, right: number) =>
  (i: number): number =>
    n > 1 ? left + (i * (right - left)) / (n - 1) : (left + right) / 2;

/** A line through the points. A missing one breaks it; a lonely one is still a dot, thanks to the step of no length. */
export function linePath(points: readonly (Point | null)[]): string {
  let path = '';
  let drawing = false;
  for (const point of points) {
    if (point) path += `${drawing ? 'L' : 'M'}${point[0].toFixed(1)} ${point[1].toFixed(1)}${drawing ? '' : 'h0'}`;
    drawing = !!point;
  }
  return path;
}

/** The room that a text takes in a chart, rather too much than too little. */
export const textWidth = (text: string): number => text.length * 6.4;

export const widest = (texts: readonly (string | number)[]): number =>
  Math.max(0, ...texts.map((text) => textWidth(String(text))));

/** The text, shortened where it has too little room. */
export const fit = (text: string, room: number): string =>
  textWidth(text) <= room ? text : `${text.slice(0, Math.max(1, Math.floor(room / 6.4) - 1)).trimEnd()}…`;

/** Lets one part of a drawing stand out while the pointer is on it. */
export function single(svg: SVGSVGElement, index: number): void {
  svg.querySelectorAll('.part').forEach((part, i) => {
    part.classList.toggle('at', i === index);
  });
}

/** The middle of a device pixel, where a hairline is sharp. */
export const crisp = (at: number): number => Math.round(at) + 0.5;
