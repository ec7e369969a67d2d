/*
 * Lets people choose one of several options, yes or no, or a colour. `select` draws radio buttons,
 * a picker or a plain list, depending on the field and the number of options; `bool` borrows its
 * radio buttons with 1 and 0 as values. The DOM gives back strings, so each `read` turns them into
 * what a record keeps.
 */
import { $, html, pill, sel } from '#kit';
import { about, asking } from '../about.ts';
import type { Kind } from '../kind.ts';
import { isLong, optionOf, xOpts } from '../options.ts';
import { picker } from './picked.ts';

/** One of the field's options: side by side with `seg`, else in a list, which has a search of its own once it is long. */
export const select: Kind<string | number> = {
  plain: (value, f, r) => optionOf(f, value, r)?.[1] ?? String(value),
  show(value, f, r) {
    // A value that isn't among the options is its own label and has no tone, so it shows as plain
    // text.
    const [, label = value, tone] = optionOf(f, value, r) ?? [];
    return tone ? pill(label, tone) : label;
  },
  edit(value = '', f, { id, r }) {
    const options = xOpts(f, r);
    const chosen = optionOf(f, value, r);
    // With more than six options `seg` no longer counts, and the field goes on to one of the
    // lists.
    if (f.seg && options.length <= 6)
      return html`<div class="seg" role="radiogroup" ${asking(f, id)}>${options.map(
        (option) =>
          html`<label><input type="radio" name="${id}" value="${option[0]}"${option[0] === chosen?.[0] && html` checked`}>${option[1]}</label>`,
      )}</div>`;
    if (isLong(options)) return picker(f, id, f.ph ?? 'Выберите', String(chosen?.[1] ?? value));
    // A value that is no longer among the options is still what the record holds.
    if (value !== '' && !chosen) options.unshift([value, String(value)]);
    // Where a record begins with a choice, none would tell nothing.
    if (value === '' || !(f.req || f.def)) options.unshift(['', f.ph ?? 'Не выбрано']);
    return sel(id, options, value, asking(f, id));
  },
  read(control, f, r) {
    // A chosen `option` matches `:checked` as well, but its `select` comes first in the document
    // and is the one found. Where `optionOf` knows the string, the option's own value is returned,
    // so a number doesn't end up as text.
    const value = $<HTMLInputElement>('select, :checked', control)?.value ?? '';
    return optionOf(f, value, r)?.[0] ?? value;
  },
};

export const bool: Kind<boolean> = {
  // The first option stands for yes and the second for no, so a field with options of its own has
  // to list them in that order.
  plain: (value, f) => xOpts(f)[value ? 0 : 1][1],
  show(value, f) {
    const [, label, tone] = xOpts(f)[value ? 0 : 1];
    return pill(label, tone);
  },
  edit(value, f, { id, r }) {
    // A value that isn't there yet becomes 0, so the radio buttons start with no.
    if (f.seg) return select.edit(value ? 1 : 0, f, { id, r });
    const labels = xOpts(f).map(([, label]) => html`<span>${label}</span>`);
    return html`<input type="checkbox" role="switch" class="sw" id="${id}" ${about(f, id)}${value && html` checked`}><label for="${id}">${labels}</label>`;
  },
  // A switch has no `value`, so when ticked it says "on", which is yes; unticked, nothing is found
  // and "0" stands in. A radio button says "0" for no itself.
  read: (control) => ($<HTMLInputElement>(':checked', control)?.value ?? '0') !== '0',
  none: () => false,
};

/**
 * The first colour is also what a new record gets when the field has no options.
 */
const PALETTE = [
  '#3346F0',
  '#0F766E',
  '#C2410C',
  '#A16207',
  '#6D28D9',
  '#BE185D',
  '#0369A1',
  '#15803D',
  '#B91C1C',
  '#334155',
];

export const color: Kind<string> = {
  show: (value) => html`<span class="color" role="img" aria-label="${value}" style="--color:${value}"></span>`,
  edit(value, f, { id, r }) {
    // A value that isn't among these colours, letter for letter, ticks none of them, and `read`
    // then returns an empty text.
    const colors = f.opts ? xOpts(f, r).map(([v]) => String(v)) : PALETTE;
    return html`<div class="colors" role="radiogroup" ${asking(f, id)}>${colors.map(
      (c) =>
        html`<input type="radio" class="color" name="${id}" value="${c}" style="--color:${c}" aria-label="Цвет ${c}"${c === value && html` checked`}>`,
    )}</div>`;
  },
  read: (control) => $<HTMLInputElement>(':checked', control)?.value ?? '',
  none: (f) => String(f.opts ? xOpts(f)[0]?.[0] : PALETTE[0]),
};
