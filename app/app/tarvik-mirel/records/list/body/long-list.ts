import { html, type Markup } from '#kit';
import type { Body } from './body.ts';
import { runs } from './runs.ts';

const RUN = 20;

/**
 * The lines of a plain list of any length, such as the one of a `listDetail`: its `frame` goes into the page, and the
 * module's `mount` draws those in sight, by `drawRuns(view, lines())`. The ends are always there, since Home and End
 * lead to them.
 */
export function longList<R>(rows: readonly R[], line: (r: R) => Markup): Body<R> {
  const end = Math.max(RUN, rows.length - RUN);
  return {
    frame: html`${rows.slice(0, RUN).map(line)}${runs(RUN, end, RUN)}${rows.slice(end).map(line)}`,
    items: rows,
    item: line,
  };
}
