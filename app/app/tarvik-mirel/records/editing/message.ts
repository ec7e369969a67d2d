import { $, html, patch } from '#kit';
import type { AnyField } from '../descriptor/field.ts';
import { hintOf } from '../fields/control.ts';

/** Says below a control what is wrong with it, or else a remark, or else the field's hint; and above, how long the text is. */
export function sayBelow(control: HTMLElement, f: AnyField, wrong = '', remark = ''): void {
  // What the message belongs to: an input, or a group of them.
  $('[aria-describedby]', control)!.ariaInvalid = wrong ? 'true' : null;
  const field = control.closest('[data-wrap]');
  if (!field) return;
  field.classList.toggle('err', !!wrong);
  // It is read out when it changes, so it is left alone while it says the same.
  patch($('.fh', field)!, html`${wrong || remark || hintOf(f)}`);
  const length = $('.fl > small', field);
  if (!length) return;
  const { value } = $<HTMLInputElement>('input, textarea', control)!;
  length.textContent = `${value.length}/${f.max}`;
  length.classList.toggle('warn', value.length > f.max! * 0.9);
}
