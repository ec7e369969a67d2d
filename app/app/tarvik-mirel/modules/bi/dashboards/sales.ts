import {
  BIZ_BY,
  type Biz,
  CHANNEL_SHARES,
  CHANNELS,
  CITIES,
  CITY_SHARES,
  HREV,
  MONTHLY_ORDERS,
  PURCHASE_STEPS,
} from '#data';
import { empty, fcomp, fmx, funnelHTML, hbars, heatHTML, lastNMonths, type Markup, money, shares } from '#kit';
import { type ChartFigures, chartPanel, items } from '../chart-panel.ts';
import { biF, chosen, range } from './filters.ts';

const percent = (value: number): string => `${value}%`;

/** Whose customers the dashboard tells of: those of the business on show, or of the holding's shop. */
export const seller = () => chosen() ?? BIZ_BY.retail;

/** Stands in place of charts full of zeros. */
export const noRevenue = (): Markup => empty('chart', 'Выручки ещё нет');

/** What a business earns in each city in so many months, or the whole holding. */
export const byCity = (months: number, biz: Biz | undefined): ChartFigures => ({
  of: 'Город',
  labels: CITIES,
  series: [{ name: 'Выручка', values: CITY_SHARES.map((share) => (share / 100) * (biz?.rev ?? HREV()) * months) }],
  fmt: money,
  whose: biz?.name ?? 'Все бизнесы',
});

export const cities = (): Markup =>
  chartPanel('Продажи по городам', byCity(range().months, seller()), (all) => hbars(items(all), all), {
    cls: 'c6',
    sub: `Доля выручки ${seller()?.name ?? 'холдинга'}`,
  });

/** Through which channels orders come. */
export const BY_CHANNEL: ChartFigures = {
  of: 'Канал',
  labels: CHANNELS,
  series: [{ name: 'Доля', values: CHANNEL_SHARES }],
  fmt: percent,
};

export const channels = (): Markup =>
  chartPanel(
    'Каналы продаж',
    BY_CHANNEL,
    (all) => shares(items(all), { center: [fcomp(MONTHLY_ORDERS * biF()), 'заказов'], fmt: percent }),
    { cls: 'c6', sub: 'Доля заказов' },
  );

const MONTHS = [0, 1, 2, 3, 4, 5];

/** Of those who first bought in a month, how many come back so many months later. What is to come isn't known. */
const retained = (month: number, later: number): number | null =>
  later > 5 - month ? null : Math.round(100 * (0.78 - (month % 3) * 0.02) ** later);

export const cohorts = (): Markup =>
  chartPanel(
    'Удержание покупателей по когортам',
    {
      of: 'Первая покупка',
      labels: lastNMonths(6),
      series: MONTHS.map((later) => ({ name: `Мес ${later}`, values: MONTHS.map((month) => retained(month, later)) })),
      fmt: percent,
    },
    ({ labels, series }) =>
      heatHTML(
        labels,
        series.map(({ name }) => name),
        labels.map((_, i) => series.map(({ values }) => values[i] ?? null)),
        { fmt: percent, min: 0, max: 100, showV: true },
      ),
    { cls: 'c6', sub: 'Доля покупателей, вернувшихся за повторной покупкой' },
  );

export const funnel = (): Markup =>
  chartPanel(
    'Воронка покупки',
    {
      of: 'Этап',
      labels: PURCHASE_STEPS.map(([step]) => step),
      series: [{ name: 'Человек', values: PURCHASE_STEPS.map(([, people]) => Math.round(people * biF())) }],
      fmt: fmx,
    },
    (all) => funnelHTML(items(all)),
    { cls: 'c6', sub: `Сайт и приложение ${seller()?.name ?? 'холдинга'}` },
  );
