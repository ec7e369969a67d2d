/*
 * Draws the candle chart of the market in `S.sym` with its averages, and a line of prices and time
 * above it. `candleData` moves the bars on and hands them to the chart; hovering puts a bar into
 * `read`, which the line then shows instead of the last one. Controls change `S.tf` or `S.ind` and
 * redraw all.
 */
import { MKT } from '#data';
import { $, $$, A, anyOf, dayMonth, fnum, html, type Markup, panel, S, seg, seriesColor, write } from '#kit';
import type { Candle, CandlesData } from '#kit/charts/candles.ts';
import { chgHTML, LIVE_HOOKS, liveChart, pxHTML, refresh } from '#shell';
import { ema, sma } from './averages.ts';
import { bars, moveBars, TF } from './bars.ts';

const INDICATORS = [
  ['ma', 'SMA 20'],
  ['ema', 'EMA 50'],
  ['vol', 'Объём'],
] as const;

/**
 * Taken from the list above, so a new indicator there also demands its entry in `S.ind`.
 */
type Indicator = (typeof INDICATORS)[number][0];

declare module '#kit/state/state.ts' {
  interface State {
    /** What the chart shows beside the prices. */
    ind: Record<Indicator, boolean>;
  }
}
S.ind = { ma: true, ema: true, vol: true };

/** The bar that is being read. */
let read: Candle | undefined;

function candleData(): CandlesData {
  // While a bar is being read, none moves.
  if (!read) moveBars();
  // Even while a bar is being read, this sets the last one to the current price; only the start of
  // new bars is held back.
  const all = bars();
  // The averages have null where too few bars have gone in: the first 19 places for SMA 20, the
  // first 25 for EMA 50.
  const closes = all.map(({ c }) => c);
  return {
    bars: all,
    ma: [
      ...(S.ind.ma ? [{ values: sma(closes, 20), color: seriesColor(6) }] : []),
      ...(S.ind.ema ? [{ values: ema(closes, 50), color: seriesColor(3) }] : []),
    ],
  };
}

/** Its prices and its time, or those of the last bar. */
function ohlc(): string[] {
  const { o, h, l, c, t, day } = read ?? bars().at(-1)!;
  // Bars of a whole day have no `day`, as their `t` is the date already; shorter ones name the day
  // unless it is today.
  const time = day && day !== dayMonth(new Date()) ? `${day}, ${t}` : t;
  return [...[o, h, l, c].map((price) => fnum(price, MKT[S.sym].dec)), time];
}

/**
 * Matched by place, so `ohlc` must keep the order of the labels in `marketChart`.
 */
function showOhlc(): void {
  const now = ohlc();
  for (const [i, el] of $$('.ohlc b').entries()) write(el, now[i]);
}

/**
 * Called without a bar, it goes back to the last one and lets new bars begin again.
 */
function onHover(bar?: Candle): void {
  read = bar;
  showOhlc();
}

// The hook also runs while no chart is on the page.
LIVE_HOOKS.push(() => {
  if ($('.ohlc')) showOhlc();
});

export function marketChart(): Markup {
  const { k, sym, name, venue, dec } = MKT[S.sym];
  const timeframes = Object.keys(TF).map((tf) => [tf, tf] as const);
  const shown = INDICATORS.map(([id]) => id).filter((id) => S.ind[id]);
  // First, as it brings the bars up to date.
  const candles = liveChart('candles', candleData, { h: 400, dec, vol: S.ind.vol, onHover });
  return panel(
    sym,
    html`<div class="row">${seg(timeframes, S.tf, 'tfSel', undefined, 'Таймфрейм')}
        <div data-ch="indTog">${anyOf('Индикаторы', INDICATORS, shown)}</div></div>
      <p class="ohlc">${ohlc().map((text, i) => html`<span><span>${['О', 'М', 'Н', 'З', 'Время'][i]}</span> <b>${text}</b></span> `)}</p>
      ${candles}`,
    {
      cls: 'market',
      sub: `${name}, ${venue}`,
      acts: html`<small class="muted">Наведите на график, чтобы увидеть цены</small><span class="price">${pxHTML(k)}${chgHTML(k)}</span>`,
    },
  );
}

A.tfSel = ({ dataset: { v = '' } }) => {
  S.tf = v;
  refresh();
};

// The action is named on the element around the checkboxes, so the one that changed comes from the
// event.
A.indTog = (_, event) => {
  const { value, checked } = event!.target as HTMLInputElement;
  S.ind[value as Indicator] = checked;
  refresh();
};
