import { MKT } from '#data';
import { type ChartData, lastNDays, leadTo, walk } from '#kit';
import { portfolioValue } from '#shell';

/** What the portfolio was worth on each day of a year, up to about what it is worth today. */
const YEAR = [...leadTo(walk(275, 2_430_000, 0.012, 0, 78), 2_563_000), ...walk(90, 2_563_000, 0.012, 0.0018, 77)];

/** Within a day it goes with Bitcoin, its largest position, and ends at what it is worth now. */
function today(): number[] {
  const { hist, px } = MKT.BTC;
  return hist.map((price, i) => portfolioValue() + (price - px) * 24 - 600 * (hist.length - 1 - i));
}

/** What the portfolio was worth over so many days; over one, from its morning until now. */
export function worthOver(days: number): ChartData<'line'> {
  const values = days > 1 ? YEAR.slice(-days).with(-1, portfolioValue()) : today();
  const labels = days > 1 ? lastNDays(days) : values.map(() => '');
  return { labels, series: [{ name: 'Портфель', values }] };
}
