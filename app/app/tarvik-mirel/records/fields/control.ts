import { html, type Markup, noteId, type Piece } from '#kit';
import type { AnyField, Row } from '../descriptor/field.ts';
import { isEmpty } from './empty.ts';
import { KIND } from './kinds.ts';

let forms = 0;

/** The id of a new form, which makes the ids of its controls unique on the page. */
export const formId = (): string => `xf${++forms}`;

/** What stands inside a control. */
export const insideCtl = (f: AnyField, value: unknown, r: Row, form: string): Markup =>
  KIND[f.t].edit(value ?? undefined, f, { id: `${form}-${f.k}`, r });

/**
 * The control that edits a field. `r` is the record, or the values of the form so far.
 * It works once `startForm` has been told of the element that holds it.
 */
export const xCtl = (f: AnyField, value: unknown, r: Row, form: string): Markup =>
  html`<fieldset class="ctl" role="none" data-fk="${f.k}" data-ft="${f.t}"${f.ro && html` disabled`}>${insideCtl(f, value, r, form)}</fieldset>`;

/** Whether somebody has to fill it in. What was chosen from a list is only exchanged, never left empty again. */
const asksFor = ({ req, ro, t }: AnyField, value: unknown): boolean =>
  !!req && !ro && (isEmpty(value) || !['select', 'color', 'biz', 'user', 'ref'].includes(t));

/** What stands below the field as long as there is nothing else to say. */
export const hintOf = ({ hint }: AnyField): Piece => (typeof hint === 'function' ? hint() : hint);

/** The whole field: label, control, and below it the place of the hint, remarks and errors. */
export function xFld(f: AnyField, value: unknown, r: Row, form: string): Markup {
  const wide = f.w === 2 || KIND[f.t].wide;
  const counted = f.max && (f.t === 'text' || f.t === 'textarea');
  const id = `${form}-${f.k}`;
  return html`<div class="field ${wide && 'wide'}" data-wrap="${f.k}">
    <label class="fl" for="${id}">${f.l}${asksFor(f, value) && html` <i>*</i>`}${
      counted && html`<small>${String(value ?? '').length}/${f.max}</small>`
    }</label>
    ${xCtl(f, value, r, form)}
    <div class="fh" id="${noteId(id)}" role="status">${hintOf(f)}</div>
  </div>`;
}
