/*
 * Draws the user's own dashboard, a grid of widgets, and lets them be deleted with a way back.
 * Each widget from `widgets()` gets its figures from `figuresOf`, then becomes either one large
 * number or a panel that turns between chart and table. Changes go through `keepWidgets`, which
 * stores the list for the role and refreshes the screen. The bare import of `new-widget.ts`
 * registers the action behind the tile for adding one.
 */
import {
  A,
  chart,
  dropSecondClick,
  empty,
  hbars,
  html,
  ibtn,
  type Markup,
  note,
  panel,
  seriesColor,
  shares,
  sum,
} from '#kit';
import { undoToast } from '#records';
import { refresh } from '#shell';
import { type ChartFigures, chartPanel, items } from '../chart-panel.ts';
import './new-widget.ts';
import { BREAKDOWNS, figuresOf, keepWidgets, METRICS, type Widget, widgets } from './widgets.ts';

/** What the values of a widget come to, and how. */
function total({ metric }: Widget, { series: [{ values }], fmt }: ChartFigures): [big: string, small: string] {
  const all = sum(values as number[]);
  // Averages can't be added up, so a metric marked `mean` gives the mean of its parts: 20 000 and
  // 28 000 come to 24 000, not 48 000.
  return METRICS[metric].mean ? [fmt(all / values.length), 'в среднем'] : [fmt(all), 'всего'];
}

/**
 * The order of the cases matters: a donut stays one even over months, and months go upright before
 * the other breakdowns become horizontal bars. A `kpi` doesn't get here, as `biWidgetHTML` returns
 * its own panel.
 */
function draw(widget: Widget, all: ChartFigures): Markup {
  const { type, dim } = widget;
  const { labels, series, fmt } = all;
  const look = { h: 200, area: true, yfmt: fmt };
  if (type === 'donut') return shares(items(all), { center: total(widget, all), fmt, say: fmt, size: 160 });
  if (dim === 'Месяц') return chart(type === 'line' ? 'line' : 'bar', all, look);
  if (type !== 'line') return hbars(items(all), all);
  // A line over no bars has a name below each point.
  const names = labels.map((name) => name.replace('Tarvik ', ''));
  // The values go in as `line` and `series` stays empty, so the line needs its colour from here.
  return chart('bar', { labels: names, series: [], line: { ...series[0], color: seriesColor(0) } }, { ...look, xw: 1 });
}

const titleOf = ({ metric, dim }: Widget): string => `${metric} по ${BREAKDOWNS[dim].by}`;

function biWidgetHTML(widget: Widget): Markup {
  const { id, type, src, metric, dim } = widget;
  const all = figuresOf(widget);
  const title = titleOf(widget);
  const look = {
    cls: 'c6',
    data: { id },
    sub: html`${all.whose && `${all.whose}. `}Источник: ${src}`,
    acts: ibtn('trash', { a: 'biDel', id }, 'Удалить виджет', { cls: 'ghost sm', s: 16, about: title }),
  };
  // A single number has no table to turn to, so it gets a plain panel.
  if (type !== 'kpi') return chartPanel(title, all, () => draw(widget, all), look);
  const [value, how] = total(widget, all);
  return panel(
    title,
    html`<div class="value">${value}</div><p class="muted">${metric}, ${how} по ${BREAKDOWNS[dim].by}</p>`,
    look,
  );
}

export const builder = (): Markup => html`<div class="stack">
  ${note('spark', 'Соберите свой дашборд: выберите тип графика, источник, метрику и разрез. Виджеты сохраняются для вашей роли.')}
  <div class="grid">
    ${widgets().map(biWidgetHTML)}
    <button type="button" class="panel connect c6" data-a="newWidget">${empty('plus', 'Добавить виджет')}</button>
  </div>
</div>`;

A.biDel = ({ dataset: { id } }) => {
  const before = widgets();
  const at = before.findIndex((widget) => widget.id === id);
  // Another window may have been first.
  if (at < 0) return refresh();
  // `toSpliced` makes a copy, so `before[at]` is still the deleted widget when the toast and its
  // undo need it.
  keepWidgets(before.toSpliced(at, 1));
  // The next widget has taken its place.
  dropSecondClick();
  // Undo starts from the list as it is by then, so later additions stay: b deleted from a, b, c
  // and d added gives a, c, d, and undo makes it a, b, c, d.
  undoToast(`Виджет «${titleOf(before[at])}» удалён`, () => keepWidgets(widgets().toSpliced(at, 0, before[at])));
};
