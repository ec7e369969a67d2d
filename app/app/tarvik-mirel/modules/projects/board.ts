import { PEOPLE, type Task, TSTAT } from '#data';
import { A, avs, chips, counter, empty, fmtD, html, KB_DROP, kcard, type Markup, panel, ring, S } from '#kit';
import { bizOf } from '#record-types/projects/project.ts';
import { taskCard } from '#record-types/projects/task.ts';
import { can, createButton, drawRuns, longBoard, xNew, xOpen, xRows, xSetStatus } from '#records';
import { current } from './current.ts';
import { ensureTasks } from './demo-tasks.ts';

/** The tasks of one project, in a column for each status. */
export function board(): Markup {
  const r = current();
  if (!r)
    return panel(
      null,
      empty('kanban', 'Нет проектов', 'Задачи проекта появятся здесь', createButton('project', 'Создать проект')),
    );
  ensureTasks(r);
  const biz = bizOf(r);
  const team = PEOPLE.filter((one) => one.biz === biz.id).slice(0, 5);
  const about = html`${biz.name}, руководитель ${r.owner}, <span class="num">срок ${fmtD(r.due)}</span>`;
  return html`<div class="toolbar">
      ${ring(r.prog, 40, 4, 'var(--accent)')}<div class="grow"><b>${r.n}</b><p class="muted">${about}</p></div>
      ${avs(
        team.map(({ name }) => name),
        26,
      )}
      ${chips(
        [
          ['all', 'Все задачи'],
          ['mine', 'Мои'],
          ['late', 'Просроченные'],
        ],
        'all',
        'chip',
      )}
    </div>
    <div class="fill" data-xv="task">${taskBoard().frame}</div>`;
}

/** Draws the cards in sight, once the board is on the page. */
export const drawCards = (view: HTMLElement): void => drawRuns(view, taskBoard());

const taskBoard = () =>
  longBoard(
    'tasks',
    TSTAT,
    xRows('task').filter(({ pr }) => pr === S.proj),
    (r) => kcard(r.id, { a: 'openTask', x: 'task' }, taskCard(r)),
    {
      key: 'st',
      colHead: (_, label, tasks) => html`<b>${label}</b>${counter(tasks.length)}`,
      add: can('task', 'create') ? 'newTaskIn' : '',
    },
  );

KB_DROP.tasks = (id, st) => xSetStatus('task', id, st, { byHand: true });

A.openTask = ({ dataset: { id } }) => xOpen('task', id);

A.newTaskIn = ({ dataset: { col } }) => xNew('task', { pr: S.proj, st: col as Task['st'] });
