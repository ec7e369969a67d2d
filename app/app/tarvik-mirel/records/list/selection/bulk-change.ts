import { A, menuHTML, openPop, POP, plural, toast } from '#kit';
import type { AnyField, Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { idOf } from '../../engine/lookup.ts';
import { xUpdate } from '../../engine/operations.ts';
import { xEq } from '../../engine/plain.ts';
import { leadsTo } from '../../engine/process.ts';
import { undoToast } from '../../engine/undo.ts';
import { optionOf, xOpts } from '../../fields/options.ts';
import { xDatePop } from '../../pickers/calendar.ts';
import { xPickItems } from '../../pickers/items.ts';
import { xPickOpen } from '../../pickers/picker.ts';
import { selected } from './selected.ts';

/** The fields that can be set in several records at once. */
const fieldsOf = (type: string): AnyField[] =>
  ENT[type]!.fields.filter(
    ({ t, ro, calc, form, bulk }) =>
      !ro && !calc && form !== false && bulk !== false && ['select', 'user', 'biz', 'bool', 'date', 'ref'].includes(t),
  );

A.xlBulkSet = (button) => {
  const type = button.dataset.t!;
  const items = fieldsOf(type).map(({ k, l }) => ({ label: l, a: 'xlBulkField', data: { t: type, k } }));
  if (items.length) openPop(button, menuHTML([{ head: 'Изменить у выбранных' }, ...items]), { w: 240 });
  else toast('Нет полей для массового изменения', 'info');
};

/** Asks for a field's value at the anchor, and sets it in all selected records. */
export function xlBulkField(t: string, k: string, anchor: HTMLElement): unknown {
  const f = ENT[t]!.F[k]!;
  const set = (value: unknown) => bulkSet(t, f, value);
  if (f.t === 'date') return xDatePop(anchor, '', set);
  if (f.t !== 'select' && f.t !== 'bool') return xPickOpen(anchor, { items: xPickItems(f, {}, t), onPick: set });
  const items = xOpts(f).map(([v, label]) => ({ label, a: 'xlBulkValue', data: { t, k, v } }));
  return openPop(anchor, menuHTML([{ head: f.l }, ...items]), { w: 240 });
}

A.xlBulkField = ({ dataset: { t = '', k = '' } }) => xlBulkField(t, k, POP!.anchor);

A.xlBulkValue = ({ dataset: { t = '', k = '', v } }) => {
  const f = ENT[t]!.F[k]!;
  bulkSet(t, f, f.t === 'bool' ? v === '1' : optionOf(f, v)?.[0]);
};

/** Whether a person may give the record this value: a status is reached only by the allowed changes. */
function allowed(type: string, f: AnyField, r: Row, value: unknown): boolean {
  const { status } = ENT[type]!;
  if (status?.k !== f.k || r[f.k] === value) return true;
  const to = String(value);
  return leadsTo(type, r, to) && !status.need?.[to];
}

/** Sets a field in all selected records; one undo takes it back in all that still have it so. */
function bulkSet(type: string, f: AnyField, value: unknown): void {
  const set = (r: Row, to: unknown) => xUpdate(type, idOf(type, r), { [f.k]: to })?.length;
  const changed: { r: Row; from: unknown; to: unknown }[] = [];
  let barred = 0;
  for (const r of selected(type)) {
    const from = r[f.k];
    if (!allowed(type, f, r, value)) barred++;
    else if (set(r, value)) changed.push({ r, from, to: r[f.k] });
  }
  const skipped = barred ? `, ${barred} ${plural(barred, 'пропущена', 'пропущены', 'пропущено')}` : '';
  undoToast(
    `«${f.l}» изменено у ${changed.length} ${plural(changed.length, 'записи', 'записей', 'записей')}${skipped}`,
    () => {
      const back = changed.filter(({ r, to }) => xEq(r[f.k], to));
      for (const { r, from } of back) set(r, from);
      if (back.length === changed.length) toast('Изменения отменены', 'info');
      else toast(`Отменено у ${back.length} из ${changed.length}: остальные уже изменились`, 'warn');
    },
  );
}
