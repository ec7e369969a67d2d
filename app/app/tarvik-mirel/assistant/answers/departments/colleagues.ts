import type { Person } from '#data';
import { xRows } from '#records';
import { formsOf, wordsOf } from '../words.ts';

/** The people whose surname a question has. */
export const colleaguesIn = (question: string): Person[] =>
  xRows('employee').filter(({ name }) => formsOf(wordsOf(name).at(-1)!)(question));
