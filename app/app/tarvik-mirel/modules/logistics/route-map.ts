import { GEO, type Trip } from '#data';
import { $$, data, html, type Markup, stepTo } from '#kit';
import type { Point } from '#kit/charts/drawing.ts';
import { xRows } from '#records';
import { placeNames, type Spot } from './map-names.ts';

const HUBS = ['Москва', 'Санкт-Петербург'];

const ACCENT = 'var(--accent)';
const COLOR: Partial<Record<Trip['st'], string>> = { ok: 'var(--good-mark)', warn: 'var(--warn-mark)' };

const SIZE: Point = [760, 380];

const xOf = (longitude: number): number => 30 + ((longitude - 27) / 65) * 700;
const yOf = (latitude: number): number => 20 + (1 - (latitude - 52.3) / 8.7) * 340;
const pointOf = (city: string): Point => [xOf(GEO[city][0]), yOf(GEO[city][1])];

const MERIDIANS = Array.from({ length: 13 }, (_, i) => `M${xOf(30 + 5 * i)} 10V370`);
const PARALLELS = Array.from({ length: 5 }, (_, i) => `M10 ${yOf(53 + 2 * i)}H750`);

/** The two ends of a way, and between them the point towards which it bends. */
type Way = readonly [from: Point, bend: Point, to: Point];

/** Points along a way, close enough for a name to notice it. */
const alongWay = ([[x1, y1], [x2, y2], [x3, y3]]: Way): Point[] =>
  Array.from({ length: 101 }, (_, i) => {
    const t = i / 100;
    const [a, b, c] = [(1 - t) ** 2, 2 * t * (1 - t), t ** 2];
    return [a * x1 + b * x2 + c * x3, a * y1 + b * y2 + c * y3];
  });

/** How near a way may come to a city that it only passes. */
const CLEARANCE = 14;

const isNear = ([x, y]: Point, [otherX, otherY]: Point): boolean => Math.hypot(x - otherX, y - otherY) < CLEARANCE;

/** Where the ways between two cities bend: upwards, one beside the other in turns on both sides, past all other cities. */
function* bendsBetween(cities: readonly [string, string]): Generator<Point, never> {
  const [from, to] = cities.map(pointOf);
  const [[x1, y1], [x2, y2]] = [from, to];
  // The second one is the flatter one.
  const step = (x2 < x1 ? -48 : 48) / Math.hypot(x2 - x1, y2 - y1);
  const others = Object.keys(GEO)
    .filter((city) => !cities.includes(city))
    .map(pointOf);
  for (let n = 0; ; n++) {
    const aside = Math.ceil(n / 2) * (n % 2 ? step : -step);
    const bend: Point = [(x1 + x2) / 2 + (y1 - y2) * aside, (y1 + y2) / 2 - 40 + (x2 - x1) * aside];
    const way = alongWay([from, bend, to]);
    // A city beside one of the two can't be avoided, however far the way goes round.
    if (n > 20 || !others.some((city) => way.some((point) => isNear(point, city)))) yield bend;
  }
}

/** The ways of the trips. Of several between the same cities, each has a way of its own. */
function waysOf(trips: readonly Trip[]): Way[] {
  const between = new Map<string, Generator<Point, never>>();
  return trips.map(({ from, to }) => {
    const cities = [from, to].sort() as [string, string];
    const bends = between.get(cities.join()) ?? bendsBetween(cities);
    between.set(cities.join(), bends);
    return [pointOf(from), bends.next().value, pointOf(to)];
  });
}

/** The tooltip of a mark: what it is, what is said of it, and its colour. */
type Tip = { tt: string; ttv: string; ttn?: string; ttc: string };

/** Something that the pointer or the keys can read: Tab stops at one of them, from which the arrows lead to the others. */
function mark(cls: string, tip: Tip, isStop: boolean, shapes: Markup): Markup {
  const { tt, ttv, ttn, ttc } = tip;
  const heard = html`role="img" aria-label="${tt}: ${ttv}${ttn && `, ${ttn}`}" tabindex="${isStop ? 0 : -1}"`;
  return html`<g class="${cls}" style="color:${ttc}" ${heard}${data(tip)}>${shapes}</g>`;
}

/**
 * Dashes that drive along a way: stripes that glide from one end towards the other, seen only where the way is. The browser
 * moves them without the page; dashes that moved by themselves would have it draw the map again for every frame.
 */
function dashes([[x1, y1], , [x2, y2]]: Way, line: Markup, id: string): Markup {
  const angle = (Math.atan2(y2 - y1, x2 - x1) * 180) / Math.PI;
  return html`<mask id="${id}" maskUnits="userSpaceOnUse" x="0" y="0" width="${SIZE[0]}" height="${SIZE[1]}">${line}</mask>
    <g mask="url(#${id})"><g transform="translate(${x1} ${y1}) rotate(${angle})"><path class="stripes" d="M-12 0H${Math.hypot(x2 - x1, y2 - y1) + 12}"/></g></g>`;
}

function tripHTML({ id, r, d, st, eta }: Trip, way: Way, i: number): Markup {
  const [from, bend, to] = way;
  const path = html`d="M${from.join(' ')}Q${bend.join(' ')} ${to.join(' ')}"`;
  const line = html`<path class="line" ${path}/>`;
  return mark(
    'trip',
    { tt: `${id}, ${r}`, ttv: d, ttn: eta, ttc: COLOR[st] ?? ACCENT },
    !i,
    // What is easier to point at than the line can't be seen.
    html`<path class="reach" ${path}/>${st === 'acc' ? dashes(way, line, `way${i}`) : line}`,
  );
}

const spotCSS = (when: string, { x, y, end }: Spot): string => `--${when}spot:${x}px ${y}px;--${when}end:${end};`;

/** The map of all trips between the cities. */
export function mapSVG(): Markup {
  const trips = xRows('ship');
  const ways = waysOf(trips);
  const cities = Object.keys(GEO).map((city) => [city, pointOf(city)] as const);
  const lines = ways.flatMap(alongWay);
  // On a narrow map the names are larger compared with it, and some stand elsewhere.
  const [names, closeNames] = [1, 1.9].map((scale) => placeNames(cities, lines, SIZE, scale));
  return html`<div class="route-map"><svg viewBox="0 0 ${SIZE.join(' ')}" role="group" aria-label="Схема маршрутов доставки по России">
    <path class="grid" d="${[...MERIDIANS, ...PARALLELS].join('')}"/>
    ${trips.map((trip, i) => tripHTML(trip, ways[i], i))}
    ${cities.map(([city, [cx, cy]], i) => {
      const isHub = HUBS.includes(city);
      return mark(
        isHub ? 'city hub' : 'city',
        { tt: city, ttv: isHub ? 'Хаб, склад' : 'Точка доставки', ttc: ACCENT },
        !trips.length && !i,
        html`<g style="translate:${cx}px ${cy}px"><circle r="${isHub ? 7 : 4.5}"/><text style="${spotCSS('', names[i])}${spotCSS('close-', closeNames[i])}">${city}</text></g>`,
      );
    })}
  </svg></div>`;
}

document.addEventListener('keydown', (event) => {
  const now = (event.target as Element).closest<HTMLElement>('.route-map [tabindex]');
  if (!now || event.ctrlKey || event.altKey || event.metaKey) return;
  const next = stepTo($$('[tabindex]', now.parentElement!), event.key, ['ArrowLeft', 'ArrowRight']);
  if (!next) return;
  event.preventDefault();
  now.tabIndex = -1;
  next.tabIndex = 0;
  next.focus();
});
