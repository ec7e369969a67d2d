import { $, html, place } from '#kit';
import type { AnyField } from '../descriptor/field.ts';

/** Says below a control what is wrong with it, or else a remark, or else the field's hint. */
export function say(control: HTMLElement, f: AnyField, wrong = '', remark = ''): void {
  $('input, select, textarea, button', control)!.ariaInvalid = wrong ? 'true' : null;
  const field = control.closest('[data-wrap]');
  if (!field) return;
  field.classList.toggle('err', !!wrong);
  place($('.fh', field)!, html`${wrong || remark || f.hint}`);
}
