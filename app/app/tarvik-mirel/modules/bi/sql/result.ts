import { $, A, btn, chart, count, eachUser, fmx, groupBy, html, type Markup, panel, panes, tableHTML } from '#kit';
import { fileStamp, saveFile, toCSV, xBusinesses } from '#records';
import { refresh } from '#shell';
import { LBL12 } from '../../dashboard/series.ts';

/** A line of the answer, under the names that the query gives its columns. */
interface Line {
  month: string;
  business: string;
  revenue: number;
  orders: number;
}

const COLUMNS = ['month', 'business', 'revenue', 'orders'] as const;

/** The last answer. It tells of the businesses that whoever asked may hear of. */
let lines: Line[] | undefined;
eachUser(() => {
  lines = undefined;
});

/** Where the answer to the running query comes. A query ends with its place on the page. */
let awaited: Element | undefined;

/** Around the usual amount. */
const about = (usual: number): number => Math.round(usual * (0.85 + Math.random() * 0.3));

const answer = (): Line[] =>
  LBL12.slice(-6).flatMap((month) =>
    xBusinesses()
      .slice(0, 3)
      .map(({ name, rev }) => ({
        month,
        business: name,
        revenue: about(rev),
        orders: about(rev / 24_000),
      })),
  );

const tableOf = (all: Line[]): Markup =>
  tableHTML<Line>(
    COLUMNS.map((k) => {
      const num = k === 'revenue' || k === 'orders';
      return { l: html`<code>${k}</code>`, num, r: (line) => (num ? fmx(line[k]) : line[k]) };
    }),
    all,
    { cls: 'dense', maxh: 340 },
  );

const chartOf = (all: Line[]): Markup =>
  chart(
    'bar',
    {
      labels: [...new Set(all.map(({ month }) => month))],
      series: [...groupBy(all, ({ business }) => business)].map(([name, own]) => ({
        name,
        values: own.map(({ revenue }) => revenue),
      })),
    },
    { h: 280, fmt: fmx },
  );

const summary = ({ length }: Line[]): string =>
  `${count(length, 'строка', 'строки', 'строк')} за 0,42 с, прочитано 18,4 млн строк`;

const answerHTML = (all: Line[]): Markup =>
  panes([
    ['Таблица', tableOf(all)],
    ['График', chartOf(all)],
  ]);

/** As high as an answer, so that nothing moves when it comes. */
const room = html`<div style="height:388px"></div>`;

const isRunning = (): boolean => !!awaited?.isConnected;

/** The former answer stays until the next one is there. */
function result(): Markup | undefined {
  if (!lines && !isRunning()) return;
  const state = isRunning() ? html`<i class="spin"></i> Выполняется…` : summary(lines!);
  return panel('Результат', lines ? answerHTML(lines) : room, {
    sub: html`<span role="status">${state}</span>`,
    acts: lines && btn('CSV', { cls: 'sm', icon: 'download', a: 'sqlCsv' }),
  });
}

export const sqlResult = (): Markup => html`<div id="sqlResult">${result()}</div>`;

A.sqlRun = () => {
  if (isRunning()) return;
  const place = $('#sqlResult')!;
  awaited = place;
  refresh();
  place.scrollIntoView({ block: 'nearest' });
  setTimeout(() => {
    if (!place.isConnected) return;
    awaited = undefined;
    lines = answer();
    refresh();
  }, 800);
};

A.sqlCsv = () => {
  const rows = lines!.map((line) => COLUMNS.map((k) => line[k]));
  void saveFile(`sql-${fileStamp()}.csv`, toCSV(COLUMNS, rows));
};
