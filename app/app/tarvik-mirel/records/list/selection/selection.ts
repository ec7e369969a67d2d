import type { Row } from '../../descriptor/field.ts';
import { idOf, xGet } from '../../engine/lookup.ts';
import { XS } from '../../engine/state.ts';
import { listAction } from '../refresh.ts';
import type { ListState } from '../state.ts';
import { modeNow } from '../toolbar/modes.ts';

/** Ticks or unticks records, as the box is. */
function select({ sel }: ListState, box: HTMLElement, rows: readonly Row[]): void {
  for (const r of rows) {
    const id = idOf(box.dataset.t!, r);
    if ((box as HTMLInputElement).checked) sel.add(id);
    else sel.delete(id);
  }
}

/** The box of a row; with Shift it also stands for all rows from the one ticked last. */
listAction('xlSel', (list, box, event) => {
  const type = box.dataset.t!;
  const { id = '' } = box.closest<HTMLElement>('[data-id]')!.dataset;
  const rows = XS.order[type];
  const r = xGet(type, id)!;
  const [from, to] = [rows.indexOf(xGet(type, list.anchor)!), rows.indexOf(r)].sort((a, b) => a - b);
  select(list, box, (event as MouseEvent).shiftKey && from >= 0 ? rows.slice(from, to + 1) : [r]);
  list.anchor = id;
});

listAction('xlAll', (list, box) => {
  const type = box.dataset.t!;
  const { page, ps } = list;
  const rows = XS.order[type];
  select(list, box, modeNow(type) === 'table' ? rows.slice(page * ps, (page + 1) * ps) : rows);
});

listAction('xlSelAll', (list, { dataset: { t = '' } }) => {
  for (const r of XS.order[t]) list.sel.add(idOf(t, r));
});

listAction('xlSelNone', ({ sel }) => sel.clear());
