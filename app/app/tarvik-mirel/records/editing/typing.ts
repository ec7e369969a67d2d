/*
 * Carries what a person types from a control into its form. An input event reads the control into
 * form.entered and clears its error; a change event redraws the control from the form and checks
 * the value, so it relies on input having stored that value first. Both then call xWhen, since
 * other fields may depend on it, and report to the form's changed.
 */
import type { AnyField } from '../descriptor/field.ts';
import { isEmpty } from '../fields/empty.ts';
import { KIND } from '../fields/kinds.ts';
import { xCheck } from './check.ts';
import { remask, stepOverMask } from './mask.ts';
import { sayBelow } from './message.ts';
import { type Form, fieldOf, formOf, redraw, xRead, xWhen } from './state.ts';

/** The control that an event happened in, with its form and field. */
function at(event: Event): [HTMLElement, Form, AnyField] | undefined {
  const control = (event.target as Element).closest<HTMLElement>('[data-fk]');
  const form = formOf(control);
  // Kinds without read are left out: the listeners here ignore their events.
  return control && form && KIND[fieldOf(form, control).t].read ? [control, form, fieldOf(form, control)] : undefined;
}

document.addEventListener('beforeinput', (event) => {
  // Deletions by word or line have other input types and go ahead untouched.
  const found = /^deleteContent(Back|For)ward$/.exec(event.inputType) && at(event);
  if (found && KIND[found[2].t].mask)
    stepOverMask(event.target as HTMLInputElement, event.inputType.endsWith('Backward'));
});

document.addEventListener('input', (event) => {
  const found = at(event);
  if (!found) return;
  const [control, form, f] = found;
  const kind = KIND[f.t];
  const input = event.target as HTMLInputElement;
  // Masked before the read, so that the form stores the masked text.
  if (kind.mask) remask(input, kind.mask);
  kind.typed?.(control, f);
  const value = kind.read!(control, f, { ...form.first, ...form.entered });
  form.entered[f.k] = value;
  control.closest('.filled')?.classList.remove('filled');
  sayBelow(control, f, '', isEmpty(value) ? '' : kind.remark?.(value, f, input.value));
  xWhen(form);
  form.changed?.(f.k, false);
});

/** A value that is complete is shown as it will be kept, and checked at once; only what is missing may wait. */
document.addEventListener('change', (event) => {
  const found = at(event);
  if (!found) return;
  const [control, form, f] = found;
  redraw(form, control);
  // Unlike form.entered, these values are tidied and lack hidden fields.
  const values = xRead(form);
  sayBelow(control, f, isEmpty(values[f.k]) ? '' : xCheck(f, values[f.k], values, form));
  xWhen(form);
  form.changed?.(f.k, (event.target as Element).matches('select, [type=checkbox], [type=radio]'));
});
