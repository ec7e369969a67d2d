import type { AnyField, FormState, Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { lacking } from '../engine/figures/limits.ts';
import { isIdFree } from '../engine/ids.ts';
import { idOf, xGet } from '../engine/lookup.ts';
import { xEq } from '../engine/plain.ts';
import { askedBy, noWay } from '../engine/process.ts';
import { taken } from '../engine/taken.ts';
import { isEmpty } from '../fields/empty.ts';
import { fixedFault } from '../fields/fixed.ts';
import { KIND } from '../fields/kinds.ts';
import { controls, type Form, fieldOf, isShown, xRead } from './state.ts';

/** Says when a record can't get the id that is typed, since a deleted one may come back with it. */
const spent = ({ k, uniq }: AnyField, value: unknown, { t, id }: FormState): string =>
  uniq && k === ENT[t]?.key && String(value) !== id && !isIdFree(t, String(value))
    ? 'Занято: возможно, записью в корзине'
    : '';

/** What is wrong with a value, in words that say what to do; empty when it will do. */
export function xCheck(f: AnyField, value: unknown, values: Row, form: FormState): string {
  const { check, missing = 'Заполните поле' } = KIND[f.t];
  if (isEmpty(value)) {
    const req = f.req || askedBy(form.t, values, f.k);
    return req === true ? missing : req || '';
  }
  return (
    check?.(value, f) || taken(f, value, form.t, form.id) || f.check?.(value, values, form) || spent(f, value, form)
  );
}

/** What the type says of all values together, by field, and whether others have what the record would take from them. */
function checkAll(type: string, values: Row, form: FormState): Partial<Record<string, string>> {
  const { check, takes, prep } = ENT[type]!;
  const wrong = check?.(values, form) ?? {};
  if (!takes || wrong[takes]) return wrong;
  const before = xGet(type, form.id) ?? {};
  const r = structuredClone({ ...before, ...values });
  const changes = Object.keys(values).map((k) => ({ k, from: before[k], to: values[k] }));
  prep?.(
    r,
    form.id ? 'update' : 'create',
    changes.filter(({ from, to }) => !xEq(from, to)),
  );
  return { ...wrong, [takes]: lacking(type, [form.id], [r]) };
}

/** What is wrong with a record once it has another value in one field. What was wrong before doesn't count. */
export function xCheckOne(type: string, r: Row, f: AnyField, value: unknown): string {
  const fault = fixedFault(f, r);
  if (fault) return fault;
  const values = { ...r, [f.k]: value };
  const form: FormState = { t: type, id: idOf(type, r), mode: 'edit' };
  const known = checkAll(type, r, form);
  const upset = Object.entries(checkAll(type, values, form)).find(([k, message]) => message && message !== known[k]);
  return xCheck(f, value, values, form) || upset?.[1] || '';
}

/** What is wrong with the values of a form, by field. */
export function xValidate(form: Form): Record<string, string> {
  const values = xRead(form);
  const wrong: Record<string, string | undefined> = {};
  for (const control of controls(form)) {
    const f = fieldOf(form, control);
    if (isShown(control) && !f.ro) wrong[f.k] = xCheck(f, values[f.k], values, form);
  }
  const { status } = ENT[form.t] ?? {};
  if (status && form.id && status.k in form.entered)
    wrong[status.k] ||= noWay(form.t, xGet(form.t, form.id) ?? form.first, String(form.entered[status.k]));
  if (ENT[form.t])
    for (const [key, message] of Object.entries(checkAll(form.t, values, form))) wrong[key] = message || wrong[key];
  return Object.fromEntries(Object.entries(wrong).filter((entry): entry is [string, string] => !!entry[1]));
}
