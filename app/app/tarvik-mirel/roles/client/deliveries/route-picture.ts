import { clamp, html, type Markup } from '#kit';
import type { Point } from '#kit/charts/drawing.ts';

const SIZE: Point = [640, 150];
const START: Point = [60, 93];
const END: Point = [580, 67.5];

/** The road from the warehouse to the client, as a curve between four points. */
const ROAD: readonly Point[] = [START, [192, 30], [396.8, 142.5], END];

/** The first part of the road, up to where somebody is who has done so much of it: a curve between four points, too. */
function roadTo(t: number): Point[] {
  const between = ([x, y]: Point, [x2, y2]: Point): Point => [x + (x2 - x) * t, y + (y2 - y) * t];
  const [a, b, c, d] = ROAD;
  const ab = between(a, b);
  const bc = between(b, c);
  const abc = between(ab, bc);
  return [a, ab, abc, between(abc, between(bc, between(c, d)))];
}

const path = ([from, ...to]: readonly Point[]): string => `M${from}C${to.join(' ')}`;

const stop = ([x, y]: Point, name: string): Markup =>
  html`<circle cx="${x}" cy="${y}" r="8"/><text x="${x}" y="${y + 26}">${name}</text>`;

/** A delivery on its way to an address, of which it has done so many percent. */
export function trackSVG(p: number, addr: string): Markup {
  const [, place = ''] = addr.split(',');
  const way = roadTo(clamp(p / 100, 0, 1));
  const here = way[3].map((at) => Math.round(at * 10) / 10).join(' ');
  return html`<svg class="route" viewBox="0 0 ${SIZE.join(' ')}" role="img" aria-label="Маршрут: склад Tarvik Group → ${addr}, пройдено ${Math.round(p)}%">
    <path d="${path(ROAD)}"/>
    ${p > 0 && html`<path class="done" d="${path(way)}"/>`}
    ${stop(START, 'Склад Tarvik')}${stop(END, place.trim() || 'Адрес')}
    ${
      p > 0 &&
      p < 100 &&
      html`<g class="lorry" transform="translate(${here})"><circle r="13"/><path d="M-7 -4h8v7h-8zM1 -1.5h3.5l2.5 2.5v2h-6z"/><circle cx="-4" cy="4" r="1.6"/><circle cx="4" cy="4" r="1.6"/></g>`
    }
  </svg>`;
}
