import { $, $$, patch } from '#kit';
import type { AnyField, FormState, Row } from '../descriptor/field.ts';
import { askedBy } from '../engine/process.ts';
import { insideCtl } from '../fields/control.ts';
import { KIND } from '../fields/kinds.ts';
import { sayBelow } from './message.ts';

/** Fields that are being edited together: the form of a record, a dialog, one cell of a list. */
export interface Form extends FormState {
  /** The element that holds the controls, and the id that they were drawn with. */
  root: HTMLElement;
  fid: string;
  fields: Record<string, AnyField | undefined>;
  /** What the fields hold at first: the record, or what a new one starts with. */
  first: Row;
  /** What the person has entered since. What isn't here was left as it was. */
  entered: Row;
  /** What the person should know of some fields, by their keys, until they enter something there. */
  remarks?: Record<string, string>;
  /** Hears of every change: `chosen` says that the person has made a choice, and not typed something. */
  changed?(key: string, chosen: boolean): void;
  /** What Enter does once a value is complete. */
  submit?(): void;
}

const forms = new WeakMap<Element, Form>();

/** Sets the controls that were placed in an element to work. From then on the form knows what is entered in them. */
export function startForm<F extends Omit<Form, 'entered'>>(options: F): F & Form {
  const form = { ...options, entered: {} };
  forms.set(form.root, form);
  xWhen(form);
  return form;
}

/** The form that an element belongs to. */
export function formOf(el: Element | null): Form | undefined {
  for (let at = el; at; at = at.parentElement) if (forms.has(at)) return forms.get(at);
}

export const controls = (form: Form): HTMLElement[] => $$('[data-fk]', form.root);

export const controlOf = (form: Form, key: string): HTMLElement | null =>
  $(`[data-fk="${CSS.escape(key)}"]`, form.root);

export const fieldOf = (form: Form, control: HTMLElement): AnyField => form.fields[control.dataset.fk!]!;

/** What a field holds now, finished or not. */
export const current = ({ entered, first }: Form, key: string): unknown => (key in entered ? entered : first)[key];

/** Whether the field exists with the present values. */
export const isShown = (control: HTMLElement): boolean => !control.closest('[data-wrap][hidden]');

/** All values as they stand on the page, unfinished ones among them. */
const present = (form: Form): Row => ({ ...form.first, ...form.entered });

/** The record as it would be with what is entered now. */
export function xRead(form: Form): Row {
  const values = present(form);
  for (const control of controls(form)) {
    const { k, t } = fieldOf(form, control);
    if (!isShown(control)) delete values[k];
    else if (k in form.entered) values[k] = KIND[t].tidy?.(values[k]) ?? values[k];
  }
  return values;
}

/** The value of one control, as the record will keep it. */
export const xReadOne = (control: HTMLElement): unknown => xRead(formOf(control)!)[control.dataset.fk!];

/**
 * Brings all controls in line with the present values: shows and hides fields, marks those that the status asks for,
 * renews options and totals.
 */
export function xWhen(form: Form): void {
  const values = present(form);
  for (const control of controls(form)) {
    const f = fieldOf(form, control);
    const field = control.closest<HTMLElement>('[data-wrap]');
    if (f.when && field) field.hidden = !f.when(values);
    if (field?.hidden) {
      delete values[f.k];
      continue;
    }
    if (typeof f.opts === 'function' && !control.contains(document.activeElement)) redraw(form, control);
    KIND[f.t].follow?.(control, values, form.t);
    if (field && !f.req && !f.ro) {
      const isAsked = !!askedBy(form.t, values, f.k);
      field.classList.toggle('asked', isAsked);
      $('[aria-describedby]', control)!.ariaRequired = isAsked ? 'true' : null;
    }
  }
  // A section none of whose fields exist now has nothing to head.
  for (const section of $$('.form > section', form.root)) section.hidden = !$('.field:not([hidden])', section);
}

/** Makes a control show what the form knows. The focus stays in it. */
export function redraw(form: Form, control: HTMLElement): void {
  const f = fieldOf(form, control);
  const values = present(form);
  patch(control, insideCtl(f, values[f.k], values, form.fid));
  // What a person typed or chose doesn't stand in the markup, so the patch can't see it.
  for (const el of $$<HTMLInputElement>('input, textarea', control))
    if (el.value !== el.defaultValue) el.value = el.defaultValue;
  for (const option of $$<HTMLOptionElement>('option', control)) option.selected = option.defaultSelected;
  if (control.closest('.err')) $('[aria-describedby]', control)!.ariaInvalid = 'true';
}

/** Proposes other values than at first. What the person has entered stays. */
export function propose(form: Form, values: Row): void {
  Object.assign(form.first, values);
  for (const k in values) if (!(k in form.entered)) redraw(form, controlOf(form, k)!);
}

/** Gives a field a value, as if the person had entered it. */
export function xSet(form: Form, key: string, value: unknown): void {
  form.entered[key] = value;
  const control = controlOf(form, key);
  if (control) {
    redraw(form, control);
    sayBelow(control, fieldOf(form, control));
  }
  xWhen(form);
  form.changed?.(key, true);
}
