import { clamp } from '../../basics/lists.ts';
import { html, type Markup, type Piece } from '../html.ts';
import type { Tone } from '../tones.ts';

/** A bar for a value out of 100. The label tells what it measures; beside its number, a bar needs none and says nothing. */
export const prog = (value: number, tone: Tone = 'acc', thin = false, label?: string): Markup =>
  html`<div class="prog ${tone} ${thin && 'thin'}"${
    label
      ? html` role="progressbar" aria-label="${label}" aria-valuenow="${Math.round(value)}" aria-valuemin="0" aria-valuemax="100"`
      : html` aria-hidden="true"`
  }>
    <i style="width:${clamp(value, 0, 100)}%"></i>
  </div>`;

/** A thin bar, and beside it what it shows: "3/12". */
export const gauge = (filled: number, value: Piece, tone?: Tone): Markup =>
  html`<span class="share">${prog(filled, tone, true)}<span class="num">${value}</span></span>`;

/** What a bar measures and its value, above the bar. */
export const measure = (name: Piece, value: Piece, filled: number, tone?: Tone): Markup =>
  html`<div class="stack" style="gap:4px"><div class="row"><span class="grow">${name}</span><b class="num">${value}</b></div>${prog(filled, tone, true)}</div>`;

/** The colour of a score: from where on it is good, and from where on it only wants attention. */
export const scoreColor = (value: number, good = 85, fair = 70): string =>
  value >= good ? 'var(--good-mark)' : value >= fair ? 'var(--warn-mark)' : 'var(--bad-mark)';

/** A score out of 100 as a ring around its number, or around what it stands for. */
export function ring(
  value: number,
  size = 44,
  stroke = 5,
  color = scoreColor(value),
  inside = Math.round(value),
): Markup {
  const r = (size - stroke) / 2;
  const length = 2 * Math.PI * r;
  const left = length * (1 - clamp(value, 0, 100) / 100);
  const font = Math.round(size * 0.3);
  const shape = html`cx="${size / 2}" cy="${size / 2}" r="${r}" stroke-width="${stroke}"`;
  return html`<span class="ring" role="img" aria-label="${Math.round(value)} из 100" style="--size:${size}px;font-size:${font}px">
    <svg width="${size}" height="${size}" aria-hidden="true">
      <circle class="track" ${shape}/>
      <circle ${shape} style="stroke:${color}" stroke-dasharray="${length.toFixed(1)}" stroke-dashoffset="${left.toFixed(1)}"/>
    </svg>${inside}</span>`;
}
