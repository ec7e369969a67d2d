import { MKT } from '#data';
import { type ChartData, hashStr, lastNDays, leadTo, walk } from '#kit';
import { bars, moveBars, TF } from '#modules/trading/terminal/bars.ts';

/** A line that needs no axes, and so takes all of its place. */
export const BARE = { area: true, zero: false, noX: true, noY: true, noGrid: true, ticks: 20, yfmt: String } as const;

interface Prices {
  labels: string[];
  values: number[];
}

function fromBars(k: string, timeframe: string, count: number): Prices {
  moveBars(k, timeframe);
  const all = bars(k, timeframe).slice(-count);
  return { labels: all.map(({ t, day }) => (day ? `${day}, ${t}` : t)), values: all.map(({ c }) => c) };
}

/** The terminal's bars reach back three months; what was before leads up to them. */
function year(k: string): Prices {
  const { values } = fromBars(k, '1Д', 90);
  const [, vol] = TF['1Д'];
  const before = leadTo(walk(275, values[0], 2 * vol, 0, hashStr(k)), values[0]);
  return { labels: lastNDays(365), values: [...before, ...values] };
}

/** The prices of a market over each period. */
const OVER: Record<string, (k: string) => Prices> = {
  '1Ч': (k) => fromBars(k, '1м', 60),
  // Since it has opened.
  '1Д': (k) => ({ labels: MKT[k].hist.map(() => ''), values: [...MKT[k].hist] }),
  '1Н': (k) => fromBars(k, '4ч', 42),
  '1М': (k) => fromBars(k, '1Д', 30),
  '1Г': year,
};

export const PERIODS: Readonly<Record<string, string>> = Object.fromEntries(
  Object.keys(OVER).map((name) => [name, name]),
);

/** How a market's price has moved over a period. */
export function pricesOver(k: string, period: string): ChartData<'line'> {
  const { labels, values } = OVER[period](k);
  const color = values.at(-1)! >= values[0] ? 'var(--up)' : 'var(--down)';
  return { labels, series: [{ name: MKT[k].sym, values, color }] };
}
