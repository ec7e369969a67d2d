/*
 * Puts sample charts into titled panels, from ordinary figures to empty, single and negative ones.
 * The constants are filled once, when the module loads, and series that belong together are
 * matched by index. A call of chartsGallery draws from them, makes its own candles and starts its
 * own live chart. That chart keeps its values in an array which a timer changes in place, and then
 * goes to updateChart under the id that chart gave it.
 */
import { sum } from './basics/lists.ts';
import { rnd, walk } from './basics/random.ts';
import type { Candle } from './charts/candles.ts';
import { chart, updateChart } from './charts/chart.ts';
import { lastNDays, lastNMonths } from './format/dates.ts';
import { money, usdc } from './format/money.ts';
import { fnum } from './format/numbers.ts';
import { html, type Markup } from './markup/html.ts';
import { legend, panel } from './markup/panels.ts';
import { seriesColor } from './markup/tones.ts';

const MONTHS = lastNMonths(12);
const INCOME = walk(12, 2.3e9, 0.12, 0.012, 5);
const COSTS = walk(12, 1.9e9, 0.1, 0.01, 6);
const WEEKS = ['41 нед', '42 нед', '43 нед', '44 нед', '45 нед', '46 нед', '47 нед', '48 нед'];
/**
 * IN and OUT go with the eight WEEKS. Payments are negative already, so the net flow is a plain
 * sum by index; a shorter OUT would turn the end of that line into NaN.
 */
const IN = walk(8, 640e6, 0.3, 0, 7);
const OUT = walk(8, -560e6, 0.3, 0, 8);
const CHANNELS = ['WhatsApp', 'Telegram', 'Почта', 'Сайт', 'Приложение'];
const SHARES = [41, 19, 14, 15, 11];

/**
 * Makes n candles of five minutes, each opening at the close before it, so there are no gaps
 * between them. The generator is drawn from four times for a candle: for the close, the high, the
 * low and the volume.
 */
function market(n: number): Candle[] {
  const next = rnd(12);
  let price = 67_400;
  return Array.from({ length: n }, (_, i) => {
    const o = price;
    // A draw of 0.49 leaves the price where it is. With 0.99 the factor is 1.006, and 67 400
    // becomes 67 804.4.
    price *= 1 + (next() - 0.49) * 0.012;
    const spread = () => 1 + next() * 0.004;
    // Measured from whichever of open and close lies further out, so a wick can't end inside the
    // body as long as the draws aren't negative.
    const [h, l] = [Math.max(o, price) * spread(), Math.min(o, price) / spread()];
    // Bar 0 is "09:00" and bar 95 is "16:55". The hour would reach 24 at bar 180.
    return {
      t: `${String(9 + Math.floor(i / 12)).padStart(2, '0')}:${String((i % 12) * 5).padStart(2, '0')}`,
      o,
      h,
      l,
      c: price,
      v: 40 + next() * 200,
    };
  });
}

/**
 * The mean of the last n closes, the bar's own included. The first n − 1 places are null, which
 * keeps a value at the index of its bar: with 20, the first one stands at index 19 and covers bars
 * 0 to 19.
 */
const average = (bars: Candle[], n: number) =>
  bars.map((_, i) => (i < n - 1 ? null : sum(bars.slice(i - n + 1, i + 1).map(({ c }) => c)) / n));

const percent = (value: number) => `${fnum(value)}%`;

/** A live chart: a new value every tick, as on a server's page. */
function load(): Markup {
  const values = walk(40, 48, 0.2, 0, 3);
  // Labels belong to places, not to values, so they are made once. A step is 1.6 s, like the
  // timer's: place 0 lies 62.4 s back and reads "−62 с".
  const labels = values.map((_, i) => (i === 39 ? 'сейчас' : `−${Math.round((39 - i) * 1.6)} с`));
  // Built anew for each drawing, since the second series is derived from the current values. It
  // runs 32 above the first but stops at 97, under the chart's maximum of 100: 70 gives 97, not
  // 102.
  const data = () => ({
    labels,
    series: [
      { name: 'api-prod-01', values },
      { name: 'llm-02', values: values.map((v) => Math.min(97, v + 32)) },
    ],
  });
  const live = chart('line', data(), { h: 180, max: 100, area: true, yfmt: percent });
  setInterval(() => {
    // Reads the newest value before anything moves, and steps by at most 7 within 4 to 92.
    // Shifting first would leave nothing at index 39 and make the new value NaN.
    values.push(Math.max(4, Math.min(92, values[39] + (Math.random() - 0.5) * 14)));
    values.shift();
    updateChart(live.id, data());
  }, 1600);
  return live;
}

/** Every chart, with figures such as the screens show, and the cases that are easily forgotten. */
export function chartsGallery(): Markup {
  const bars = market(96);
  const names = (list: readonly string[]) => legend(list.map((n) => ({ n })));
  const small = 'display:grid;grid-template-columns:repeat(auto-fill,minmax(200px,1fr));gap:16px';
  // The inner min lets a column shrink along with a container narrower than 440px, where a fixed
  // minimum would overflow it.
  const wide = 'display:grid;grid-template-columns:repeat(auto-fit,minmax(min(440px,100%),1fr));gap:16px';
  // In the forecast, five nulls come first and the sixth value repeats the last fact, 214e6, so
  // that the dashed line starts where the other one ends.
  return html`
    ${panel(
      'Выручка и расходы',
      html`${legend([{ n: 'Выручка' }, { n: 'Расходы' }], true)}${chart(
        'line',
        {
          labels: MONTHS,
          series: [
            { name: 'Выручка', values: INCOME },
            { name: 'Расходы', values: COSTS },
          ],
        },
        { h: 250, area: true, zero: false, yfmt: money, label: 'Выручка и расходы по месяцам' },
      )}`,
    )}
    <div style="${wide}">
      ${panel(
        'Прогноз выручки',
        chart(
          'line',
          {
            labels: MONTHS.slice(0, 8),
            series: [
              { name: 'Факт', values: [180e6, 214e6, 198e6, 236e6, 251e6, 214e6] },
              {
                name: 'Прогноз',
                dash: true,
                color: seriesColor(6),
                values: [null, null, null, null, null, 214e6, 262e6, 288e6],
              },
            ],
          },
          { zero: false, yfmt: money, endLabels: true, band: [200e6, 250e6] },
        ),
      )}
      ${panel('Загрузка серверов', load())}
      ${panel(
        'Движение денег',
        html`${names(['Поступления', 'Платежи'])}${chart(
          'bar',
          {
            labels: WEEKS,
            series: [
              { name: 'Поступления', values: IN },
              { name: 'Платежи', values: OUT },
            ],
            line: { name: 'Чистый поток', values: IN.map((value, i) => value + OUT[i]) },
          },
          { h: 270, overlay: true, yfmt: money },
        )}`,
      )}
      ${panel(
        'Обращения по каналам',
        html`${names(CHANNELS)}${chart(
          'bar',
          {
            labels: lastNDays(14),
            series: CHANNELS.map((name, i) => ({ name, values: walk(14, [120, 90, 40, 30, 55][i], 0.3, 0, 40 + i) })),
          },
          { h: 270, stacked: true, yfmt: (value) => fnum(value) },
        )}`,
      )}
      ${panel(
        'Расход и выручка',
        chart(
          'bar',
          {
            labels: ['VK', 'Яндекс', 'Маркетплейсы', 'ВКонтакте', 'Telegram', 'Email'],
            series: [
              { name: 'Расход', values: [4.2e6, 8.1e6, 2e6, 5.5e6, 1.1e6, 0.2e6] },
              { name: 'Выручка', values: [12e6, 31e6, 9e6, 17e6, 6e6, 4e6] },
            ],
          },
          { yfmt: money },
        ),
      )}
      ${panel(
        'Накопительно',
        chart(
          'line',
          {
            labels: lastNDays(30),
            series: ['Розница', 'Кофейни', 'Логистика'].map((name, i) => ({
              name,
              values: walk(30, 40 - i * 8, 0.2, 0.01, i + 1),
            })),
          },
          { stacked: true, endDot: false },
        ),
      )}
    </div>
    ${panel(
      'BTC/USDT',
      chart(
        'candles',
        {
          bars,
          ma: [
            { values: average(bars, 20), color: seriesColor(6) },
            { values: average(bars, 50), color: seriesColor(3) },
          ],
        },
        { h: 400 },
      ),
    )}
    ${panel(
      'Небольшие',
      html`<div style="${small}">
      ${chart('donut', { items: CHANNELS.map((name, i) => ({ name, value: SHARES[i] })) }, { h: 160, center: ['1 204', 'обращения'], fmt: percent })}
      ${chart('donut', { items: [{ name: 'Сайт', value: 5 }] }, { h: 160, center: ['100%'] })}
      ${chart('donut', { items: [{ name: 'Сайт', value: 0 }] }, { h: 160, center: ['0', 'заказов'] })}
      ${chart('spark', walk(40, 120, 0.25, 0, 9), { h: 60 })}
      ${chart('line', { labels: [...Array(60).keys()], series: [{ name: 'Портфель', values: walk(60, 2.79e6, 0.01, 0, 4) }] }, { h: 110, area: true, zero: false, noX: true, noY: true, noGrid: true, yfmt: usdc })}
      ${chart('bar', { labels: ['18–24', '25–34', '35–44', '45–54', '55+'], series: [{ name: 'Доля', values: [14, 38, 27, 14, 7] }] }, { h: 150, yfmt: percent })}
      ${chart('bar', { labels: ['Санкт-Петербург', 'Екатеринбург', 'Новосибирск', 'Казань'], series: [{ name: 'Заказы', values: [410, 280, 260, 190] }] }, { h: 150 })}
    </div>`,
    )}
    ${panel(
      'Без данных и на краю',
      html`<div style="${small}">
      ${chart('line', { labels: MONTHS, series: [{ name: 'Нули', values: MONTHS.map(() => 0) }] }, { h: 150, yfmt: money })}
      ${chart('line', { labels: ['Окт'], series: [{ name: 'Одна точка', values: [42] }] }, { h: 150 })}
      ${chart('line', { labels: [], series: [] }, { h: 150 })}
      ${chart('line', { labels: MONTHS, series: [{ name: 'С пропуском', values: [3, 5, 4, null, 6, null, 7, 8, 6, 5, 7, 9] }] }, { h: 150, area: true })}
      ${chart('line', { labels: MONTHS, series: [{ name: 'Убыток', values: MONTHS.map((_, i) => -i * 1e6) }] }, { h: 150, area: true, yfmt: money })}
      ${chart('bar', { labels: MONTHS.slice(6), series: [{ name: 'Убыток', values: [-4, -2, -6, -1, -3, -5] }] }, { h: 150 })}
      ${chart('bar', { labels: [], series: [] }, { h: 150 })}
      ${chart('candles', { bars: [] }, { h: 150 })}
      ${chart('candles', { bars: bars.slice(0, 1) }, { h: 150 })}
      ${chart('spark', [5], { h: 40 })}${chart('spark', [5, 5, 5], { h: 40 })}${chart('spark', [], { h: 40 })}
    </div>`,
    )}
  `;
}
