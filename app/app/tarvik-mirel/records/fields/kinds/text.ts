import { $, html, inp, type Markup, plural, txa } from '#kit';
import type { AnyField } from '../../descriptor/field.ts';
import { asking } from '../about.ts';
import type { Kind } from '../kind.ts';

/** An input for a line of text. `type` is that of the input element. */
export const line = (value: unknown, f: AnyField, id: string, type = 'text', more?: Markup): Markup =>
  inp(
    id,
    f.ph,
    String(value ?? ''),
    type,
    html`autocomplete="off" ${f.max && html`maxlength="${f.max}"`} ${asking(f, id)} ${more}`,
  );

export const typedText = (control: HTMLElement): string =>
  $<HTMLInputElement>('input, textarea', control)!.value.trim();

const length = (value: string, { max }: AnyField) =>
  max && value.length > max ? `Не длиннее ${max} ${plural(max, 'символа', 'символов', 'символов')}` : undefined;

export const text: Kind<string> = {
  edit: (value, f, { id }) => line(value, f, id),
  read: typedText,
  check: length,
};

export const textarea: Kind<string> = {
  wide: true,
  show: (value) => html`<span class="prose">${value}</span>`,
  // It takes more than fits: of a long text that is pasted, nothing gets lost unseen.
  edit: (value, f, { id }) => txa(id, f.ph, value, f.rows, asking(f, id)),
  read: typedText,
  check: length,
};

export const code: Kind<string> = {
  wide: true,
  show: (value) => html`<code>${value.slice(0, 80)}</code>`,
  edit: (value, f, { id }) => txa(id, f.ph, value, f.rows ?? 5, html`spellcheck="false" ${asking(f, id)}`),
  read: typedText,
};
