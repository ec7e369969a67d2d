import { MKT } from '#data';
import { dayMonth, hashStr, hhmm, lastNDays, leadTo, rnd, S, today0, walk } from '#kit';
import type { Candle } from '#kit/charts/candles.ts';

declare module '#kit/state/state.ts' {
  interface State {
    /** The market that the terminal shows, a key of `MKT`. */
    sym: string;
    /** How long a bar of its chart is, a key of `TF`. */
    tf: string;
  }
}
S.sym = 'BTC';
S.tf = '1ч';

const MINUTE = 60_000;
const DAY = 1440 * MINUTE;

/** The timeframes: how long a bar is, and how far the price may move in it, as a fraction. */
export const TF: Record<string, readonly [length: number, vol: number]> = {
  '1м': [MINUTE, 0.0012],
  '5м': [5 * MINUTE, 0.0022],
  '15м': [15 * MINUTE, 0.0035],
  '1ч': [60 * MINUTE, 0.006],
  '4ч': [240 * MINUTE, 0.011],
  '1Д': [DAY, 0.022],
};

const COUNT = 90;

/** When a bar of that length begins: the day alone, or the time with its day. */
function moment(date: Date, length: number): Pick<Candle, 't' | 'day'> {
  const day = dayMonth(date);
  return length >= DAY ? { t: day } : { t: hhmm(date), day };
}

/** When the bars until now began. */
const times = (length: number): Pick<Candle, 't' | 'day'>[] =>
  length >= DAY
    ? lastNDays(COUNT).map((t) => ({ t }))
    : Array.from({ length: COUNT }, (_, i) => moment(new Date(Date.now() - (COUNT - 1 - i) * length), length));

/** The prices between the first and the last one of a bar, and its volume, as they may have been. */
function bar(o: number, c: number, vol: number, next: () => number): Omit<Candle, 't' | 'day'> {
  const h = Math.max(o, c) * (1 + next() * vol * 0.6);
  const l = Math.min(o, c) * (1 - next() * vol * 0.6);
  return { o, h, l, c, v: 200 + next() * 1200 };
}

/** A history that leads to the current price, with the same shape at every start. */
export function genBars(k: string, tf: string): Candle[] {
  const { px } = MKT[k];
  const [length, vol] = TF[tf];
  const next = rnd(hashStr(k + tf));
  let price = px * (1 - vol * 3 * (next() - 0.3));
  const bars = times(length).map((time): Candle => {
    const o = price;
    const c = o * (1 + (next() - 0.48) * vol * 2);
    price = c;
    return { ...time, ...bar(o, c, vol, next) };
  });
  // Divided first, the last price is exactly the current one.
  const scaled = (value: number) => px * (value / price);
  return bars.map((bar) => ({ ...bar, o: scaled(bar.o), h: scaled(bar.h), l: scaled(bar.l), c: scaled(bar.c) }));
}

/** The bars of each market and timeframe that has been looked at, and when the last of them began. */
const BARS = new Map<string, { all: Candle[]; began: number }>();

/** Lets a bar go on to a price. */
const goOn = (candle: Candle, px: number): Candle =>
  Object.assign(candle, { c: px, h: Math.max(candle.h, px), l: Math.min(candle.l, px) });

/** The bars of a market in a timeframe, those on show unless others are named. The last one is at the current price. */
export function bars(k = S.sym, tf = S.tf): Candle[] {
  const series = BARS.get(k + tf) ?? {
    all: genBars(k, tf),
    began: tf === '1Д' ? today0().getTime() : Date.now(),
  };
  BARS.set(k + tf, series);
  goOn(series.all[COUNT - 1], MKT[k].px);
  return series.all;
}

/**
 * Lets these bars follow the price, and begins a new one when the time of the last is over. Those that have come
 * and gone while nobody looked lead from the last price to the current one.
 */
export function moveBars(k = S.sym, tf = S.tf): void {
  const series = BARS.get(k + tf);
  if (!series) return;
  const { all } = series;
  const { px } = MKT[k];
  const [length, vol] = TF[tf];
  const due = Math.floor((Date.now() - series.began) / length);
  const begin = (prices: ReturnType<typeof bar>) => {
    series.began += length;
    all.push({ ...moment(new Date(series.began), length), ...prices });
    all.shift();
  };
  if (due >= COUNT) BARS.delete(k + tf);
  else if (due > 0) {
    const last = all[COUNT - 1];
    const [end, ...passed] = leadTo(walk(due, last.c, vol, 0, due), px);
    goOn(last, end);
    for (const c of passed) begin(bar(all[COUNT - 1].c, c, vol, Math.random));
    begin({ o: px, h: px, l: px, c: px, v: 200 + Math.random() * 900 });
  }
  bars(k, tf);
}
