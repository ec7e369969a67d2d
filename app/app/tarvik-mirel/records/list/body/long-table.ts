import { type Column, html, type TableOptions, tableFrame, tableRow } from '#kit';
import type { Body } from './body.ts';
import { runs } from './runs.ts';

const RUN = 25;

/**
 * A plain table of any length, as `tableHTML` has it: its `frame` goes into the page, and the module's `mount` draws the rows
 * in sight, by `drawRuns(place, table())`. The columns keep their widths, whichever rows are drawn.
 */
export const longTable = <R>(
  columns: readonly Column<R>[],
  rows: readonly R[],
  options: TableOptions<R> = {},
): Body<R> => ({
  frame: tableFrame(columns, html`${runs(0, rows.length, RUN, 'tbody')}`, {
    ...options,
    cls: `fixed ${options.cls ?? ''}`,
  }),
  items: rows,
  item: (row) => tableRow(columns, row, rows.indexOf(row), options),
});
