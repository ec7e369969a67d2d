import { type BoardOptions, groupBy, kanbanHTML, type Markup, type Status } from '#kit';
import './board-focus.ts';
import type { Body } from './body.ts';
import { runs } from './runs.ts';

const RUN = 20;

/** The board of `kanbanHTML` for any number of cards: `drawRuns` draws those in sight, once the frame is on the page. */
export function longBoard<R extends object>(
  id: string,
  columns: readonly Status[],
  rows: readonly R[],
  card: (r: R) => Markup,
  { key, colHead, ...adding }: BoardOptions<R> & Required<Pick<BoardOptions<R>, 'key' | 'colHead'>>,
): Body<R> {
  const byColumn = groupBy(rows, (r) => String(r[key]));
  const items: R[] = [];
  const places = columns.map(([column]) => {
    const own = byColumn.get(column) ?? [];
    const from = items.length;
    for (const r of own) items.push(r);
    return { column, own, runs: runs(from, items.length, RUN) };
  });
  return {
    frame: kanbanHTML(id, columns, places, (place) => place.runs, {
      key: 'column',
      colHead: (column, label, [{ own }]) => colHead(column, label, own),
      ...adding,
    }),
    items,
    item: card,
  };
}
