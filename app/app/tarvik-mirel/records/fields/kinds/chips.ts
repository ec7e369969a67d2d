/*
 * Shows lists of people and of words as chips in a box, and keeps what is chosen in the chips
 * themselves: `chipsOf` reads it back from their `data-v`. The input for people is readonly and
 * their kind has no `read`, so it changes by actions only. Tags are also read from the input,
 * where a word may still stand without a chip.
 */
import { $, $$, av, avs, html, ibtn, type Markup, mobileOn, tag } from '#kit';
import type { AnyField } from '../../descriptor/field.ts';
import { asking } from '../about.ts';
import type { Kind } from '../kind.ts';

/**
 * `data-v` is the value that `chipsOf` returns; the visible text only repeats it. The button to
 * remove a chip is no stop for Tab.
 */
const chip = (value: string, face?: Markup): Markup =>
  html`<span class="chip" data-v="${value}">${face}${value}${ibtn('x', 'xChipDel', `Убрать ${value}`, { cls: 'ghost xs', s: 12, attrs: html`tabindex="-1"` })}</span>`;

const box = (f: AnyField, chips: readonly Markup[], input: Markup): Markup =>
  html`<div class="inp box" role="group" aria-label="${f.l}" data-a="xTagsFocus">${input}<span>${chips}</span></div>`;

/** The words or people that stand in a box. */
export const chipsOf = (control: HTMLElement): string[] => $$('.chip', control).map((el) => el.dataset.v!);

/**
 * Once a chip is there, no placeholder stands beside it. A field's own `ph` wins over the usual
 * text, even an empty one.
 */
const invitation = (values: readonly string[], f: AnyField, text: string): string =>
  values.length ? '' : (f.ph ?? text);

/** Several people. */
export const users: Kind<string[]> = {
  plain: (names) => names.join(', '),
  show: (names, _f, _r, { s = 22 }) => avs(names, s),
  // The input itself stays empty, so the names are also given to `asking`, which puts them into
  // its `aria-label`.
  edit: (names = [], f, { id }) =>
    box(
      f,
      names.map((name) => chip(name, av(name, 18))),
      html`<input id="${id}" readonly ${asking(f, id, names.join(', '))} placeholder="${invitation(names, f, 'Добавить людей')}">`,
    ),
  none: () => [],
};

/** Words of one's own. A word that is still being typed counts, too. The phone asks for them in a sheet, and shows no keyboard here. */
export const tags: Kind<string[]> = {
  plain: (words) => words.join(', '),
  show: (words) => html`<span class="tags">${words.map(tag)}</span>`,
  edit: (words = [], f, { id }) =>
    box(
      f,
      words.map((word) => chip(word)),
      html`<input id="${id}" data-add${mobileOn() && html` inputmode="none"`} ${asking(f, id, words.join(', '))} autocomplete="off" placeholder="${invitation(words, f, 'Добавить тег')}">`,
    ),
  read(control) {
    // Commas and semicolons both part words, and the set drops repeats, chips first: a chip "b"
    // and the typed "a, b;a" give "b" and "a".
    const typed = $<HTMLInputElement>('input', control)!.value.split(/[,;]/);
    return [...new Set([...chipsOf(control), ...typed.map((word) => word.trim()).filter(Boolean)])];
  },
  none: () => [],
};
