import type { Markup } from '../markup/html.ts';

/** A value of a series; nothing leaves a gap. */
export type Value = number | null | undefined;

export interface Series {
  name: string;
  values: readonly Value[];
  color?: string;
}

/** What a chart type makes of its data for a place of a given size. */
export interface Drawing {
  /** The inside of the chart's svg element. */
  shapes: Markup;
  /** Marks what lies at the point and tells of it; false when there is nothing. */
  hover?(svg: SVGSVGElement, x: number, y: number, event: PointerEvent): boolean;
  leave?(): void;
}

/** The colour of a series or a segment by its position. */
export const seriesColor = (position: number): string => `var(--s${(position % 8) + 1})`;

export const known = (value: Value): value is number => Number.isFinite(value);

/** A line through the points; a missing one breaks it. */
export function linePath(points: readonly (readonly [x: number, y: number] | null)[]): string {
  let path = '';
  let pen = 'M';
  for (const point of points) {
    if (point) path += `${pen}${point[0].toFixed(1)} ${point[1].toFixed(1)}`;
    pen = point ? 'L' : 'M';
  }
  return path;
}
