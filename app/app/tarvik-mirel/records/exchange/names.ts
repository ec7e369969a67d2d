import { PEOPLE } from '#data';

/** A text with single blanks between its words, whatever blanks there were. */
export const spaced = (text: string): string => text.trim().replace(/[^\S\n]+/g, ' ');

/** A text as old encodings keep it: they have no é, × and −. But й and ё are letters of their own. */
const simple = (text: string): string =>
  text
    .normalize('NFD')
    .replace(/(?<=[a-z])\p{M}+/giu, '')
    .normalize('NFC')
    .replaceAll('×', 'x')
    .replaceAll('−', '-');

/** What the old encoding of Russian Windows has no sign for becomes a question mark there. */
const UNKNOWN = /[^\0-\x7F\xA0\xA4\xA6\xA7\xA9\xAB-\xAE\xB0\xB1\xB5-\xB7\xBB\u0401-\u0491–—‘’‚“”„†‡•…‰‹›€№™]/g;

/**
 * The form in which texts of a file are compared with those of records: what looks the same is the same, whichever
 * quotation marks a program writes.
 */
export const low = (text: unknown): string =>
  simple(spaced(String(text ?? '')))
    .replace(/["'«»“”„]/g, '')
    .toLowerCase();

/** What a spreadsheet program makes of long numbers, "1,23457E+11", says no more than their first digits. */
export const isRounded = (text: string, known: string): boolean => {
  const [, first, more = ''] = /^(\d)[.,]?(\d*)E\+\d+$/i.exec(text) ?? [];
  const [rounded, size] = [Number(known.replace(',', '.')), Number(text.replace(',', '.'))];
  return !!first && Number(rounded.toPrecision(1 + more.length)) === size;
};

/** Whether a cell says what an export has said, after another program has saved it: that may cost letters and digits. */
export const comesFrom = (text: string, known: string): boolean =>
  [known, simple(known), simple(known).replace(UNKNOWN, '?'), known.replace(/^0+(?=\d)/, '')].includes(text) ||
  isRounded(text, known);

/** Finds what a cell names among so many choices, each known by several names; an earlier one wins. */
export function chooser(
  choices: readonly (readonly [value: unknown, ...names: unknown[]])[],
): (text: string) => unknown {
  const values = new Map<string, unknown>();
  for (const [value, ...names] of choices)
    for (const name of [value, ...names]) if (!values.has(low(name))) values.set(low(name), value);
  return (text) => values.get(low(text));
}

/** Finds people by their names, the last name first or last; who isn't known stays as written. */
export function people(): (text: string) => unknown {
  const choose = chooser(PEOPLE.map(({ name }) => [name, name.split(' ').reverse().join(' ')]));
  return (text) => choose(text) ?? spaced(text);
}
