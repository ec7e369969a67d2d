/*
 * Answers with those dashboard figures whose label begins with a word that the question contains
 * in some form; later words of a label are not compared, and without a match the answer is
 * undefined.
 */
import { shownFigures } from '#modules/dashboard/widgets/figures.ts';
import { figures } from '../../wording/parts.ts';
import { formsOf, wordsOf } from '../../wording/words.ts';
import type { Topic } from '../topics.ts';

/** What only the command center knows. */
export const aboutFigures: Topic = {
  words: 'nps. доступность',
  module: 'dashboard',
  answer(question) {
    const asked = shownFigures().filter(({ label }) => formsOf(wordsOf(label)[0])(question));
    return asked.length ? { html: figures(asked), acts: [['Командный центр', 'go:dashboard']] } : undefined;
  },
};
