/*
 * Answers questions about projects, either on the one that a question names or on all that are
 * running. A named project gets a single line; otherwise the answer tells how many run, lists
 * those whose health isn't 'ok' and adds the tasks of the week. Whether a business is chosen
 * decides the link and whether tasks are told at all.
 */
import { PH, type Project } from '#data';
import { count, html, labelOf, type Markup } from '#kit';
import { isLate } from '#record-types/projects/task.ts';
import { cnt, xRows, xShown } from '#records';
import { bizCur } from '#shell';
import { list, recordLink, until, whose } from '../../wording/parts.ts';
import { likeness } from '../../wording/words.ts';
import type { Topic } from '../topics.ts';
import { isDueThisWeek } from './tasks.ts';

/** The project that a question names, if no other fits as well. */
function named(question: string): Project | undefined {
  const all = xRows('project').map((project) => ({ project, like: likeness(question, project.n) }));
  const [best, next] = all.sort((a, b) => b.like - a.like);
  // The best match must be strictly ahead. Scores of 2 and 2 name nobody, while 3 and 1 name the
  // first. A lone project has to score above 0, and with no projects the comparison with undefined
  // is false.
  return best?.like > (next?.like ?? 0) ? best.project : undefined;
}

const line = ({ id, n, health, prog, due, owner }: Project): Markup =>
  html`${recordLink('project', id, n)}: <b>${labelOf(PH, health).toLowerCase()}</b>, готово ${prog}%, срок ${until(due)}, ведёт ${owner}`;

export const aboutProjects: Topic = {
  words: 'проект спринт дедлайн таймлайн запуск. запуска. открытие. открытием. откроет ремонт стройк',
  unless: 'машин автомобил принтер ноутбук',
  module: 'projects',
  answer(question) {
    // The timeline always has those of the whole holding.
    const open = bizCur()
      ? (['Открыть проекты', 'go:projects.portfolio'] as const)
      : (['Открыть таймлайн', 'go:projects.timeline'] as const);
    const meant = named(question);
    if (meant) return { html: html`<p>${line(meant)}.</p>`, acts: [open] };
    const running = xShown('project').filter(({ prog }) => prog < 100);
    const shaky = running.filter(({ health }) => health !== 'ok').sort((a, b) => a.health.localeCompare(b.health));
    // Tasks are counted only when no single business is chosen. Otherwise the empty list makes
    // both counts 0, which drops the paragraph about the week.
    const tasks = bizCur() ? [] : xRows('task').filter(({ st }) => st !== 'done');
    const [due, late] = [isDueThisWeek, isLate].map((isMeant) => tasks.filter(isMeant).length);
    return {
      html: html`<p>У ${whose()} в работе ${running.length ? cnt('project', running.length) : 'нет проектов'}${shaky.length ? ', под риском:' : running.length ? ', все идут по плану.' : '.'}</p>
        ${list(shaky.map(line))}
        ${(due > 0 || late > 0) && html`<p>До конца недели нужно закончить ${count(due, 'задачу', 'задачи', 'задач')}${late > 0 && `, просрочено ${late}`}.</p>`}`,
      acts: [open, ['Отправить статус в Slack', 'do:statusReport']],
    };
  },
};
