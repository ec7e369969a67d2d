import { clamp } from '../basics/lists.ts';
import { fcomp, fnum } from '../format/numbers.ts';
import { EMPTY, html } from '../markup/html.ts';
import { bandLabels } from './axes.ts';
import { crisp, type Drawing, extent, known, linePath, type Point, type Value } from './drawing.ts';
import { ticks } from './ticks.ts';

/** The prices and the volume of one span of time. */
export interface Candle {
  /** When it was, and on which day, where that is a time of day. */
  t: string;
  day?: string;
  /** The first, the highest, the lowest and the last price. */
  o: number;
  h: number;
  l: number;
  c: number;
  v: number;
}

export interface CandlesData {
  bars: readonly Candle[];
  /** Moving averages, a value a bar. */
  ma?: readonly { values: readonly Value[]; color: string }[];
}

export interface CandlesOptions {
  /** The decimals of a price. */
  dec?: number;
  /** False hides the volumes. */
  vol?: boolean;
  /** Told of the bar under the pointer, and of none when the pointer leaves. */
  onHover?: (bar?: Candle) => void;
}

/** Prices on a market. */
export function candles(
  { bars, ma = [] }: CandlesData,
  options: CandlesOptions,
  width: number,
  height: number,
): Drawing {
  const { dec = 0, vol = true, onHover } = options;
  const fmt = (price: number) => fnum(price, dec);
  const numbers = { labels: bars.map(({ t }) => t), series: [{ name: 'Цена', values: bars.map(({ c }) => c) }], fmt };
  const last = bars.at(-1);
  if (!last) return { shapes: EMPTY, numbers };
  const [left, right, top, foot] = [6, width - 70, 10, height - 22];
  const volumes = vol ? height * 0.15 : 0;
  const bottom = foot - (vol ? volumes + 8 : 0);

  const [least, most] = extent(bars.flatMap(({ l, h }) => [l, h]));
  const spare = (most - least) * 0.07 || 1;
  const [low, high] = [least - spare, most + spare];
  const y = (price: number) => bottom - ((price - low) / (high - low)) * (bottom - top);
  const slot = (right - left) / bars.length;
  const x = (i: number) => left + (i + 0.5) * slot;
  const size = Math.max(1, slot * 0.64);
  const greatest = Math.max(...bars.map(({ v }) => v)) || 1;
  const color = (rising: boolean) => (rising ? 'var(--up)' : 'var(--down)');

  const shape = (rising: boolean, some: readonly (Candle & { at: number })[]) => {
    const prices = some.map(({ at, o, h, l, c }) => {
      const [head, end] = [y(Math.max(o, c)), y(Math.min(o, c))];
      return box(at, 1, y(h), y(l)) + box(at, size, head, Math.max(end, head + 1), size > 6 ? 1.5 : 0);
    });
    const amounts = some.map(({ at, v }) => box(at, size, foot - (volumes * v) / greatest, foot));
    return html`<g fill="${color(rising)}"><path d="${prices.join('')}"/>${vol && html`<path class="volume" d="${amounts.join('')}"/>`}</g>`;
  };
  // All rising bars are one shape, and so are all falling ones. The last has its own: it alone moves with the price.
  const placed = bars.map((bar, i) => ({ ...bar, at: x(i) }));
  const past = placed.slice(0, -1);
  const shapes = [
    shape(true, past.filter(rises)),
    shape(false, past.filter(falls)),
    shape(rises(last), placed.slice(-1)),
  ];

  const tag = (cls: string, price: number, fill = '') =>
    html`<g class="${cls}" transform="translate(0 ${crisp(y(price))})"><path d="M${left} 0H${right}" stroke="${fill}"/><rect x="${right + 2}" y="-10" width="66" height="20" rx="4" fill="${fill}"/><text x="${right + 8}" y="3.5">${fmt(price)}</text></g>`;
  const grid = ticks(low, high, 5)
    .at.filter((price) => price >= low && price <= high)
    .map((price) => {
      const level = crisp(y(price));
      const free = Math.abs(y(last.c) - level) > 16;
      return html`<g><path class="grid" d="M${left} ${level}H${right}"/>${free && html`<text x="${right + 8}" y="${level + 3.5}">${fmt(price)}</text>`}</g>`;
    });

  return {
    shapes: [
      // What moves with the price stands together, at the end.
      ...grid,
      html`<g>${bandLabels(moments(bars), { left, right }, height, 86)}</g>`,
      html`<path class="cross" d="M0 ${top}V${foot}"/>`,
      ...shapes,
      ...ma.map(({ values, color: stroke }) => {
        const points = values.map((value, i): Point | null => (known(value) ? [x(i), y(value)] : null));
        return html`<path class="trace" stroke="${stroke}" stroke-width="1.5" d="${linePath(points)}"/>`;
      }),
      tag('last', last.c, rises(last) ? 'var(--good)' : 'var(--bad)'),
      tag('cross level', low),
    ],
    numbers,
    points: {
      at: (pointer) => clamp(Math.floor((pointer - left) / slot), 0, bars.length - 1),
      mark(svg, i, pointer = y(bars[i].c)) {
        const level = clamp(pointer, top, bottom);
        svg.querySelector('.cross')?.setAttribute('transform', `translate(${crisp(x(i))})`);
        const cross = svg.querySelector('.level')!;
        cross.setAttribute('transform', `translate(0 ${crisp(level)})`);
        cross.lastElementChild!.textContent = fmt(low + ((bottom - level) / (bottom - top)) * (high - low));
        onHover?.(bars[i]);
        return x(i);
      },
      words(i) {
        const { o, h, l, c, v } = bars[i];
        const prices = `открытие ${fmt(o)}, максимум ${fmt(h)}, минимум ${fmt(l)}, закрытие ${fmt(c)}`;
        return vol ? `${prices}, объём ${fcomp(v)}` : prices;
      },
      leave: () => onHover?.(),
    },
  };
}

/** What the axis says of the bars: of several days each, where it begins, and else the times. */
function moments(bars: readonly Candle[]): string[] {
  const several = new Set(bars.map(({ day }) => day)).size > 2;
  const names = bars.map(({ t, day }) => (several && day) || t);
  return names.map((name, i) => (name === names[i - 1] || (several && !i) ? '' : name));
}

const rises = ({ o, c }: Candle): boolean => c >= o;
const falls = ({ o, c }: Candle): boolean => c < o;

/** The outline of an upright box around a middle. */
function box(middle: number, width: number, top: number, bottom: number, radius = 0): string {
  const r = Math.min(radius, (bottom - top) / 2);
  const across = (width - 2 * r).toFixed(1);
  const down = (bottom - top - 2 * r).toFixed(1);
  const corner = (x: number, y: number) => (r ? `a${r} ${r} 0 0 1 ${x * r} ${y * r}` : '');
  return `M${(middle - width / 2 + r).toFixed(1)} ${top.toFixed(1)}h${across}${corner(1, 1)}v${down}${corner(-1, 1)}h-${across}${corner(-1, -1)}v-${down}${corner(1, -1)}`;
}
