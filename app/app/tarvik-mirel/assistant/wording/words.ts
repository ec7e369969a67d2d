import { once } from '#kit';

/** Finds any of these beginnings of words in a text, whether people write "ё" or not. */
export function finder(words: string, first = false): (text: string) => boolean {
  let found: RegExp | undefined;
  // There are hundreds, and the start needs none of them.
  return (text) => {
    found ??= anyOf(words, first);
    return found.test(text);
  };
}

function anyOf(words: string, first: boolean): RegExp {
  const some = words
    .replace(/[её]/gi, '[её]')
    .split(' ')
    .map((word) => word.replace(/\.$/, String.raw`(?![\p{L}\p{N}])`));
  const before = first ? String.raw`^[^\p{L}\p{N}]*` : String.raw`(?<![\p{L}\p{N}])`;
  return new RegExp(`${before}(?:${some.join('|')})`, 'iu');
}

/** The endings that Russian words change by. */
const ENDING = '[аеёиоуыюяйь]|[еёиоы][йм]|[аиыя][мх]|[аиыя]ми|[еёо]в|[еоуьюя]ю|[ая]я|[еиоы]е|[еёо](?:го|му)';
const ended = new RegExp(`(?<=.{2})(?:${ENDING})$`, 'i');

/** Tells whether a text has the word, in any of its forms: "Казань" or "Казани", "выиграла" or "выиграна", "свободны" or "свободен". */
export function formsOf(word: string): (text: string) => boolean {
  const [start, done] = [word.replace(ended, ''), word.replace(/(?<=.{5})л[аио]?$/i, 'н')].map((part) =>
    part.replace(/[её]/gi, '[её]').replace(/(?<=[бвгджзклмпрстфхцчшщ])н$/i, 'е?н'),
  );
  const forms = `${start}(?:${ENDING})?|${done}[аоы]?`;
  const found = new RegExp(String.raw`(?<![\p{L}\p{N}])(?:${forms})(?![\p{L}\p{N}])`, 'iu');
  return (text) => found.test(text);
}

export const wordsOf = (text: string): string[] => text.match(/[\p{L}\p{N}-]+/gu) ?? [];

/** How many words of a name a question has, in any form. */
export const likeness = (question: string, name: string): number =>
  wordsOf(name).filter((word) => word.length > 3 && formsOf(word)(question)).length;

/** The beginnings of the words of a text, which all forms of a word share. */
const beginnings = (text: string): string[] =>
  text
    .replace(/[её]/gi, 'е')
    .toLowerCase()
    .match(/(?<![\p{L}\p{N}])[\p{L}\p{N}]{1,2}/gu) ?? [];

/** The first of the names that a question has most words of. */
export function nameIn(question: string, names: readonly string[]): string | undefined {
  // There may be thousands of names, and looking for all forms of their words takes long.
  const asked = new Set(beginnings(question));
  const like = once((name: string) =>
    beginnings(name).some((start) => asked.has(start)) ? likeness(question, name) : 0,
  );
  const [best] = names.toSorted((a, b) => like(b) - like(a));
  return best && like(best) ? best : undefined;
}
