/*
 * Answers questions about training in two ways. The portal topic lists the courses assigned to the
 * user and gives no answer unless the question is about them. The hr topic counts, over the active
 * courses, how many assigned completions are still missing. Both share the same trigger words, so
 * the module and the check on the user tell them apart.
 */
import { count, html, sum } from '#kit';
import { myCourses } from '#modules/portal/learning.ts';
import { xRows } from '#records';
import { list, recordLink, until } from '../../wording/parts.ts';
import { isAboutMe } from '../departments/colleagues.ts';
import type { Topic } from '../topics.ts';

const words = 'обучен инструктаж курс. курсы курсов курса';
const unless = 'доллар валют евро юан рубл биткоин btc акци';

export const aboutLearning: Topic[] = [
  {
    words,
    unless,
    module: 'portal',
    answer(question) {
      if (!isAboutMe(question)) return;
      const courses = myCourses();
      return {
        html: courses.length
          ? html`<p>Вам назначено:</p>${list(courses.map(({ n, dur, due }) => html`«${n}», ${dur} мин: пройти до ${until(due)}`))}`
          : html`<p>Назначенных курсов у вас нет.</p>`,
        acts: [['Открыть обучение', 'go:portal.learn']],
      };
    },
  },
  {
    words,
    unless,
    module: 'hr',
    answer() {
      // The `asg > done` test keeps the differences below positive, and the course with the most
      // people still to train comes first: 20 assigned with 5 done (15 missing) precedes 10 with 8
      // done (2).
      const missing = xRows('course')
        .filter(({ st, asg, done }) => st === 'active' && asg > done)
        .sort((a, b) => b.asg - b.done - (a.asg - a.done));
      return {
        html: missing.length
          ? html`<p>Не пройдено обучений: <b>${sum(missing.map(({ asg, done }) => asg - done))}</b>.</p>
              ${list(missing.map(({ id, n, asg, done, due }) => html`${recordLink('course', id, n)}: ${count(asg - done, 'человек', 'человека', 'человек')}, срок ${until(due)}`))}`
          : html`<p>Все прошли назначенное обучение.</p>`,
        acts: [['Открыть обучение', 'go:hr.learning']],
      };
    },
  },
];
