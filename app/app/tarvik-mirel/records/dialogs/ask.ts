import { $, A, btn, closeModal, html, Markup, type Modal, openModal, type Piece } from '#kit';
import type { AnyField, FieldOptions, FieldType, Row } from '../descriptor/field.ts';
import { xValidate } from '../editing/check.ts';
import { type Form, startForm, xRead } from '../editing/state.ts';
import { formId, xFld } from '../fields/control.ts';
import { defaultOf, emptyOf } from '../fields/empty.ts';
import { focusFirst, xShowErrs } from '../form/errors.ts';
import { guardFields, isUnsaved } from '../form/guard.ts';

/** A field of a dialog; it belongs to no record type, so its value may be of any. */
// biome-ignore lint/suspicious/noExplicitAny: a caller knows the types of the fields that it asks for.
type Asked<K extends string> = FieldOptions<any, any> & { k: K; t?: FieldType };

export interface AskOptions<K extends string> {
  title: Piece;
  sub?: Piece;
  size?: 'sm' | 'lg' | 'xl';
  /** Stands above the fields. */
  text?: Piece;
  /** Markup among them stands where it is. What people choose there is read from the dialog, which `xAsk` returns. */
  fields: readonly (Asked<K> | Markup)[];
  /** The record that the question is about, for fields that look at it. */
  r?: Row;
  /** The label of the button that confirms. */
  ok?: string;
  danger?: boolean;
  /** Gets the values once they are right and the dialog is closed. */
  // biome-ignore lint/suspicious/noExplicitAny: as above.
  onOk(values: Record<K, any>): void;
}

/** Asks for a few values in a small dialog, with the fields and checks of forms. */
export function xAsk<K extends string>({
  title,
  sub,
  size = 'sm',
  text,
  r,
  ok = 'Готово',
  danger,
  onOk,
  fields: asked,
}: AskOptions<K>): Modal {
  const parts = asked.map((f) => (f instanceof Markup ? f : ({ t: 'text', ...f } as AnyField)));
  const fields = parts.filter((f): f is AnyField => !(f instanceof Markup));
  const first: Row = { ...r };
  for (const f of fields) first[f.k] = defaultOf(f, first) ?? emptyOf(f);
  const fid = formId();
  const root = openModal({
    title,
    sub,
    size,
    noFocus: true,
    body: html`${text && html`<p>${text}</p>`}<div class="fields">${parts.map((f) => (f instanceof Markup ? f : xFld(f, first[f.k], first, fid)))}</div>`,
    foot: html`${btn('Отмена', { a: 'closeModal' })}${btn(ok, { cls: danger ? 'pri dangerfill' : 'pri', a: 'xAskOk' })}`,
    onSubmit() {
      const wrong = xValidate(form);
      xShowErrs(form, wrong);
      if (Object.keys(wrong).length) return;
      const values = xRead(form);
      closeModal(true);
      onOk(Object.fromEntries(fields.map((f) => [f.k, values[f.k]])) as Record<K, unknown>);
    },
  });
  const form: Form = startForm({
    t: '',
    mode: 'create',
    root,
    fid,
    fields: Object.fromEntries(fields.map((f) => [f.k, f])),
    first,
    // The rights are asked again where a button is pressed.
    submit: () => $('[data-a=xAskOk]', root)!.click(),
  });
  // A single word is soon typed again.
  if (fields.length > 1 || fields[0]?.t === 'textarea') guardFields(root, () => isUnsaved(form));
  const choice = $('.fields > :first-child [type=radio]', root);
  if (choice) choice.focus();
  else focusFirst(form, fields.find(({ ro }) => !ro)?.k);
  return root;
}

A.xAskOk = (el) => el.closest<Modal>('.modal')?.onSubmit?.();
