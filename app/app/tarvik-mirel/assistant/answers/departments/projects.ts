import { PH, type Task } from '#data';
import { count, dDiff, html, labelOf, today0 } from '#kit';
import { isLate } from '#record-types/projects/task.ts';
import { xRows } from '#records';
import { list, recordLink, until } from '../parts.ts';
import type { Topic } from '../topics.ts';

/** How many days of this week are left after today. */
const restOfWeek = (): number => (7 - today0().getDay()) % 7;

/** Whether somebody has to finish it this week. */
function isDue({ st, due }: Task): boolean {
  const days = dDiff(due) ?? -1;
  return st !== 'done' && days >= 0 && days <= restOfWeek();
}

export const aboutProjects: Topic = {
  words: 'проект задач спринт дедлайн таймлайн запуск. запуска.',
  module: 'projects',
  answer() {
    const running = xRows('project').filter(({ prog }) => prog < 100);
    const shaky = running.filter(({ health }) => health !== 'ok').sort((a, b) => a.health.localeCompare(b.health));
    const tasks = xRows('task');
    const [due, late] = [isDue, isLate].map((isMeant) => tasks.filter(isMeant).length);
    return {
      html: html`<p>В работе ${count(running.length, 'проект', 'проекта', 'проектов')}${shaky.length ? ', под риском:' : ', все идут по плану.'}</p>
        ${list(shaky.map(({ id, n, health, prog, due }) => html`${recordLink('project', id, n)}: <b>${labelOf(PH, health).toLowerCase()}</b>, готово ${prog}%, срок ${until(due)}`))}
        ${(due > 0 || late > 0) && html`<p>До конца недели нужно закончить ${count(due, 'задачу', 'задачи', 'задач')}${late > 0 && `, просрочено ${late}`}.</p>`}`,
      acts: [
        ['Открыть таймлайн', 'go:projects.timeline'],
        ['Отправить статус в Slack', 'do:statusReport'],
      ],
    };
  },
};
