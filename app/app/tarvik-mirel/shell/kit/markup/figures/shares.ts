import { sum } from '../../basics/lists.ts';
import { chart } from '../../charts/chart.ts';
import type { DonutData } from '../../charts/donut.ts';
import { fnum } from '../../format/numbers.ts';
import { html, type Markup } from '../html.ts';
import { legend } from '../panels.ts';

export interface SharesOptions {
  /** The figure in the middle of the ring, and what it is. */
  center: readonly [big: string, small?: string];
  /** A value as the tooltip shows it. */
  fmt?: (value: number) => string;
  /** What the legend says behind a name: its share in percent unless this says something else. */
  say?: (value: number) => string;
  /** The size of the ring in pixels. */
  size?: number;
}

/** The parts of a whole by name, each with its share or what `say` makes of its value. */
export function sharesLegend(items: DonutData['items'], say?: SharesOptions['say']): Markup {
  const total = sum(items.map(({ value }) => value)) || 1;
  const share = (value: number) => `${fnum((value / total) * 100)}%`;
  return legend(items.map(({ name, value, color }) => ({ n: `${name}, ${(say ?? share)(value)}`, c: color })));
}

/** The parts of a whole: a ring, and their names beside it. */
export const shares = (items: DonutData['items'], { center, fmt, say, size = 170 }: SharesOptions): Markup =>
  html`<div class="shares">${chart('donut', { items }, { w: size, h: size, center, fmt })}${sharesLegend(items, say)}</div>`;
