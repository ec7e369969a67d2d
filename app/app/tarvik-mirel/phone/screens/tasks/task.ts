/*
 * Shows one task on the phone, with its status, fields, checklist and a way to put it off; the
 * footer offers the next step. render and the footer both go through taskOf, so they speak of the
 * same task even without an id. Buttons carry the type and id, and the action registered at the
 * end finishes the task named by them.
 */
import type { Task } from '#data';
import { count, data, fmtD, html, type Markup, note, tag } from '#kit';
import { isDone, isLate } from '#record-types/projects/task.ts';
import {
  canChange,
  onRecord,
  ownActs,
  type Row,
  statusButton,
  xMeta,
  xRecent,
  xRows,
  xSeen,
  xSetStatus,
} from '#records';
import { mxChecks } from '../../records/card/checklist.ts';
import { mxFieldRows } from '../../records/card/fields.ts';
import { goWith } from '../../records/go-with.ts';
import { mBack } from '../../shell/navigation.ts';
import { mBtn, mCard, mGone, mNav, mSec, mxAllRow, mxNavBtns } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';
import { priority } from './tasks.ts';

/** The task that the screen is about: without an id, the first one there is. */
const taskOf = (id: string): Task | null | undefined => (id ? xSeen('task', id) : xRows('task')[0]);

/**
 * False for a task that isn't late, which leaves the note out of the card.
 */
const late = (r: Task): Markup | false =>
  isLate(r) && note('clock', `Срок прошёл ${fmtD(r.due)}. Перенесите срок или завершите задачу`, 'warn');

/** The next step with a task: to finish it, or to go on with it after all. */
function next(id: string): Markup | false {
  const r = taskOf(id);
  // No button for a missing task or for one that this user can't change.
  if (!r || !canChange('task', r as object as Row)) return false;
  const record = { t: 'task', id: r.id };
  // The two directions use different actions: a finished task goes back through mTaskTick, an
  // unfinished one through mTaskDone, which also leaves the screen.
  return isDone(r)
    ? mBtn('Вернуть в работу', { a: 'mTaskTick', ...record }, '', 'undo')
    : mBtn('Отметить выполненной', { a: 'mTaskDone', ...record }, 'pri', 'check');
}

/** The way to do it later. */
function later(r: Row): Markup | undefined {
  // The action is found by its label, so the text must match that of the task type exactly. If the
  // task doesn't offer it now, no button is drawn.
  const act = ownActs('task', r).find(({ l }) => l === 'Отложить на неделю');
  return act && mBtn(act.l, { a: 'xActRun', t: 'task', id: String(r.id), k: act.k }, '', act.icon);
}

function card(r: Task): Markup {
  // As the engine sees it.
  const row = r as object as Row;
  // The number picks the word form below: 1 комментарий, 2 комментария, 5 комментариев.
  const comments = xMeta('task', r.id).c.length;
  return html`
    ${mNav(r.id, mxNavBtns('task', r.id))}
    <header class="about"${data({ t: 'task', id: r.id })}>
      <h2 class="m-name">${canChange('task', row) ? html`<button type="button" data-a="mxField" data-k="t" title="Изменить название">${r.t}</button>` : r.t}</h2>
      <div class="row">${statusButton('task', row)}${priority(r)}${r.tags.map(tag)}</div>
    </header>
    ${late(r)}
    ${mSec(null, mxFieldRows('task', row, ['who', 'due', 'pr', 'est']))}
    ${mxChecks('task', row, 'cl')}
    ${r.desc && mCard('Описание', html`<p class="prose">${r.desc}</p>`)}
    ${mxAllRow('task', r.id, `${count(comments, 'комментарий', 'комментария', 'комментариев')}, файлы и история`)}
    ${later(row)}`;
}

MS.task = {
  title: 'Задача',
  desc: 'Карточка задачи с чек-листом, исполнителем и комментариями.',
  hints: ['Чек-лист', 'Смена статуса', 'Комментарий'],
  type: 'task',
  // An id that isn't found gives the "gone" message; the first task is used just when there is no
  // id.
  render(id) {
    const r = taskOf(id);
    return r ? card(r) : html`${mNav('Задача')}${mGone('task')}`;
  },
  foot: next,
  // Takes the id as given, so a task shown by the fallback in taskOf isn't looked up here.
  enter(id) {
    if (xSeen('task', id)) xRecent('task', id);
  },
  mount: (_, id) => goWith('task', id),
};

// The type and id come with the call and not from the screen, so they still hold once mBack has
// left it. The way back is taken first, and the status is set after.
onRecord('mTaskDone', (type, id) => {
  mBack();
  xSetStatus(type, id, 'done');
});
