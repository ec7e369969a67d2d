/*
 * Builds the whole gallery once, when the module is imported: the charts are constants, and
 * chartsGallery only arranges them in panels. The timer of the live chart starts at that moment
 * too and keeps changing the array load, from which loadData makes what updateChart gets. The
 * candles come from a row of prices that the averages read as well.
 */
import { clamp, sum } from '../basics/lists.ts';
import { rnd, walk } from '../basics/random.ts';
import { chart, updateChart } from '../charts/chart.ts';
import { lastNDays, lastNMonths } from '../format/dates.ts';
import { money } from '../format/money.ts';
import { fnum } from '../format/numbers.ts';
import { shares } from '../markup/figures/shares.ts';
import { html, type Markup } from '../markup/html.ts';
import { panel } from '../markup/panels.ts';
import { seriesColor } from '../markup/tones.ts';

/**
 * Takes percents, not fractions, and rounds them to whole ones: 47.6 is "48%", but 0.41 would be
 * "0%".
 */
const percent = (value: number) => `${fnum(value)}%`;
const MONTHS = lastNMonths(12);
const CHANNELS = ['WhatsApp', 'Telegram', 'Почта', 'Сайт', 'Приложение'];

const revenue = chart(
  'line',
  {
    labels: MONTHS,
    series: [
      { name: 'Выручка', values: walk(12, 2.3e9, 0.12, 0.012, 5) },
      { name: 'Расходы', values: walk(12, 1.9e9, 0.1, 0.01, 6) },
    ],
  },
  { h: 250, area: true, zero: false, yfmt: money, label: 'Выручка и расходы по месяцам' },
);

/**
 * Six facts and two months ahead. The forecast repeats the last fact, 214e6, in sixth place, or
 * there would be a gap between the two lines.
 */
const forecast = chart(
  'line',
  {
    labels: MONTHS.slice(0, 8),
    series: [
      { name: 'Факт', values: [180e6, 214e6, 198e6, 236e6, 251e6, 214e6] },
      {
        name: 'Прогноз',
        values: [null, null, null, null, null, 214e6, 262e6, 288e6],
        dash: true,
        color: seriesColor(6),
      },
    ],
  },
  { zero: false, yfmt: money, endLabels: true, band: [200e6, 250e6] },
);

/**
 * The labels below count up from week 41 with the index, so eight values end at "48 нед".
 */
const inflow = walk(8, 640e6, 0.3, 0, 7);
const outflow = walk(8, -560e6, 0.3, 0, 8);
const cash = chart(
  'bar',
  {
    labels: inflow.map((_, i) => `${41 + i} нед`),
    series: [
      { name: 'Поступления', values: inflow },
      { name: 'Платежи', values: outflow },
    ],
    line: { name: 'Чистый поток', values: inflow.map((value, i) => value + outflow[i]) },
  },
  { overlay: true, yfmt: money },
);

/**
 * The starting values stand in the order of CHANNELS; a sixth channel needs a sixth number here,
 * and one among the shares below.
 */
const requests = chart(
  'bar',
  {
    labels: lastNDays(14),
    series: CHANNELS.map((name, i) => ({ name, values: walk(14, [120, 90, 40, 30, 55][i], 0.3, 0, 40 + i) })),
  },
  { stacked: true, yfmt: (value) => fnum(value) },
);

const spent = chart(
  'bar',
  {
    labels: ['VK', 'Яндекс', 'Маркетплейсы', 'ВКонтакте', 'Telegram', 'Email'],
    series: [
      { name: 'Расход', values: [4.2e6, 8.1e6, 2e6, 5.5e6, 1.1e6, 0.2e6] },
      { name: 'Выручка', values: [12e6, 31e6, 9e6, 17e6, 6e6, 4e6] },
    ],
  },
  { yfmt: money },
);

/** A live chart, as on the page of a server. */
const load = walk(40, 48, 0.2, 0, 3);
const loadData = () => ({
  labels: load.map((_, i) => (i === 39 ? 'сейчас' : `−${Math.round((39 - i) * 1.6)} с`)),
  series: [{ name: 'CPU', values: load }],
});
const live = chart('line', loadData(), { max: 100, area: true, yfmt: percent });
setInterval(() => {
  // The newest value is at index 39 only while there are 40 of them, so the push reads it first
  // and the shift then restores the length.
  load.push(clamp(load[39] + (Math.random() - 0.5) * 14, 4, 92));
  load.shift();
  updateChart(live.id, loadData());
}, 1600);

const next = rnd(12);
/**
 * One price more than there are bars: 97 prices make 96 bars, since each needs an open and a
 * close.
 */
const prices = walk(97, 67_400, 0.012, 0, 12);
/**
 * The slice moves the indexes by one, so prices[i] is the price before c: bar 0 runs from
 * prices[0] to prices[1].
 */
const bars = prices.slice(1).map((c, i) => {
  const o = prices[i];
  const [h, l] = [Math.max(o, c) * (1 + next() * 0.004), Math.min(o, c) * (1 - next() * 0.004)];
  return { t: `${10 + Math.floor(i / 12)}:${String((i % 12) * 5).padStart(2, '0')}`, o, h, l, c, v: 40 + next() * 200 };
});
const average = (n: number) => bars.map((_, i) => (i < n ? null : sum(prices.slice(i - n + 1, i + 1)) / n));
const market = chart(
  'candles',
  {
    bars,
    ma: [
      { values: average(20), color: seriesColor(6) },
      { values: average(50), color: seriesColor(3) },
    ],
  },
  { h: 400 },
);

const channels = CHANNELS.map((name, i) => ({ name, value: [41, 19, 14, 15, 11][i] }));
const small = [
  shares(channels, { center: ['1 204', 'обращения'], fmt: percent, size: 160 }),
  chart('donut', { items: [] }, { h: 160, center: ['0', 'заказов'] }),
  chart('spark', walk(40, 120, 0.25, 0, 9), { h: 60 }),
];

/** What charts must bear: zeros, one value, none, gaps and losses. */
const edges = [[0, 0, 0, 0], [42], [], [3, 5, null, 6, null, 7, 8], [-4, -2, -6, -1, -3]].flatMap((values) => {
  // As many labels as values: the list with gaps gets seven months, the empty one none.
  const data = { labels: MONTHS.slice(0, values.length), series: [{ name: 'Значение', values }] };
  // Both charts go into one flat list, so five lists of values give ten charts side by side.
  return [chart('line', data, { h: 140, area: true }), chart('bar', data, { h: 140 })];
});

/** Every type of chart, with figures such as the screens show. */
export const chartsGallery: Markup = html`
  ${panel('Выручка и расходы', revenue)}
  ${panel('Прогноз выручки', forecast, { cls: 'c6' })}
  ${panel('Загрузка сервера', live, { cls: 'c6' })}
  ${panel('Движение денег', cash, { cls: 'c6' })}
  ${panel('Обращения по каналам', requests, { cls: 'c6' })}
  ${panel('BTC/USDT', market, { cls: 'c8' })}
  ${panel('Доли и движение', html`<div class="stack">${small}</div>`, { cls: 'c4' })}
  ${panel('Расход и выручка', spent, { cls: 'c6' })}
  ${panel('Без данных, с пропусками и убытками', html`<div class="cards" style="--min:160px">${edges}</div>`, { cls: 'c6' })}`;
