import { xTitle } from '#records';
import { low } from '#records/exchange/names.ts';
import { isPrivate, lmRows } from '../context/visible.ts';
import { wordsOf } from '../wording/words.ts';

// Nothing stands for the two signs.
const LATIN = 'a b v g d e zh z i i k l m n o p r s t u f h c ch sh sch  y  e u ya'.split(' ');

/** A word in Latin letters: "Велмора" and "Velmora" are one name. */
export const sound = (word: string): string =>
  low(word)
    .replaceAll('ё', 'е')
    .replace(/[а-я]/g, (letter) => LATIN[letter.charCodeAt(0) - 'а'.charCodeAt(0)]);

const sounds = (name: string): string[] =>
  wordsOf(name)
    .filter((word) => word.length > 3)
    .map((word) => sound(word).slice(0, 4));

/** The sound without the ending. */
const stem = (word: string): string =>
  sound(word)
    .replaceAll('y', 'i')
    .replace(/[aeiou]+m?$/, '');

/** A text with these words as they are spelt: "с Велморой" becomes "с Velmora". */
export function inLatin(text: string, words: readonly string[]): string {
  const spelt = new Map(words.map((word) => [stem(word), word]));
  return text.replace(/[а-яё]{4,}/gi, (word) => spelt.get(stem(word)) ?? word);
}

/** What to say of a name that no record of the type has: it may be new, or another one's misspelt. */
export function newName(type: string, name: string): string {
  const wanted = sounds(name);
  const alike = (isPrivate(type) ? [] : lmRows(type))
    .map((r) => xTitle(type, r))
    .filter((title) => sounds(title).some((one) => wanted.includes(one)));
  return `Такого названия в справочнике ещё нет${alike.length ? `, похожие: ${alike.slice(0, 3).join(', ')}` : ''}`;
}
