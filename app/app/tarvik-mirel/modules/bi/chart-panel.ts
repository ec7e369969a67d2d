import {
  $$,
  A,
  btn,
  type ChartData,
  html,
  keepUse,
  type Markup,
  type PanelOptions,
  type Piece,
  panel,
  tableHTML,
} from '#kit';

/** What a chart shows and its table says: a value of each series for each label. */
export interface ChartFigures extends ChartData<'bar'> {
  labels: readonly string[];
  /** What the labels are: "Город". */
  of: string;
  fmt: (value: number) => string;
  /** The business that they are of, where the title doesn't say so. */
  whose?: string;
}

/** Figures of one series, under the names that bars, funnels and shares have for them. */
export const items = ({ labels, series: [{ values }] }: ChartFigures) =>
  labels.map((label, i) => ({ l: label, name: label, v: values[i] ?? 0, value: values[i] ?? 0 }));

/** A line for each label, a column for each series. */
export const plainTable = ({ of, labels, series, fmt }: ChartFigures): Markup =>
  tableHTML(
    [
      { l: of, r: (label) => label },
      ...series.map(({ name, values }) => ({
        l: name,
        num: true,
        r: (_: string, i: number) => values[i] != null && fmt(values[i]),
      })),
    ],
    labels,
    { cls: 'dense' },
  );

interface ChartPanelOptions extends PanelOptions {
  /** Makes another table of the figures, where a line for each label would be too long. */
  table?: (figures: ChartFigures) => Markup;
}

const turn = (label: string, icon: string, about: string, hidden?: boolean): Markup =>
  btn(label, { cls: 'ghost sm', icon, a: 'tblToggle', about, attrs: html`data-turn${hidden && html` hidden`}` });

/**
 * A panel that shows the same figures as a chart or as a table:
 * `chartPanel('Заказы', figures, (all) => chart('bar', all), { cls: 'c6' })`.
 */
export const chartPanel = (
  title: string,
  figures: ChartFigures,
  draw: (figures: ChartFigures) => Piece,
  { table = plainTable, acts, ...options }: ChartPanelOptions = {},
): Markup =>
  panel(title, html`<div data-turn>${draw(figures)}</div><div data-turn hidden>${table(figures)}</div>`, {
    ...options,
    acts: html`${acts}${turn('Таблица', 'table', title)}${turn('График', 'chart', title, true)}`,
  });

/** Chart and table take turns, and with them the buttons that lead from one to the other. */
A.tblToggle = (button) => {
  const parts = $$('[data-turn]', button.closest('.panel')!);
  for (const part of parts) {
    keepUse(part);
    part.hidden = !part.hidden;
  }
  parts.find((part) => part.matches('button:not([hidden])'))?.focus();
};
