import { PH, type Project, type Task } from '#data';
import { count, dDiff, html, labelOf, type Markup, today0 } from '#kit';
import { isLate } from '#record-types/projects/task.ts';
import { xRows } from '#records';
import { list, recordLink, until } from '../parts.ts';
import type { Topic } from '../topics.ts';
import { formsOf, wordsOf } from '../words.ts';

/** How many days of this week are left after today. */
const restOfWeek = (): number => (7 - today0().getDay()) % 7;

/** Whether somebody has to finish it this week. */
function isDue({ st, due }: Task): boolean {
  const days = dDiff(due) ?? -1;
  return st !== 'done' && days >= 0 && days <= restOfWeek();
}

/** The projects that a question names by several of their words. */
const named = (question: string): Project[] =>
  xRows('project').filter(
    ({ n }) => wordsOf(n).filter((word) => word.length > 3 && formsOf(word)(question)).length > 1,
  );

const line = ({ id, n, health, prog, due, owner }: Project): Markup =>
  html`${recordLink('project', id, n)}: <b>${labelOf(PH, health).toLowerCase()}</b>, готово ${prog}%, срок ${until(due)}, ведёт ${owner}`;

export const aboutProjects: Topic = {
  words: 'проект задач спринт дедлайн таймлайн запуск. запуска. ремонт стройк',
  module: 'projects',
  answer(question) {
    const open = ['Открыть таймлайн', 'go:projects.timeline'] as const;
    const meant = named(question);
    if (meant.length) return { html: list(meant.map(line)), acts: [open] };
    const running = xRows('project').filter(({ prog }) => prog < 100);
    const shaky = running.filter(({ health }) => health !== 'ok').sort((a, b) => a.health.localeCompare(b.health));
    const tasks = xRows('task');
    const [due, late] = [isDue, isLate].map((isMeant) => tasks.filter(isMeant).length);
    return {
      html: html`<p>В работе ${count(running.length, 'проект', 'проекта', 'проектов')}${shaky.length ? ', под риском:' : ', все идут по плану.'}</p>
        ${list(shaky.map(line))}
        ${(due > 0 || late > 0) && html`<p>До конца недели нужно закончить ${count(due, 'задачу', 'задачи', 'задач')}${late > 0 && `, просрочено ${late}`}.</p>`}`,
      acts: [open, ['Отправить статус в Slack', 'do:statusReport']],
    };
  },
};
