/*
 * Builds the work sections of the user's day: assigned requests, payments to decide, open tasks
 * and the user's own requests. Each section filters what xRows gives, draws only the first few
 * records and passes both the full and the drawn ones to list, whose counter therefore tells of
 * more than is visible. A section without records may return false and so leave no panel, but
 * requests keeps its panel and shows a text instead. The buttons of the tasks come back through
 * the action ptlTask.
 */
import { type Approval, type DeskRequest, lateReq, ME, rqDept, type Task, TSTAT } from '#data';
import {
  A,
  btn,
  counter,
  type Data,
  data,
  empty,
  fmtD,
  html,
  ibtn,
  item,
  type Markup,
  money,
  type Piece,
  panel,
  pillOf,
  tile,
} from '#kit';
import { isMyWork } from '#record-types/desk/request.ts';
import { isLate, isMyTask } from '#record-types/projects/task.ts';
import { can, createButton, opens, PER, xLine, xRows, xSetStatus } from '#records';
import { link } from '#shell';

/** Lines for some of the records, below how many there are. */
const list = (title: string, all: readonly unknown[], lines: readonly Markup[], acts: Piece, none?: Markup): Markup =>
  panel(html`${title} ${all.length > 0 && counter(all.length)}`, all.length ? lines : none, { flush: true, acts });

/**
 * Without a target there is no button, since the missing value itself is returned.
 */
const more = (label: string, there: Data | undefined): Piece =>
  there && btn(label, { cls: 'ghost sm', after: 'arrowr', data: there });

/** Until when something is to be done. */
export const term = (due: string, late: boolean): Markup =>
  html`<span class="${late && 'toned err'}">${due ? `срок ${fmtD(due, { rel: true })}` : 'без срока'}</span>`;

/** The requests that the user works on. */
export function assigned(): Piece {
  const all = xRows('req').filter(isMyWork);
  // With seven requests, five lines are drawn and the counter still says 7.
  const lines = all.slice(0, 5).map((r) => xLine('req', r, html`${r.who} · ${term(r.due, lateReq(r))}`));
  return all.length > 0 && list('Мне назначено', all, lines, more('Очередь', link('desk', 'queue')));
}

const decision = (r: Approval): Markup =>
  item(
    html`${tile('wallet', 'warn')}<div><b>${r.t}</b><small>${r.who}</small></div><b class="num">${money(r.sum)}</b>`,
    link('finance', 'payments'),
  );

/** What whoever decides about payments is asked for. */
export function decisions(): Piece {
  const persona = PER();
  // The right to edit is enough only without a persona. With one, all or appr must be set on it
  // too.
  const decides = can('approval', 'edit') && (!persona || persona.all || persona.appr);
  // For those who do not decide, the list is empty, so the section goes away by the same test as
  // when nothing waits.
  const all = decides ? xRows('approval') : [];
  return (
    all.length > 0 &&
    list('Ждут вашего решения', all, all.slice(0, 3).map(decision), more('Согласования', link('finance', 'payments')))
  );
}

/**
 * The check button finishes the task and the item beside it opens the task. They are neighbours,
 * not one inside the other, so each keeps its own action.
 */
const task = (r: Task): Markup => html`<div class="my-task"${data({ id: r.id })}>
  ${ibtn('check', 'ptlTask', 'Выполнено', { cls: 'xs', s: 14, data: { id: r.id, once: 1 }, about: r.t })}
  ${item(html`<div><b>${r.t}</b><small>${r.id} · ${term(r.due, isLate(r))}</small></div>${pillOf(TSTAT, r.st)}`, opens('task', r.id))}
</div>`;

/** The user's open tasks. Who works with an app of their own, as couriers do, seldom has any. */
export function tasks(): Piece {
  // No persona, or one that names no app, counts as an employee. Employees see the section even
  // without tasks, with the text in none; with another app it appears only when there is a task to
  // show.
  const { app = 'employee' } = PER() ?? {};
  const all = xRows('task').filter((r) => isMyTask(r) && r.st !== 'done');
  const add = createButton('task', 'Новая', { cls: 'ghost sm', a: 'ptlNewTask' });
  const none = empty('check2', 'Задач на сегодня нет', 'Новые задачи появятся здесь');
  return (all.length > 0 || app === 'employee') && list('Мои задачи', all, all.slice(0, 6).map(task), add, none);
}

/** Which department has a request, and who there. */
export const sentTo = ({ dept, as }: DeskRequest): string => [rqDept(dept)[1], as].filter(Boolean).join(' · ');

/** What the user has asked for. */
export function requests(): Markup {
  // In a request, who is the one that asked, so comparing it with the user's name finds the user's
  // own.
  const all = xRows('req').filter((r) => r.who === ME.name);
  const lines = all.slice(0, 5).map((r) => xLine('req', r, sentTo(r)));
  const none = empty('inbox', 'Заявок пока нет', 'Отправьте заявку в любое подразделение');
  return list('Мои заявки', all, lines, more('Все', link('desk', 'mine')), none);
}

// The dataset is that of the pressed button, on which task has put the id.
A.ptlTask = ({ dataset: { id } }) => xSetStatus('task', id, 'done');
