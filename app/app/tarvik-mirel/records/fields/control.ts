import { html, type Markup } from '#kit';
import type { AnyField, Row } from '../descriptor/field.ts';

let forms = 0;

/** The id of a new form, which makes the ids of its controls unique on the page. */
export const formId = (): string => `xf${++forms}`;

/** The control that edits a field. `r` is the record, or the values of the form so far. */
export const xCtl = (f: AnyField, value: unknown, _r: Row, form: string): Markup =>
  html`<input class="inp" id="${form}-${f.k}" data-fk="${f.k}" value="${String(value ?? '')}">`;

/** The whole field: label, control, message, hint. */
export const xFld = (f: AnyField, value: unknown, r: Row, form: string): Markup =>
  html`<div class="field" data-wrap="${f.k}"><label class="fl" for="${form}-${f.k}">${f.l}</label>${xCtl(f, value, r, form)}</div>`;
