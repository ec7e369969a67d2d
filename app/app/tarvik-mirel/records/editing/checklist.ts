import type { CheckItem } from '#data';
import { A, toast } from '#kit';
import { guard } from '../engine/allow.ts';
import { xGet } from '../engine/lookup.ts';
import { xUpdate } from '../engine/operations/update.ts';

// A checklist that is worked through where it is shown, without a form.

const itemsOf = ({ dataset: { t = '', id, k = '' } }: HTMLElement) => (xGet(t, id)?.[k] ?? []) as CheckItem[];

A.xCkTog = (el) => {
  const box = el as HTMLInputElement;
  const { t = '', id, k = '', i } = el.dataset;
  if (!guard(t, 'edit', xGet(t, id))) {
    box.checked = !box.checked;
    return;
  }
  const items = itemsOf(el).map((item, at) => (at === Number(i) ? { ...item, d: box.checked } : item));
  xUpdate(t, id, { [k]: items });
  if (items.every((item) => item.d)) toast('Все пункты чек-листа выполнены');
};

A.xCkAdd = (el) => {
  const input = el as HTMLInputElement;
  const text = input.value.trim();
  const { t = '', id, k = '' } = el.dataset;
  if (!text || !guard(t, 'edit', xGet(t, id))) return;
  input.value = '';
  xUpdate(t, id, { [k]: [...itemsOf(el), { t: text, d: false }] });
};
