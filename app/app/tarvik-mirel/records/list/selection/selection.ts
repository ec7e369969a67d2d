import { XS } from '../../engine/state.ts';
import { listAction } from '../refresh.ts';
import { modeNow } from '../toolbar/modes.ts';

/** Ticks or unticks a record; with Shift, all from the one ticked last. */
listAction('xlSel', (list, box, event) => {
  const { t = '' } = box.dataset;
  const id = box.closest<HTMLElement>('[data-id]')!.dataset.id!;
  const order = XS.order[t] ?? [];
  const [from, to] = [order.indexOf(list.anchor ?? ''), order.indexOf(id)].sort((a, b) => a - b);
  const range = (event as MouseEvent).shiftKey && from >= 0 ? order.slice(from, to + 1) : [id];
  for (const one of range) {
    if ((box as HTMLInputElement).checked) list.sel.add(one);
    else list.sel.delete(one);
  }
  list.anchor = id;
});

listAction('xlAll', (list, box) => {
  const { t = '' } = box.dataset;
  const rows = XS.order[t] ?? [];
  const from = list.page * list.ps;
  for (const id of modeNow(t) === 'table' ? rows.slice(from, from + list.ps) : rows) {
    if ((box as HTMLInputElement).checked) list.sel.add(id);
    else list.sel.delete(id);
  }
});

listAction('xlSelAll', (list, { dataset: { t = '' } }) => {
  for (const id of XS.order[t] ?? []) list.sel.add(id);
});

listAction('xlSelNone', ({ sel }) => sel.clear());
