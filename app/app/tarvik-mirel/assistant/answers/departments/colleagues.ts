import { ME, type Person } from '#data';
import { xRows } from '#records';
import { finder, formsOf, wordsOf } from '../../wording/words.ts';

/** The people whose surname a question has, or else their first name. */
export function colleaguesIn(question: string): Person[] {
  const called = (part: number) => xRows('employee').filter(({ name }) => formsOf(wordsOf(name).at(part)!)(question));
  const known = called(-1);
  return known.length ? known : called(0);
}

/** Whether people ask about themselves. */
export const isAboutMe = finder('я. меня мне мой моя мое мои моего моей мою моем моих моим');

/** The names of those whom a question is about: colleagues, or who asks. */
export function namesIn(question: string): string[] {
  const named = colleaguesIn(question).map(({ name }) => name);
  return named.length || !isAboutMe(question) ? named : [ME.name];
}
