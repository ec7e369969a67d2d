import { groupBy } from '../basics/lists.ts';
import './kanban-drag.ts';
import { btn } from '../controls/buttons.ts';
import { html, type Markup, type Piece } from '../markup/html.ts';
import type { Status } from '../markup/tones.ts';

export interface BoardOptions<Row> {
  /** The field that says in which column a row stands; "stage" unless named. */
  key?: keyof Row;
  /** The head of a column; its label and the number of rows unless given. */
  colHead?: (id: string, label: string, rows: readonly Row[]) => Piece;
  /** The action of the button "Добавить" below each column. */
  add?: string;
}

/**
 * A board of cards in columns. Cards with the class `kcard` and `data-card` can be dragged
 * to another column; what that means for the data, `KB_DROP` says under the board's id.
 */
export function kanbanHTML<Row extends object>(
  id: string,
  columns: readonly Status[],
  rows: readonly Row[],
  card: (row: Row) => Piece,
  options: BoardOptions<Row> = {},
): Markup {
  const { key = 'stage' as keyof Row, colHead, add } = options;
  const byColumn = groupBy(rows, (row) => row[key] as unknown);
  return html`<div class="kanban" data-kb="${id}">${columns.map(([column, label]) => {
    const own = byColumn.get(column) ?? [];
    const head = colHead?.(column, label, own) ?? html`<b>${label}</b><span class="cnt">${own.length}</span>`;
    return html`<section class="kcol" data-col="${column}">
      <header>${head}</header>
      <div class="body">
        ${own.map(card)}
        ${add && btn('Добавить', { cls: 'ghost sm', icon: 'plus', is: 14, a: add, data: { col: column } })}
      </div>
    </section>`;
  })}</div>`;
}
