/*
 * Draws the sales analytics as four panels of equal width: funnel, revenue forecast, results by
 * person and sources of deals. Only the results are worked out from the deal records; the other
 * three use the fixed figures here. Each function returns the body of a panel, and analytics wraps
 * it with half.
 */
import {
  chart,
  count,
  empty,
  funnelHTML,
  groupBy,
  hbars,
  html,
  lastNMonths,
  type Markup,
  measure,
  money,
  panel,
  seriesColor,
  shares,
  sum,
} from '#kit';
import { xRows } from '#records';

/**
 * Ordered from the widest step to the narrowest: 186 of 412 leads, about 45%, are qualified.
 */
const FUNNEL = [
  { l: 'Лиды', v: 412 },
  { l: 'Квалифицированы', v: 186 },
  { l: 'Предложение', v: 94 },
  { l: 'Переговоры', v: 51 },
  { l: 'Выиграно', v: 37 },
];

/** How much of the month's plan the sales team has reached, percent. */
export const PLAN_REACHED = 68;

const SOURCES = [
  { name: 'Рекомендации', value: 31 },
  { name: 'Входящие', value: 27 },
  { name: 'Тендеры', value: 14 },
  { name: 'Выставки', value: 11 },
  { name: 'Маркетплейсы', value: 9 },
  { name: 'Другое', value: 8 },
];

const forecast = (): Markup => {
  // The forecast repeats the last actual value, 214e6, in the sixth month, so that the two lines
  // meet; the five nulls before it keep the forecast from being drawn over the past.
  const series = [
    { name: 'Факт', values: [180e6, 214e6, 198e6, 236e6, 251e6, 214e6] },
    { name: 'Прогноз', values: [null, null, null, null, null, 214e6, 262e6, 288e6], color: seriesColor(6), dash: true },
  ];
  return chart('line', { labels: lastNMonths(8, 2), series }, { zero: false, yfmt: money });
};

/** What each salesperson has won, and a share of all that they have in hand. */
const results = (): Markup => {
  // A deal of 1 000 000 adds 180 000 at whatever stage, and a won one its full amount as well, 1
  // 180 000 in all.
  const people = [...groupBy(xRows('deal'), ({ owner }) => owner)].map(([l, deals]) => ({
    l,
    v: sum(deals.map(({ stage, amt }) => (stage === 'won' ? amt : 0) + 0.18 * amt)),
  }));
  // The bars run from the highest sum down; the array is new, so sorting it in place touches no
  // records.
  people.sort((a, b) => b.v - a.v);
  return people.length
    ? html`<div class="stack">${measure('План месяца', `${PLAN_REACHED}%`, PLAN_REACHED)}${hbars(people, { fmt: money })}</div>`
    : empty('contact', 'Пока нет сделок');
};

const sources = (): Markup =>
  shares(SOURCES, { center: ['112', 'сделок'], fmt: (n) => count(n, 'сделка', 'сделки', 'сделок'), say: String });

const half = (title: string, sub: string, body: Markup): Markup => panel(title, body, { cls: 'c6', sub });

export const analytics = (): Markup => html`<div class="grid">
  ${half('Воронка продаж за квартал', 'Количество сделок и конверсия между этапами', funnelHTML(FUNNEL))}
  ${half('Прогноз выручки по сделкам', 'Взвешенная сумма сделок по месяцу закрытия', forecast())}
  ${half('Результаты менеджеров', 'Выиграно и взвешенный прогноз', results())}
  ${half('Источники сделок', 'За последние 12 месяцев', sources())}
</div>`;
