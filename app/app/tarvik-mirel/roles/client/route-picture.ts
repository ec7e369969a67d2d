import { clamp, html, type Markup } from '#kit';

type Point = readonly [x: number, y: number];

const SIZE: Point = [640, 150];
const START: Point = [60, 93];
const END: Point = [580, 67.5];

/** The road from the warehouse to the client, as a curve between four points. */
const ROAD: readonly Point[] = [START, [192, 30], [396.8, 142.5], END];
const PATH = `M${START}C${ROAD.slice(1).join(' ')}`;

/** Where on the road somebody is who has done that part of it. */
const pointAt = (t: number): Point => {
  const weights = [(1 - t) ** 3, 3 * t * (1 - t) ** 2, 3 * t ** 2 * (1 - t), t ** 3];
  const at = (axis: 0 | 1) => Math.round(weights.reduce((sum, w, i) => sum + w * ROAD[i][axis], 0) * 10) / 10;
  return [at(0), at(1)];
};

const stop = ([x, y]: Point, name: string): Markup =>
  html`<circle cx="${x}" cy="${y}" r="8"/><text x="${x}" y="${y + 26}">${name}</text>`;

/** A delivery on its way to an address, of which it has done so many percent. */
export function trackSVG(p: number, addr: string): Markup {
  const [, place = ''] = addr.split(',');
  const [x, y] = pointAt(clamp(p / 100, 0, 1));
  return html`<svg class="route" viewBox="0 0 ${SIZE.join(' ')}" role="img" aria-label="Маршрут: склад Tarvik Group → ${addr}, пройдено ${Math.round(p)}%">
    <path d="${PATH}"/>
    ${p > 0 && html`<path class="done" d="${PATH}" pathLength="100" stroke-dasharray="${p} 100"/>`}
    ${stop(START, 'Склад Tarvik')}${stop(END, place.trim() || 'Адрес')}
    ${
      p > 0 &&
      p < 100 &&
      html`<g class="lorry" transform="translate(${x} ${y})"><circle r="13"/><path d="M-7 -4h8v7h-8zM1 -1.5h3.5l2.5 2.5v2h-6z"/><circle cx="-4" cy="4" r="1.6"/><circle cx="4" cy="4" r="1.6"/></g>`
    }
  </svg>`;
}
