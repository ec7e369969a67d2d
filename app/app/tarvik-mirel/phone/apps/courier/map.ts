import { type Courier, type Delivery, ZONES } from '#data';
import { count, data, html, type Markup } from '#kit';
import { toScreen } from '../../shell/screens.ts';

/** The picture's size, and the least part of the city that it shows, with room at its edges. */
const [WIDTH, HEIGHT] = [340, 190];
const [LEAST_WIDTH, LEAST_HEIGHT, EDGE] = [0.16, 0.1, 0.05];

interface Point {
  x: number;
  y: number;
}

/** The middle between the outermost values, and how far they are apart. */
function span(values: readonly number[]): [middle: number, length: number] {
  const [least, most] = [Math.min(...values), Math.max(...values)];
  return [(least + most) / 2, most - least];
}

/** Finds the part of the city in which all points lie. Returns where a place of the city stands in the picture. */
function view(points: readonly Point[]): (place: Point) => [x: number, y: number] {
  const [x, across] = span(points.map((point) => point.x));
  const [y, down] = span(points.map((point) => point.y));
  const width = Math.max(
    Math.max(across, LEAST_WIDTH) + 2 * EDGE,
    ((Math.max(down, LEAST_HEIGHT) + 2 * EDGE) * WIDTH) / HEIGHT,
  );
  const scale = WIDTH / width;
  return (place) => [WIDTH / 2 + (place.x - x) * scale, HEIGHT / 2 + (place.y - y) * scale];
}

const r1 = (value: number): string => value.toFixed(1);

function streets(): Markup[] {
  return [1, 2, 3, 4, 5, 6, 7].map((i) => {
    const [across, down] = [(HEIGHT / 8) * i, (WIDTH / 8) * i];
    return html`<path d="M0 ${r1(across + ((13 * i) % 9))}L${WIDTH} ${r1(across - ((7 * i) % 9))}M${r1(down + ((11 * i) % 13))} 0L${r1(down - ((5 * i) % 13))} ${HEIGHT}"/>`;
  });
}

/** The way of a courier from where he is to all that is still to be brought, by its order. */
export function courierMap(courier: Courier, route: readonly Delivery[]): Markup {
  const points = [courier, ...route];
  const at = view(points);
  const zones = ZONES.map((zone) => {
    const [[left, top], [right, bottom]] = [at(zone), at({ x: zone.x + zone.w, y: zone.y + zone.h })];
    return html`<rect x="${r1(left)}" y="${r1(top)}" width="${r1(right - left)}" height="${r1(bottom - top)}" rx="16" fill="${zone.c}" fill-opacity="${zone.id === courier.zone ? 0.1 : 0.05}"/>`;
  });
  const place = (point: Point): string => {
    const [x, y] = at(point);
    return `left:${r1((100 * x) / WIDTH)}%;top:${r1((100 * y) / HEIGHT)}%`;
  };
  const pin = (r: Delivery, i: number) =>
    html`<button type="button"${data(toScreen('c_dv', r.id))} aria-label="${i + 1}: ${r.addr}" style="${place(r)}">${i + 1}</button>`;
  return html`<div class="m-route" role="group" aria-label="Карта маршрута: ${count(route.length, 'точка', 'точки', 'точек')}">
    <svg viewBox="0 0 ${WIDTH} ${HEIGHT}" aria-hidden="true">
      ${zones}<g>${streets()}</g>
      ${route.length > 0 && html`<polyline points="${points.map((point) => at(point).map(r1).join()).join(' ')}"/>`}
    </svg>
    ${route.map(pin).toReversed()}
    <i style="${place(courier)}"></i>
  </div>`;
}
