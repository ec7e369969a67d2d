import { $, A, html, type Markup, open, place, type Tone, textLink } from '#kit';
import { sayBelow } from '../editing/message.ts';
import { controlOf, controls, type Form, fieldOf, formOf } from '../editing/state.ts';

/** Says something above the fields of a form, or takes it away. */
export function summarize(form: Form, tone: Tone, text?: Markup): void {
  const note = $('.form > .note', form.root);
  if (!note) return;
  note.hidden = !text;
  note.className = `note ${text ? tone : ''}`;
  place(note, html`<div>${text}</div>`);
  note.scrollIntoView({ block: 'nearest' });
}

/** Shows what is wrong at the fields and, with links to them, above; the first of them gets the focus. */
export function xShowErrs(form: Form, wrong: Record<string, string>, focus = true): void {
  for (const control of controls(form)) {
    const f = fieldOf(form, control);
    const remark = f.k in form.entered ? undefined : form.remarks?.[f.k];
    sayBelow(control, f, wrong[f.k] && [wrong[f.k], remark].filter(Boolean).join('. '), remark);
  }
  const keys = Object.keys(wrong);
  const links = keys.map((k, i) => html`${i > 0 && ', '}${textLink(form.fields[k]?.l ?? k, { a: 'xFocusF', k })}`);
  summarize(form, 'err', keys.length ? html`Проверьте ${keys.length > 1 ? 'поля' : 'поле'}: ${links}` : undefined);
  if (!keys.length || !focus) return;
  focusField(form, keys[0]);
  shake(form.root);
}

/** Says to the eye that a dialog won't go on. */
export const shake = (dialog: HTMLElement): unknown =>
  dialog.animate({ translate: ['0', '-6px', '6px', '-3px', '0'] }, 180);

/** Brings a field into view, also where it is folded. */
export function showField(form: Form, key: string): HTMLElement | null {
  const control = controlOf(form, key);
  control?.closest('details')?.setAttribute('open', '');
  control?.scrollIntoView({ block: 'center' });
  return control;
}

/** The same, and puts the cursor into it. */
function focusField(form: Form, key: string): void {
  const control = showField(form, key);
  if (control) $(':is(input, select, textarea, button):enabled', control)?.focus({ preventScroll: true });
}

/**
 * Puts the cursor where the person will begin: into the wanted field, or the first that is typed in or chosen from. A day
 * that is proposed there mostly stays.
 */
export const focusFirst = open((form: Form, key?: string): void => {
  if (key) {
    focusField(form, key);
    if (document.activeElement instanceof HTMLInputElement) document.activeElement.select();
    return;
  }
  const proposed = '[value]:not([value=""]):has(+ [data-a=xDateOpen])';
  const typed = `input:not([type=radio], [type=range], [type=password], [readonly], ${proposed})`;
  $(`.fields :is(${typed}, select, textarea, .pick):enabled`, form.root)?.focus();
});

A.xFocusF = (el) => {
  const form = formOf(el);
  if (form) focusField(form, el.dataset.k!);
};
