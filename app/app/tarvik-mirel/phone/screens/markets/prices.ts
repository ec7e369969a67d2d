import { MKT } from '#data';
import { type ChartData, hashStr, lastNDays, leadTo, walk } from '#kit';
import { bars, moveBars, TF } from '#modules/trading/terminal/bars.ts';

/** A line that needs no axes, and so takes all of its place. */
export const BARE = { area: true, zero: false, noX: true, noY: true, noGrid: true, ticks: 20, yfmt: String } as const;

/** The periods over which a price is shown: so many of the terminal's bars. */
const BARS: Record<string, readonly [timeframe: string, count: number] | undefined> = {
  '1Ч': ['1м', 60],
  '1Н': ['4ч', 42],
  '1М': ['1Д', 30],
};

export const PERIODS = ['1Ч', '1Д', '1Н', '1М', '1Г'].map((period) => [period, period] as const);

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

/** How a market's price has moved over a period; over a day, since it has opened. */
export function pricesOver(k: string, period: string): ChartData<'line'> {
  const { sym, hist } = MKT[k];
  const known = BARS[period];
  const { labels, values } = known
    ? fromBars(k, ...known)
    : period === '1Г'
      ? year(k)
      : { labels: hist.map(() => ''), values: [...hist] };
  const color = values.at(-1)! >= values[0] ? 'var(--up)' : 'var(--down)';
  return { labels, series: [{ name: sym, values, color }] };
}
