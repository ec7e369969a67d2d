/*
 * Puts the work orders, shown as cards, above a bar chart of planned and actual load for one week.
 */
import { chart, fmx, html, type Markup, panel, seriesColor } from '#kit';
import { xView } from '#records';

const DAYS = ['Пн', 'Вт', 'Ср', 'Чт', 'Пт', 'Сб', 'Вс'];

const load = (): Markup => {
  // Both series are matched to DAYS by position, so each needs seven values.
  const series = [
    { name: 'План', values: [80, 85, 90, 88, 92, 60, 40] },
    { name: 'Факт', values: [76, 88, 84, 91, 0, 0, 0], color: seriesColor(2) },
  ];
  return chart('bar', { labels: DAYS, series }, { yfmt: (value) => `${fmx(value)}%` });
};

export const production = (): Markup => html`
  ${xView('work', { mode: 'cards' })}
  ${panel('Загрузка мощностей', load(), { sub: 'Обжарочный цех и кухня Tarvik Café, % от максимальной мощности' })}`;
