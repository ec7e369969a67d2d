import { xTitle } from '#records';
import { low } from '#records/exchange/names.ts';
import { wordsOf } from '../answers/words.ts';
import { isPrivate, lmRows } from '../context/visible.ts';

const LATIN = 'a b v g d e zh z i i k l m n o p r s t u f h c ch sh sch _ y _ e u ya'.split(' ');

/** How a word begins, in Latin letters: "Велмора" and "Velmora" are one name. */
const sound = (word: string): string =>
  word
    .replaceAll('ё', 'е')
    .replace(/[а-я]/g, (letter) => LATIN[letter.charCodeAt(0) - 'а'.charCodeAt(0)])
    .slice(0, 4);

const sounds = (name: string): string[] =>
  wordsOf(low(name))
    .filter((word) => word.length > 3)
    .map(sound);

/** What to say of a name that no record of the type has: it may be new, or another one's misspelt. */
export function newName(type: string, name: string): string {
  const wanted = sounds(name);
  const alike = (isPrivate(type) ? [] : lmRows(type))
    .map((r) => xTitle(type, r))
    .filter((title) => sounds(title).some((one) => wanted.includes(one)));
  return `Такого названия в справочнике ещё нет${alike.length ? `, похожие: ${alike.slice(0, 3).join(', ')}` : ''}`;
}
