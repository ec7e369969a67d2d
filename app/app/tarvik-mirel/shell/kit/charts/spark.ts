import { html } from '../markup/html.ts';
import { type Drawing, known, linePath, seriesColor, type Value } from './drawing.ts';

export interface SparkOptions {
  color?: string;
}

export function spark(values: readonly Value[], options: SparkOptions, width: number, height: number): Drawing {
  const all = values.filter(known);
  const min = Math.min(...all);
  const range = Math.max(...all) - min || 1;
  const color = options.color ?? seriesColor(0);
  const points = values.map((value, i) =>
    known(value)
      ? ([
          3 + (i / Math.max(1, values.length - 1)) * (width - 6),
          height - 3 - ((value - min) / range) * (height - 6),
        ] as const)
      : null,
  );
  return { shapes: html`<path d="${linePath(points)}" fill="none" stroke="${color}" stroke-width="1.5" />` };
}
