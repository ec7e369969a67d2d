/*
 * Draws the analytics screen from the same filters and figures as the desktop dashboards. The
 * factor biF() decides what appears: at zero a notice replaces all the figures, otherwise it also
 * scales the revenue bars and the number of orders.
 */
import { MONTHLY_ORDERS } from '#data';
import { chart, fcomp, html, kpi, type Markup, money, shares } from '#kit';
import { items } from '#modules/bi/chart-panel.ts';
import { keyFigures } from '#modules/bi/dashboards/dashboards.ts';
import { biF, range, scope } from '#modules/bi/dashboards/filters.ts';
import { BY_CHANNEL, noRevenue } from '#modules/bi/dashboards/sales.ts';
import { LBL12, REV12 } from '#modules/dashboard/series.ts';
import { mCard, mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

/** The last six months, whatever time the figures above cover. */
function revenue(): Markup {
  // Dividing by the months in the chosen range leaves the factor for a single month. With a factor
  // of 1.5 over 3 months, each month's revenue is multiplied by 0.5.
  const part = biF() / range().months;
  const values = REV12.slice(-6).map((month) => month * part);
  return chart('bar', { labels: LBL12.slice(-6), series: [{ name: 'Выручка', values }] }, { h: 170, yfmt: money });
}

const figures = (): Markup => html`
  <div class="kpis">${keyFigures().slice(0, 4).map(kpi)}</div>
  ${mCard('Выручка по месяцам', revenue())}
  ${mCard('Каналы', shares(items(BY_CHANNEL), { center: [fcomp(MONTHLY_ORDERS * biF()), 'заказов'], fmt: BY_CHANNEL.fmt, size: 120 }))}`;

MS.bi = {
  title: 'Аналитика',
  desc: 'Ключевые показатели и графики холдинга в карманном формате.',
  hints: ['Показатели', 'Графики с подсказками'],
  mod: 'bi',
  render: () => html`${mNav('Аналитика')}${scope()}${biF() ? figures() : mCard(null, noRevenue())}`,
};
