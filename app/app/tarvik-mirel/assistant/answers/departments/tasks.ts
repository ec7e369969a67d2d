/*
 * Answers questions about tasks that aren't done yet, for named colleagues or for everybody. The
 * wording of the question picks one entry of KINDS, which gives both the heading and the test that
 * tasks have to pass. Two topics share the same words: the one marked `ofOne` needs a name in the
 * question, the other passes an empty list of names.
 */
import type { Task } from '#data';
import { dDiff, html, inSentence, today0 } from '#kit';
import { isLate } from '#record-types/projects/task.ts';
import { xRows } from '#records';
import { listFirst, recordLink, until } from '../../wording/parts.ts';
import { finder } from '../../wording/words.ts';
import type { Answer, Topic } from '../topics.ts';
import { namesIn } from './colleagues.ts';

/**
 * Overdue tasks don't count, and neither does a task for which dDiff gives nothing, as -1 stands
 * in for it. For the week, a Wednesday leaves 7 - 3 = 4 days, up to Sunday, and on a Sunday `% 7`
 * turns 7 into 0.
 */
const isDueWithin = (task: Task, days: number): boolean => {
  const left = dDiff(task.due) ?? -1;
  return left >= 0 && left <= days;
};

/** Whether it is to be finished this week. */
export const isDueThisWeek = (task: Task): boolean => isDueWithin(task, (7 - today0().getDay()) % 7);

/** The tasks that a question asks for, as they are called before their number. */
const KINDS = [
  [finder('просроч'), 'Просроченных задач', isLate],
  [finder('сегодня'), 'Задач на сегодня', (task: Task) => isDueWithin(task, 0)],
  [finder('завтра'), 'Задач на завтра', ({ due }: Task) => dDiff(due) === 1],
  [finder('недел'), 'Задач до конца недели', isDueThisWeek],
  [() => true, 'Открытых задач', () => true],
] as const;

function tasks(question: string, names: readonly string[]): Answer {
  // The first match in KINDS wins, so a question with both «просроч» and «сегодня» gets overdue
  // tasks. The last entry accepts whatever is asked, which is why `!` holds; it has to stay last.
  const [, kind, isMeant] = KINDS.find(([isAsked]) => isAsked(question))!;
  // An empty `names` lets everybody's tasks through. In the sort, a task without a usable date
  // counts as due today, after the overdue ones.
  const meant = xRows('task')
    .filter((task) => task.st !== 'done' && isMeant(task) && (!names.length || names.includes(task.who)))
    .sort((a, b) => (dDiff(a.due) ?? 0) - (dDiff(b.due) ?? 0));
  return {
    html: html`<p>${names.length ? `${names.join(', ')}, ${inSentence(kind)}` : kind}${meant.length ? html`: <b>${meant.length}</b>` : ' нет'}.</p>
      ${listFirst(meant, ({ id, t, due, who }) => html`${recordLink('task', id, t)}, срок ${until(due)}${names.length !== 1 && `, ${who}`}`)}`,
    acts: [['Открыть задачи', 'go:projects.list']],
  };
}

const words = 'задач';
const unless = 'проект спринт';

export const aboutTasks: Topic[] = [
  {
    words,
    unless,
    module: 'projects',
    ofOne: true,
    answer(question) {
      const names = namesIn(question);
      return names.length ? tasks(question, names) : undefined;
    },
  },
  { words, unless, module: 'projects', answer: (question) => tasks(question, []) },
];
