/*
 * Draws the dashboards screen: the choice of dashboard, the filters, the question field, and below
 * them key figures and charts. What is covered comes from `filters.ts`: `chosen()` tells the
 * business and `biF()` the share of the holding's monthly figures, and both are read anew at each
 * drawing. Where that share is zero, one panel takes the place of the charts, while the filters
 * above stay within reach.
 */
import { HREV, MONTHLY_ORDERS } from '#data';
import { A, btn, chips, fcomp, fnum, html, type KeyFigure, kpi, type Markup, money, panel, S, toast } from '#kit';
import { refresh } from '#shell';
import { percent } from '../../holding/figures.ts';
import { biF, chosen, filters } from './filters.ts';
import { question } from './question.ts';
import { revenue } from './revenue.ts';
import { channels, cities, cohorts, funnel, noRevenue } from './sales.ts';
import { ltvToCac, unitEconomics } from './unit-economics.ts';

const DASHES = [
  ['hold', 'Холдинг: главное'],
  ['sales', 'Продажи и маркетинг'],
  ['unit', 'Юнит-экономика Retail'],
  ['ops', 'Операции и склад'],
  ['apps', 'Продукт: приложения'],
] as const;

declare module '#kit/state/state.ts' {
  interface State {
    /** The dashboard that is open. */
    dash: string;
  }
}
S.dash = 'hold';

/** What the chosen business, or the holding, comes to in the chosen time. */
export function keyFigures(): KeyFigure[] {
  // Undefined stands for the whole holding. Its `biF()` over 30 days is 1, so a month's orders
  // show as they are; over 7 days it is 0.24.
  const biz = chosen();
  return [
    { label: 'Выручка', value: money(HREV() * biF()), d: 11.8 },
    { label: 'Заказы', value: fcomp(MONTHLY_ORDERS * biF()), d: 9.2 },
    { label: 'Средний чек', value: money(23_900, { full: true }), d: 2.4 },
    { label: 'Маржа', value: biz ? percent(biz.margin) : '15,9%', d: -0.4, unit: 'п.п.' },
    { label: 'LTV / CAC', value: biz ? fnum(ltvToCac(biz), 1) : '4,6', d: 6 },
  ];
}

const charts = (): Markup => html`
  <div class="kpis">${keyFigures().map(kpi)}</div>
  <div class="grid">${revenue()}${cities()}${channels()}${cohorts()}${funnel()}${unitEconomics()}</div>`;

export const dashboards = (): Markup => html`<div class="stack">
  <div class="toolbar">${chips(DASHES, S.dash, 'dashSel')}${btn('Новый дашборд', { cls: 'ghost sm', icon: 'plus', a: 'newWidget' })}</div>
  ${filters()}${question()}
  ${biF() ? charts() : panel(null, noRevenue())}
</div>`;

A.dashSel = ({ dataset: { v } }) => {
  // This has to be set before the refresh, as the chips read it while they are drawn.
  S.dash = v!;
  refresh();
  toast(`Дашборд «${DASHES.find(([id]) => id === v)![1]}»`, 'info');
};
