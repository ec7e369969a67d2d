/*
 * Registers the projects module with the shell and handles the choice of project. The tabs for the
 * board, the list and the sprint get a chooser in the head; the timeline and the portfolio do not.
 * Both the chooser and the form for a new project write the chosen id to S.proj.
 */
import type { Task } from '#data';
import { A, html, late, type Markup, pageHead, S, sel } from '#kit';
import { currentProject, isLoose } from '#record-types/projects/current.ts';
import { createButton, idOf, xForm, xRows, xView } from '#records';
import { mod, refresh } from '#shell';

const { board, drawCards } = late(() => import('./board.ts'));
const { ensureTasks } = late(() => import('./demo-tasks.ts'));
const { sprint } = late(() => import('./sprint.ts'));
const { timeline } = late(() => import('./timeline.ts'));

/** What shows one project, and not all of them. */
const OF_ONE = ['board', 'list', 'sprint'];

function chooser(): Markup {
  const names = xRows('project').map(({ id, n }) => [id, n] as const);
  // The entry with the empty id is offered only while some task is loose. The array comes fresh
  // from map, so adding to it changes no records.
  if (xRows('task').some(isLoose)) names.push(['', 'Без проекта']);
  return sel('proj', names, currentProject()?.id ?? '', html`aria-label="Проект" data-ch="projSel"`);
}

const list = (): Markup => {
  const r = currentProject();
  // As on the board, the first tasks must exist before the view reads them, because the user may
  // open the list first.
  if (r) ensureTasks(r);
  // The base keeps the tasks of this project, or those with an empty pr when there is none. The
  // preset gives its id for new tasks.
  return xView('task', { base: (task: Task) => task.pr === (r?.id ?? ''), preset: () => ({ pr: r?.id }) });
};

mod({
  id: 'projects',
  name: 'Проекты',
  icon: 'kanban',
  perm: null,
  catalog: ['IT и продукт', 'Задачи, доски, таймлайн и спринты'],
  kw: 'задачи канбан гант спринт таймлайн',
  // The tab may be undefined. No entry of OF_ONE matches that, so the chooser is then left out.
  head: (tab) =>
    pageHead(
      'Проекты',
      'Задачи, сроки и бюджеты инициатив всех бизнесов. Mirel предупреждает о рисках срыва сроков',
      html`
        ${OF_ONE.includes(tab!) && chooser()}
        ${createButton('project', 'Новый проект', { icon: 'folder', a: 'newProject' })}
        ${createButton('task', 'Новая задача', { cls: 'pri', title: 'Новая задача (Alt N)' })}`,
    ),
  tabs: [
    ['board', 'Доска', board],
    ['list', 'Список', list],
    ['timeline', 'Таймлайн', timeline],
    ['sprint', 'Спринт', sprint],
    ['portfolio', 'Портфель', () => xView('project')],
  ],
  // The board's markup holds only a frame, so its cards are drawn here, when the view exists.
  mount: (view, tab) => tab === 'board' && drawCards(view),
});

A.projSel = ({ value }: HTMLSelectElement) => {
  S.proj = value;
  refresh();
};

A.newProject = () =>
  xForm('project', undefined, {
    after(r) {
      S.proj = idOf('project', r);
    },
  });
