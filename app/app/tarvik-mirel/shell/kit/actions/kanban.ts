import { groupBy } from '../basics/lists.ts';
import './kanban-drag.ts';
import './kanban-keys.ts';
import { btn } from '../controls/buttons.ts';
import { counter } from '../markup/badges.ts';
import { type Data, data, html, type Markup, type Piece } from '../markup/html.ts';
import type { Status } from '../markup/tones.ts';

export interface BoardOptions<Row> {
  /** The field that says in which column a row stands; "stage" unless named. */
  key?: keyof Row;
  /** The head of a column; its label and the number of rows unless given. */
  colHead?: (id: string, label: string, rows: readonly Row[]) => Piece;
  /** The action of the button "Добавить" below each column, and whether a column has it; all do unless given. */
  add?: string;
  canAdd?: (column: string) => boolean;
}

/** A card of a board: the id of its row, its action and other arguments, what stands on it, the title first, and whether it is selected. */
export const kcard = (id: string, use: Data, content: Piece, on = false): Markup =>
  html`<div class="kcard ${on && 'picked'}" role="button" tabindex="0"${on && html` aria-pressed="true"`} aria-keyshortcuts="Control+ArrowLeft Control+ArrowRight"${data({ card: id, id, ...use })}>${content}</div>`;

/**
 * A board of cards in columns. Mouse, finger and keys move a card, made by `kcard`, to another column;
 * what that means for the data, `KB_DROP` says under the board's id.
 */
export function kanbanHTML<Row extends object>(
  id: string,
  columns: readonly Status[],
  rows: readonly Row[],
  card: (row: Row) => Piece,
  options: BoardOptions<Row> = {},
): Markup {
  const { key = 'stage' as keyof Row, colHead, add, canAdd = () => true } = options;
  const byColumn = groupBy(rows, (row) => row[key] as unknown);
  return html`<div class="kanban" data-kb="${id}">${columns.map(([column, label], i) => {
    const own = byColumn.get(column) ?? [];
    const head = colHead?.(column, label, own) ?? html`<b>${label}</b>${counter(own.length)}`;
    const name = `${id}-${i}`;
    return html`<section class="kcol" role="group" aria-labelledby="${name}" data-col="${column}">
      <header id="${name}">${head}</header>
      <div class="body">
        ${own.map(card)}
        ${add && canAdd(column) && btn('Добавить', { cls: 'ghost sm', icon: 'plus', is: 14, a: add, data: { col: column }, about: label })}
      </div>
    </section>`;
  })}</div>`;
}
