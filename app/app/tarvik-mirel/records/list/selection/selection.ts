/*
 * Changes which records of a list are ticked: one, a range, those on the page, all or none. The
 * ticks are ids in the list's `sel`, while ranges and pages are cut from `XS.order`, the rows in
 * their current order.
 */
import type { Row } from '../../descriptor/field.ts';
import { idOf, xGet } from '../../engine/lookup.ts';
import { XS } from '../../engine/state.ts';
import { listAction } from '../refresh.ts';
import { recordOf } from '../row/record-of.ts';
import { xl } from '../state.ts';
import { modeNow } from '../toolbar/modes.ts';

function select(type: string, rows: readonly Row[], on: boolean): void {
  const { sel } = xl(type);
  for (const r of rows) {
    const id = idOf(type, r);
    if (on) sel.add(id);
    else sel.delete(id);
  }
}

/** Selects a record or leaves it out; with Shift, so are all from the one that was chosen last. */
export function xSelect(type: string, id: string, { shiftKey }: MouseEvent | KeyboardEvent): void {
  const list = xl(type);
  const rows = XS.order[type];
  const r = xGet(type, id)!;
  // Sorting lets a range run either way: anchor at 7 and click at 3 give rows 3 to 7. An anchor
  // that isn't among the rows gives -1, which sorts first and leaves just the clicked record.
  const [from, to] = [rows.indexOf(xGet(type, list.anchor)!), rows.indexOf(r)].sort((a, b) => a - b);
  // The whole range takes the new state of the clicked record, rather than each row being flipped.
  select(type, shiftKey && from >= 0 ? rows.slice(from, to + 1) : [r], !list.sel.has(id));
  list.anchor = id;
}

listAction('xlSel', (_, box, event) => xSelect(box.dataset.t!, recordOf(box).id, event as MouseEvent));

listAction('xlAll', (list, box) => {
  const type = box.dataset.t!;
  const { page, ps } = list;
  const rows = XS.order[type];
  // Only a table has pages: page 2 of 25 rows covers indexes 50 to 74.
  const shown = modeNow(type) === 'table' ? rows.slice(page * ps, (page + 1) * ps) : rows;
  select(type, shown, (box as HTMLInputElement).checked);
});

listAction('xlSelAll', (list, { dataset: { t = '' } }) => {
  for (const r of XS.order[t]) list.sel.add(idOf(t, r));
});

listAction('xlSelNone', ({ sel }) => sel.clear());
