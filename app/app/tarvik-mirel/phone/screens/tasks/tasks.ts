/*
 * Lists tasks on the phone and registers that list as the `tasks` screen of the owner's and the
 * head's apps. Each drawing picks the tasks by the names of those who do them, cuts the list to
 * the chosen length and turns what is left into rows. A row carries its record's type and id, and
 * the `mTaskTick` handler at the end uses these to flip the status.
 */
import { ME, PEOPLE, type Task, TPRI } from '#data';
import { data, empty, fmtD, html, ibtn, ic, type Markup } from '#kit';
import { isDone, isLate } from '#record-types/projects/task.ts';
import { can, onRecord, PER, xGet, xRows, xSetStatus } from '#records';
import { choice } from '../../shell/choice.ts';
import { mHead, mSec, mxLinks } from '../../shell/parts.ts';
import { MS, toScreen } from '../../shell/screens.ts';

/**
 * Its values have to match the keys of `SHOWN`, since `now` is used as the index there.
 */
export const span = choice('mTaskF', 'Какие задачи', { today: 'Сегодня', week: 'Неделя', all: 'Все' }, 'today');

/** How many tasks each choice shows. */
const SHOWN = { today: 5, week: 9, all: 14 };

/** Whose tasks the owner follows besides the own ones. All others see theirs alone. */
const TEAM = ['CTO', 'Продакт-менеджер', 'Backend-разработчик'];

function mine(): readonly Task[] {
  // A persona being set leaves the team out, so `TEAM` counts only where `PER()` gives none.
  const team = PER() ? [] : PEOPLE.filter(({ role }) => TEAM.includes(role));
  const names = new Set([ME.name, ...team.map(({ name }) => name)]);
  return xRows('task').filter(({ who }) => names.has(who));
}

/** How urgent a task is, as a flag in its colour. */
export function priority({ p }: Task): Markup {
  const [, label, tone] = TPRI.find(([value]) => value === p) ?? TPRI[1];
  return html`<span class="toned ${tone}" role="img" aria-label="Приоритет: ${label.toLowerCase()}">${ic('flag', 18)}</span>`;
}

function row(r: Task): Markup {
  // A project called "Alpha: phase 2" appears as "Alpha"; a task whose project isn't found gets
  // the fallback text.
  const project = xGet('project', r.pr)?.n.split(':')[0] ?? 'Без проекта';
  const due = r.due && html`, <span class="${isLate(r) && 'toned err'}">${fmtD(r.due, { rel: true })}</span>`;
  return html`<div class="item ${isDone(r) && 'done'}"${data({ t: 'task', id: r.id })}>
    <button type="button" class="tick" role="checkbox" aria-checked="${String(isDone(r))}" aria-label="Готово: ${r.t}" data-a="mTaskTick">${ic('check', 16)}</button>
    <button type="button" class="lead-on"${data(toScreen('task', r.id))}><b>${r.t}</b><small>${project}${due}</small></button>
    ${priority(r)}
  </div>`;
}

function list(): Markup {
  const tasks = mine().slice(0, SHOWN[span.now]);
  // The head counts what is open among the rows shown: 5 rows with 2 done give 3.
  return html`
    ${mHead('Задачи', `${tasks.filter((r) => !isDone(r)).length} в работе`)}
    ${span.html()}
    ${tasks.length ? mSec(null, tasks.map(row)) : empty('listtodo', 'Задач нет', 'Новые задачи появятся здесь')}
    ${mxLinks(['task', 'project'], 'Все задачи и проекты')}`;
}

MS.tasks = {
  title: 'Задачи',
  app: 'owner head',
  tab: 'tasks',
  desc: 'Мои задачи по всем проектам. Отмечайте выполненные, добавляйте новые через кнопку «+».',
  hints: ['Фильтр Сегодня, Неделя, Все', 'Отметка выполнения', 'Новая задача в шторке'],
  type: 'task',
  render: list,
  // Asked anew at each call, so the button follows the rights of the present role.
  fab: () => can('task', 'create') && ibtn('plus', 'mNewTask', 'Новая задача', { cls: 'pri', s: 24 }),
};

onRecord('mTaskTick', (type, id) => {
  const r = xGet('task', id);
  if (r) xSetStatus(type, id, isDone(r) ? 'todo' : 'done');
});
