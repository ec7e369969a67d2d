/*
 * Lays a type's records out as a board by status. `xvBoard` prepares the columns, the cards and
 * the column heads, and `longBoard` puts them together. The board's id, `x:` and the type, links
 * the parts: drops are registered under it, and the add button reads the type back from it.
 */
import { A, counter, html, KB_DROP, kcard, type Piece, type Status } from '#kit';
import type { Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { xSetStatus } from '../../dialogs/status.ts';
import { idOf } from '../../engine/lookup.ts';
import { xOpts } from '../../fields/options.ts';
import { canCreate, offersStatus } from '../../form/body.ts';
import { createHere } from '../create.ts';
import { xl } from '../state.ts';
import { type Body, safely } from './body.ts';
import { longBoard } from './long-board.ts';
import { total } from './total.ts';

A.xlBoardAdd = (button) => {
  // Cuts off the `x:` that `xvBoard` puts in front: "x:task" gives "task".
  const type = button.closest<HTMLElement>('[data-kb]')!.dataset.kb!.slice(2);
  createHere(type, { [ENT[type]!.status!.k]: button.dataset.col });
};

/** A text that may break after any of its parts: a dot would be left hanging at the end of the line. */
const inLines = (text: Piece): Piece => (typeof text === 'string' ? text.replaceAll(' · ', ', ') : text);

/** Records as cards in a column for each status; a drop moves a record there. */
export function xvBoard(type: string, rows: readonly Row[]): Body<Row> {
  const d = ENT[type]!;
  const { k, hideBoard = [] } = d.status!;
  const id = `x:${type}`;
  const { sel } = xl(type);
  // Set once for each type and kept over redraws, which works because the handler depends on
  // nothing but `type`.
  KB_DROP[id] ??= (card, column) => xSetStatus(type, card, column, { byHand: true });
  const columns = xOpts(d.F[k]!).map(([status, ...rest]) => [String(status), ...rest] as const satisfies Status);
  // Records in a hidden status get no card, as `longBoard` takes only the rows of the columns it
  // is given.
  const shown = columns.filter(([status]) => !hideBoard.includes(status));
  // The first money field is the one totalled; without one, a column's head shows only the count.
  const amount = d.fields.find((f) => f.t === 'money');
  const card = (r: Row) =>
    kcard(
      idOf(type, r),
      { a: 'xlOpen', x: type },
      safely(() => d.bcard?.(r) ?? html`<b>${d.title(r)}</b>${d.sub && html`<small>${inLines(d.sub(r))}</small>`}`),
      sel.has(idOf(type, r)),
    );
  return longBoard(id, shown, rows, card, {
    key: k,
    colHead: (_, label, own) =>
      html`<b>${label}</b>${counter(own.length)}${
        amount && html`<span class="num muted">${total(own, amount.k)}</span>`
      }`,
    add: canCreate(type) ? 'xlBoardAdd' : '',
    canAdd: (column) => offersStatus(d, 'create', {}, column),
  });
}
