import type { AnyField, FormState, Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { idOf, xTitle } from '../engine/lookup.ts';
import { noWay } from '../engine/process.ts';
import { isEmpty } from '../fields/empty.ts';
import { KIND } from '../fields/kinds.ts';
import { controls, type Form, fieldOf, isShown, xRead } from './state.ts';

const plain = (value: unknown): string => String(value).trim().toLowerCase();

/** Says which record has the value already. */
export const takenBy = (t: string, other: Row): string => `Уже есть: «${xTitle(t, other)}»`;

/** The message when another record of the type has the value already. */
function taken(f: AnyField, value: unknown, { t, id }: FormState): string | undefined {
  const other = ENT[t]?.rows().find((r) => plain(r[f.k]) === plain(value) && idOf(t, r) !== String(id));
  return other && takenBy(t, other);
}

/** What is wrong with a value, in words that say what to do; empty when it will do. */
export function xCheck(f: AnyField, value: unknown, values: Row, form: FormState): string {
  const { check, missing = 'Заполните поле' } = KIND[f.t];
  if (isEmpty(value)) return f.req ? missing : '';
  return check?.(value, f) || (f.uniq && taken(f, value, form)) || f.check?.(value, values, form) || '';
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
    wrong[status.k] ||= noWay(form.t, form.first, String(form.entered[status.k]));
  for (const [key, message] of Object.entries(ENT[form.t]?.check?.(values, form) ?? {}))
    wrong[key] = message || wrong[key];
  return Object.fromEntries(Object.entries(wrong).filter((entry): entry is [string, string] => !!entry[1]));
}
