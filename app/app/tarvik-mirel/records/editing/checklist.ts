import type { CheckItem } from '#data';
import { A, toast } from '#kit';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { guard } from '../engine/allow.ts';
import { xGet } from '../engine/lookup.ts';
import { xUpdate } from '../engine/operations/update.ts';
import { ownActs, runAct } from '../list/row/own-actions.ts';

// A checklist that is worked through where it is shown, without a form.

const itemsOf = (type: string, id: unknown, key: string) => (xGet(type, id)?.[key] ?? []) as CheckItem[];

/** Says that nothing is left to do, and offers the step by which such a record is finished. */
function tellDone(type: string, r: Row): void {
  const last = ownActs(type, r).find(({ to, cls }) => to && cls === 'okfill');
  const finish = last && { label: `${last.l} ${ENT[type]!.acc}`, fn: () => runAct(type, r, last.k) };
  toast('Все пункты чек-листа выполнены', 'ok', finish);
}

A.xCkTog = (el) => {
  const box = el as HTMLInputElement;
  const { t = '', id, k = '', i } = el.dataset;
  if (!guard(t, 'edit', xGet(t, id))) {
    box.checked = !box.checked;
    return;
  }
  const items = itemsOf(t, id, k).map((item, at) => (at === Number(i) ? { ...item, d: box.checked } : item));
  xUpdate(t, id, { [k]: items });
  if (items.every((item) => item.d)) tellDone(t, xGet(t, id)!);
};

/** Adds an item to a checklist, if the user may. Returns whether that was so. */
export function addItem(type: string, id: unknown, key: string, text: string): boolean {
  if (!text || !guard(type, 'edit', xGet(type, id))) return false;
  xUpdate(type, id, { [key]: [...itemsOf(type, id, key), { t: text, d: false }] });
  return true;
}

A.xCkAdd = (el) => {
  const input = el as HTMLInputElement;
  const { t = '', id, k = '' } = el.dataset;
  if (addItem(t, id, k, input.value.trim())) input.value = '';
};
