/*
 * Shows the trade reports on one screen, with a switch between them and a CSV download. The chosen
 * key picks an entry of REPORTS, whose function makes a Report, and this is drawn as a table with
 * bars or other markup beside it. Nothing made is kept: drawing and saving each call the function
 * again. Choosing another report changes the shared key and then refreshes the screen.
 */
import {
  A,
  btn,
  type Column,
  eachUser,
  empty,
  fmx,
  hbars,
  html,
  type Markup,
  money,
  panel,
  pill,
  seg,
  type Tone,
} from '#kit';
import { forViewers, longTable, saveFile, toCSV } from '#records';
import { refresh } from '#shell';
import { abcXyz } from './abc-xyz.ts';
import { channels, marketplaces } from './channels.ts';
import { grossProfit } from './gross-profit.ts';
import type { Report } from './report.ts';
import { stockTurnover } from './turnover.ts';

/**
 * Each entry holds the title, the file name without its extension, and the function that makes the
 * report. The code below unpacks them by position, so their order matters.
 */
const REPORTS = {
  gp: ['Валовая прибыль', 'Валовая_прибыль', grossProfit],
  abc: ['ABC/XYZ', 'ABC_XYZ', abcXyz],
  stock: ['Остатки и обороты', 'Остатки_и_обороты', stockTurnover],
  chan: ['Продажи по каналам', 'Продажи_по_каналам', channels],
  mp: ['Отчёты комиссионеров', 'Отчёты_комиссионеров', marketplaces],
} as const;

let chosen: keyof typeof REPORTS;
// Sets the first choice for each user, so one doesn't begin with the report another has left open.
eachUser(() => {
  chosen = 'gp';
});

/**
 * Only the first character of a class is looked up, so a value such as AX takes the tone of A.
 */
const CLASS_TONES: Record<string, Tone> = { A: 'ok', B: 'info', C: 'mute' };

/** How wide columns usually are. */
const WIDTHS = { text: 108, extra: 108, number: 80, money: 112, class: 88 };

function tableOf({ columns, rows }: Report): Markup {
  const all = columns.map(([title, kind, width], i): Column<Report['rows'][number]> => {
    const show = (value: string | number) => {
      if (kind === 'class') return pill(value, CLASS_TONES[String(value)[0]]);
      if (typeof value === 'string') return html`<div class="clamp">${value}</div>`;
      return kind === 'money' ? money(value, { full: true }) : fmx(value);
    };
    return {
      l: title,
      // Cells are matched to columns by index alone, so a report has to list its row values in the
      // order of its columns.
      r: (row) => show(row[i]),
      num: kind === 'money' || kind === 'number',
      w: kind && (width ?? WIDTHS[kind]),
      cls: kind === 'extra' ? kind : undefined,
    };
  });
  // The chosen key is part of the table's name, which keeps the reports' tables apart.
  return longTable(`report-${chosen}`, all, rows, { cls: 'report pinned' });
}

/**
 * What side returns takes precedence over the bars, of which at most eight are drawn.
 */
const beside = ({ top, side }: Report): Markup | false | undefined =>
  side?.() ?? (top && panel('Топ', hbars(top.slice(0, 8), { fmt: money }), { cls: 'c4 short' }));

export const reports = forViewers('sku', () => {
  const [, , make] = REPORTS[chosen];
  const report = make();
  const options = Object.entries(REPORTS).map(([key, [name]]) => [key, name] as const);
  return html`<div class="row report-bar">
      ${seg(options, chosen, 'trRep', {}, 'Отчёт')}
      ${btn('Выгрузить CSV', { icon: 'download', a: 'trRepCsv' })}
    </div>
    ${
      report.rows.length
        ? html`<div class="grid">${panel(null, tableOf(report), { cls: 'c8', flush: true })}${beside(report)}</div>`
        : panel(null, empty('chart', 'Данных пока нет'))
    }`;
});

A.trRep = ({ dataset: { v } }) => {
  chosen = v as typeof chosen;
  refresh();
};

// Saves the raw rows with every column, extra ones included, and without the formatting of the
// screen.
A.trRepCsv = () => {
  const [, file, make] = REPORTS[chosen];
  const { columns, rows } = make();
  return saveFile(
    `${file}.csv`,
    toCSV(
      columns.map(([title]) => title),
      rows,
    ),
  );
};
