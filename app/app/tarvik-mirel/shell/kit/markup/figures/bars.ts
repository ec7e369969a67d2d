/*
 * Builds two charts out of plain elements: bars measured against one common maximum, and a funnel
 * whose bars are measured against its first step while its percentages compare neighbours. Both
 * put the label, the formatted value and the colour into data attributes.
 */
import { clamp } from '../../basics/lists.ts';
import { fcomp, fmx, fnum, percentOf } from '../../format/numbers.ts';
import { isDark } from '../../theme/theme.ts';
import { data, html, type Markup } from '../html.ts';
import { seriesColor } from '../tones.ts';
import { inkOn } from './scale.ts';

export interface Bar {
  l: string;
  v: number;
  c?: string;
}

export interface BarOptions {
  fmt?: (value: number) => string;
  /** The value of a full bar, where it isn't the largest one. */
  max?: number;
  color?: string;
}

/** Named values compared by horizontal bars. */
export function hbars(items: readonly Bar[], { fmt = fcomp, max, color = seriesColor(0) }: BarOptions = {}): Markup {
  // A `max` of 0 counts as none. A value above `max` fills its track, and a negative one leaves it
  // empty.
  const full = max || Math.max(0, ...items.map(({ v }) => v));
  return html`<div class="hbars">${items.map(({ l, v, c = color }) => {
    const width = clamp(percentOf(v, full), 0, 100).toFixed(1);
    return html`<div${data({ tt: l, ttv: fmt(v), ttc: c })}><span>${l}</span><div class="track"><i style="width:${width}%;background:${c}"></i></div><b>${fmt(v)}</b></div>`;
  })}</div>`;
}

/**
 * Six-digit hex only, because `inkOn` reads the channels out of the string.
 */
const LIGHT = ['#86b6ef', '#5598e7', '#3987e5', '#2a78d6', '#1c5cab', '#104281'];
const DARK = ['#184f95', '#256abf', '#3987e5', '#5598e7', '#86b6ef', '#9ec5f4'];

/** Steps that each keep a part of the one before. */
export function funnelHTML(
  steps: readonly { l: string; v: number }[],
  { fmt }: { fmt?: (value: number) => string } = {},
): Markup {
  const ramp = isDark() ? DARK : LIGHT;
  // The first step takes the first colour and the last step the sixth: three steps use indexes 0,
  // 3 and 5. A lone step divides by 1, not 0. Widths never fall below 8%, so small steps look
  // larger than they are.
  return html`<div class="funnel">${steps.map(({ l, v }, i) => {
    const text = fmt ? fmt(v) : fmx(v, 0);
    const color = ramp[Math.round((i * 5) / Math.max(1, steps.length - 1))];
    const width = clamp(percentOf(v, steps[0].v), 8, 100);
    const kept = i > 0 ? `${fnum(percentOf(v, steps[i - 1].v))}%` : '';
    const name = kept && `конверсия ${kept}`;
    const tip = data({ tt: l, ttv: (fmt ?? fmx)(v), ttn: name, ttc: color });
    return html`<div${tip}><span>${l}</span><i style="width:${width}%;background:${color};color:${inkOn(color)}"><b>${text}</b></i><span${name && html` role="img" aria-label="${name}"`}>${kept}</span></div>`;
  })}</div>`;
}
