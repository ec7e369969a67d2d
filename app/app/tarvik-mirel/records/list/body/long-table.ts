import { $, type Column, html, type Markup, type TableOptions, tableFrame, tableRow } from '#kit';
import type { Body } from './body.ts';
import { drawRuns, runs } from './runs.ts';

const RUN = 25;

/** What the long tables on the page hold, by their ids. */
const BODIES = new Map<string, Body>();

/**
 * A plain table of any length, like `tableHTML`, for a module with `mount: drawTables`, which draws the rows in sight. The
 * columns keep their widths, whichever rows are drawn.
 */
export function longTable<R>(
  id: string,
  columns: readonly Column<R>[],
  rows: readonly R[],
  options: TableOptions<R> = {},
): Markup {
  const body: Body<[index: number, row: R]> = {
    frame: tableFrame(columns, html`${runs(0, rows.length, RUN, 'tbody')}`, {
      ...options,
      id,
      cls: `fixed ${options.cls ?? ''}`,
    }),
    items: [...rows.entries()],
    item: ([i, row]) => tableRow(columns, row, i, options),
  };
  BODIES.set(id, body as Body);
  return body.frame;
}

/** Draws the rows in sight of the long tables on the page. */
export function drawTables(): void {
  for (const [id, body] of BODIES) {
    const table = $(`#${id}`);
    if (table) drawRuns(table, body);
    else BODIES.delete(id);
  }
}
