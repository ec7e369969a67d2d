import { A, menuHTML, openPop, POP, plural, toast } from '#kit';
import type { AnyField, Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { xCheckOne } from '../../editing/check.ts';
import { guard } from '../../engine/allow.ts';
import { idOf } from '../../engine/lookup.ts';
import { xEnterAll } from '../../engine/operations/enter.ts';
import { xEq } from '../../engine/plain.ts';
import { asksMore, leadsTo } from '../../engine/process.ts';
import { chosenValue, xOpts } from '../../fields/options.ts';
import { xDatePop } from '../../pickers/calendar.ts';
import { xPickItems } from '../../pickers/items.ts';
import { xPickOpen } from '../../pickers/picker.ts';
import type { List } from '../pipeline/list.ts';
import { xl } from '../state.ts';
import { selected } from './selected.ts';

/** The fields that can be set in several records at once. */
export const bulkFields = (type: string): AnyField[] =>
  ENT[type]!.fields.filter(
    ({ t, ro, calc, createOnly, form, bulk }) =>
      !ro &&
      !calc &&
      !createOnly &&
      form !== false &&
      bulk !== false &&
      ['select', 'user', 'biz', 'bool', 'date', 'ref'].includes(t),
  );

A.xlBulkSet = (button) => {
  const type = button.dataset.t!;
  const items = bulkFields(type).map(({ k, l }) => ({ label: l, a: 'xlBulkField', data: { t: type, k } }));
  openPop(button, menuHTML([{ head: 'Изменить у выбранных' }, ...items]), { w: 240 });
};

/** Asks for a field's value at the anchor, and sets it in all selected records. */
export function xlBulkField(t: string, k: string, anchor: HTMLElement): unknown {
  const f = ENT[t]!.F[k]!;
  const set = (value: unknown) => bulkSet(t, f, value);
  if (f.t === 'date') return xDatePop(anchor, '', set, 'own');
  if (f.t !== 'select' && f.t !== 'bool') return xPickOpen(anchor, { items: xPickItems(f, {}, t), onPick: set });
  const { status } = ENT[t]!;
  const isAsked = (v: unknown) => status?.k === k && asksMore(t, v);
  const options = xOpts(f);
  const items = options.map(([v, label]) => ({ label, a: 'xlBulkValue', data: { t, k, v }, disabled: isAsked(v) }));
  const why = 'Статусы, для которых нужны подробности, меняются по одной записи';
  const menu = [{ head: f.l }, ...items, ...(options.some(([v]) => isAsked(v)) ? ['sep' as const, { head: why }] : [])];
  return openPop(anchor, menuHTML(menu), { w: 240 });
}

A.xlBulkField = ({ dataset: { t = '', k = '' } }) => xlBulkField(t, k, POP!.anchor);

A.xlBulkValue = ({ dataset: { t = '', k = '', v = '' } }) => {
  const f = ENT[t]!.F[k]!;
  bulkSet(t, f, chosenValue(f, v));
};

/** Whether a person may give the record this value, as in its form; a status is reached only by the allowed changes. */
function allowed(type: string, f: AnyField, r: Row, value: unknown): boolean {
  if (xEq(r[f.k], value)) return true;
  if (f.k === ENT[type]!.status?.k && !leadsTo(type, r, String(value))) return false;
  return (f.when?.({ ...r, [f.k]: value }) ?? true) && !xCheckOne(type, r, f, value);
}

/**
 * Sets a field in all selected records of a list that may have that value. `said` puts into words how many have changed,
 * and how many may not.
 */
export function changeSelected(
  list: List,
  f: AnyField,
  value: unknown,
  said: (changed: number, barred: number) => string,
): void {
  const { type } = list;
  if (!guard(type, 'edit')) return;
  const rows = selected(list);
  let barred = 0;
  // One record may take what the next one would have needed.
  function* entries(): Generator<[string, Row]> {
    for (const r of rows)
      if (allowed(type, f, r, value)) yield [idOf(type, r), { [f.k]: value }];
      else barred++;
  }
  const n = xEnterAll(type, f.k, entries(), (changed) => said(changed, barred), { quiet: rows.length > 1 });
  if (!n) toast(said(0, barred), barred ? 'warn' : 'info');
}

/** The same for the list on the screen, in its words. */
const bulkSet = (type: string, f: AnyField, value: unknown): void =>
  changeSelected(xl(type), f, value, (n, barred) => {
    const skipped = barred ? `, ${barred} ${plural(barred, 'пропущена', 'пропущены', 'пропущено')}` : '';
    const changed = n
      ? `«${f.l}» изменено у ${n} ${plural(n, 'записи', 'записей', 'записей')}`
      : 'Ничего не изменилось';
    return changed + skipped;
  });
