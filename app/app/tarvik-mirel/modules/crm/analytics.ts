import { DEALS } from '#data';
import { chart, funnelHTML, groupBy, hbars, html, legend, type Markup, money, panel, seriesColor, sum } from '#kit';

const FUNNEL = [
  { l: 'Лиды', v: 412 },
  { l: 'Квалифицированы', v: 186 },
  { l: 'Предложение', v: 94 },
  { l: 'Переговоры', v: 51 },
  { l: 'Выиграно', v: 37 },
];

const SOURCES = [
  { name: 'Рекомендации', value: 31 },
  { name: 'Входящие', value: 27 },
  { name: 'Тендеры', value: 14 },
  { name: 'Выставки', value: 11 },
  { name: 'Маркетплейсы', value: 9 },
  { name: 'Другое', value: 8 },
];

const MONTHS = ['Май', 'Июн', 'Июл', 'Авг', 'Сен', 'Окт', 'Ноя', 'Дек'];
const _ = null;
const million = (values: (number | null)[]) => values.map((value) => value && value * 1e6);
const FORECAST = [
  { name: 'Факт', values: million([180, 214, 198, 236, 251, 214, _, _]) },
  { name: 'Прогноз', values: million([_, _, _, _, _, 214, 262, 288]), color: seriesColor(6), dash: true },
];

/** What each salesperson has won, and a share of all that they have in hand. */
const results = () =>
  [...groupBy(DEALS, ({ owner }) => owner)]
    .map(([l, deals]) => ({ l, v: sum(deals.map(({ stage, amt }) => amt * (stage === 'won' ? 1.18 : 0.18))) }))
    .sort((a, b) => b.v - a.v);

export const analytics = (): Markup => html`<div class="grid">
  ${panel('Воронка продаж за квартал', funnelHTML(FUNNEL), { cls: 'c6', sub: 'Количество сделок и конверсия между этапами' })}
  ${panel(
    'Прогноз выручки по сделкам',
    html`${legend(
      FORECAST.map(({ name, color }) => ({ n: name, c: color })),
      true,
    )}${chart('line', { labels: MONTHS, series: FORECAST }, { zero: false, yfmt: money })}`,
    { cls: 'c6', sub: 'Взвешенная сумма сделок по месяцу закрытия' },
  )}
  ${panel('Результаты менеджеров', hbars(results(), { fmt: money }), { cls: 'c6', sub: 'Выиграно и взвешенный прогноз' })}
  ${panel(
    'Источники сделок',
    html`<div class="row">
      ${chart('donut', { items: SOURCES }, { w: 170, h: 170, center: ['112', 'сделок'], fmt: (n) => `${n} сделок` })}
      <div class="grow">${legend(SOURCES.map(({ name, value }) => ({ n: `${name}, ${value}` })))}</div>
    </div>`,
    { cls: 'c6', sub: 'За последние 12 месяцев' },
  )}
</div>`;
