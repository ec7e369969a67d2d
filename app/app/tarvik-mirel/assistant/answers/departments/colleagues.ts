import { ME, type Person } from '#data';
import { xRows } from '#records';
import { finder, formsOf, wordsOf } from '../../wording/words.ts';

/** The people whose surname a question has. */
export const colleaguesIn = (question: string): Person[] =>
  xRows('employee').filter(({ name }) => formsOf(wordsOf(name).at(-1)!)(question));

/** Whether people ask about themselves. */
export const isOwn = finder('я. меня мне мой моя мои моего моих');

/** The names of those whom a question is about: colleagues, or who asks. */
export function namesIn(question: string): string[] {
  const named = colleaguesIn(question).map(({ name }) => name);
  return named.length || !isOwn(question) ? named : [ME.name];
}
