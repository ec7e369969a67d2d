import { $, $$, POP, topModal, wayBack } from '#kit';
import { onKey } from '#shell';
import { idOf, xGet } from '../engine/lookup.ts';
import { xRecent } from '../engine/recent.ts';
import { can } from '../engine/rights.ts';
import { xRows } from '../engine/rows.ts';
import { XS } from '../engine/state.ts';
import { xForm } from '../form/form.ts';
import { stopEditing } from './activity/comment.ts';
import { panelAction, type Shown, shown } from './shown.ts';

export interface Neighbours {
  before?: string;
  after?: string;
  /** "3 из 24", when the list shows the record. */
  place?: string;
}

/** The ids before and after a record, in the order in which its list was last seen, or else in that of the table. */
export function neighbours({ t, id }: Shown): Neighbours {
  const r = xGet(t, id)!;
  const all = xRows(t);
  const there = new Set(all);
  // The list may have left the screen long ago, and some of its records with it.
  const order = XS.order[t]?.filter((row) => there.has(row));
  const listed = order?.includes(r);
  const rows = listed ? order : all;
  const at = rows.indexOf(r);
  const idAt = (i: number) => rows[i] && idOf(t, rows[i]);
  return { before: idAt(at - 1), after: idAt(at + 1), place: listed ? `${at + 1} из ${rows.length}` : undefined };
}

/** Marks the shown record in the list behind the panel. */
export function mark({ t, id }: Shown): void {
  for (const row of $$('#view [data-x]'))
    row.ariaCurrent = row.dataset.x === t && row.dataset.id === id ? 'true' : null;
}

/** Goes to a record's row behind the panel, which gets the focus in the end. */
export function goToRow({ t, drawer }: Shown, id: string): void {
  const row = $(`#view [data-x="${t}"][data-id="${CSS.escape(id)}"]`);
  if (!row) return;
  row.scrollIntoView({ block: 'nearest' });
  drawer.way = wayBack(row);
}

/** Goes on to another record. */
function move(now: Shown, id: string | undefined): void {
  if (id === undefined) return;
  now.id = id;
  stopEditing();
  xRecent(now.t, id);
  goToRow(now, id);
}

const previous = (now: Shown) => move(now, neighbours(now).before);
const next = (now: Shown) => move(now, neighbours(now).after);

panelAction('xdPrevious', previous);
panelAction('xdNext', next);

/** Gives a key a meaning while the panel is what lies on top. */
const panelKey = (key: string, act: (now: Shown) => void): void =>
  onKey(key, () => {
    const now = shown();
    if (!now || POP || topModal()) return;
    act(now);
    now.draw();
  });

panelKey('KeyJ', next);
panelKey('KeyK', previous);
panelKey('KeyE', ({ t, id }) => can(t, 'edit', xGet(t, id)) && xForm(t, id));
