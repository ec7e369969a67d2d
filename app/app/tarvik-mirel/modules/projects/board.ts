/*
 * Shows the tasks of the current project on a board with columns by status. It is drawn in two
 * steps: board returns the toolbar and the frame, and drawCards fills in the cards once the frame
 * is on the page. Both get their board from taskBoard, which describes it anew from the current
 * project and the choice, so neither may change between the two steps. Chips, dropped cards and
 * the add buttons come back through A and KB_DROP.
 */
import { PEOPLE, type Project, type Task, TSTAT } from '#data';
import { A, avs, chips, counter, empty, fmtD, html, KB_DROP, kcard, type Markup, panel, ring } from '#kit';
import { currentProject } from '#record-types/projects/current.ts';
import { bizOf } from '#record-types/projects/project.ts';
import { isLate, isMyTask, taskCard } from '#record-types/projects/task.ts';
import { can, createButton, drawRuns, longBoard, xNew, xOpen, xRows, xSetStatus } from '#records';
import { refresh } from '#shell';
import { ensureTasks } from './demo-tasks.ts';

/** Which tasks the board shows, by the same rules as the task list. */
const CHOICES = {
  all: { l: 'Все задачи', has: (_: Task) => true },
  mine: { l: 'Мои', has: isMyTask },
  late: { l: 'Просроченные', has: isLate },
};

/**
 * Lives as long as the module does, so the choice stays when the user goes to another project.
 */
let choice: keyof typeof CHOICES = 'all';

/** The tasks of a project, or those that belong to none. */
const tasksOf = (project?: Project) => xRows('task').filter(({ pr }) => pr === (project?.id ?? ''));

/**
 * The faces are up to five people of the project's business, whether or not they have a task in
 * it.
 */
function about(r: Project): Markup {
  const biz = bizOf(r);
  const team = PEOPLE.filter((one) => one.biz === biz.id).slice(0, 5);
  return html`${ring(r.prog, 40, 4, 'var(--accent)')}
    <div class="grow"><b class="clamp">${r.n}</b><p class="muted clamp">${biz.name}, руководитель ${r.owner}, <span class="num">срок ${fmtD(r.due)}</span></p></div>
    ${avs(
      team.map(({ name }) => name),
      26,
    )}`;
}

/** The tasks of one project, or those without one, in a column for each status. */
export function board(): Markup {
  const r = currentProject();
  // Has to come before the tasks are read, since it may add the first ones to a project that has
  // none.
  if (r) ensureTasks(r);
  const tasks = tasksOf(r);
  // Tasks without a project still get a board when there is no project. Only when both are missing
  // does the offer to create one appear.
  if (!r && !tasks.length)
    return panel(
      null,
      empty('kanban', 'Нет проектов', 'Задачи проекта появятся здесь', createButton('project', 'Создать проект')),
    );
  // Each chip counts among all tasks of the project, whichever chip is chosen, whereas the columns
  // hold only the chosen tasks.
  return html`<div class="toolbar">
      ${r ? about(r) : html`<b class="grow">Задачи без проекта</b>`}
      ${chips(
        Object.entries(CHOICES).map(([id, { l, has }]) => [id, html`${l}${counter(tasks.filter(has).length)}`]),
        choice,
        'boardTasks',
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
    tasksOf(currentProject()).filter(CHOICES[choice].has),
    (r) => kcard(r.id, { a: 'openTask', x: 'task' }, taskCard(r)),
    {
      key: 'st',
      colHead: (_, label, tasks) => html`<b>${label}</b>${counter(tasks.length)}`,
      add: can('task', 'create') ? 'newTaskIn' : '',
    },
  );

// The value is a key of CHOICES, as the chips were made from its entries.
A.boardTasks = ({ dataset: { v } }) => {
  choice = v as typeof choice;
  refresh();
};

KB_DROP.tasks = (id, st) => xSetStatus('task', id, st, { byHand: true });

A.openTask = ({ dataset: { id } }) => xOpen('task', id);

// The new task starts in the status of the column whose button was pressed, and in the project on
// show if there is one.
A.newTaskIn = ({ dataset: { col } }) => xNew('task', { pr: currentProject()?.id, st: col as Task['st'] });
