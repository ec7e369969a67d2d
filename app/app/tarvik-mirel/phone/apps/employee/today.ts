/*
 * Puts the employee's day on one screen: key figures, papers to sign, quick actions, tasks,
 * meetings and news. Tasks and meetings are collected once per render and passed both to the
 * figures and to the lists, so the two are drawn from the same rows. Figures and the papers row
 * lead to other screens or to a named panel, which toPart scrolls to on entering.
 */
import { type Booking, HR_DOCS, NEWS, openReq, resN, type Task } from '#data';
import { btn, count, data, dateStr, html, ic, type Markup, type Piece, panel, spokenDay, today0 } from '#kit';
import { waitsFor } from '#modules/portal/documents.ts';
import { term } from '#modules/portal/work.ts';
import { bookedOn } from '#record-types/office/booking.ts';
import { isDone, isLate } from '#record-types/projects/task.ts';
import { can, opens, tmMin, tmSpan, xRows } from '#records';
import { greeting } from '#shell';
import { mDo, mFigures, mRow, mSec, mTopHead } from '../../shell/parts.ts';
import { MS, toScreen } from '../../shell/screens.ts';
import { eMe, toPart } from './own.ts';
import { ownRequests } from './requests.ts';

/** So many tasks are enough for a day. */
const MOST = 5;

/**
 * Takes in every unfinished task of the person, whatever its due date; the cut to MOST comes
 * later, where the tasks are drawn.
 */
function tasks(): Task[] {
  const { name } = eMe();
  return xRows('task').filter((r) => r.who === name && !isDone(r));
}

/** Today's meetings in their order. */
function meetings(): Booking[] {
  const { name } = eMe();
  // filter makes a new array, so the sort below does not reorder what bookedOn returned.
  const own = bookedOn(dateStr(0)).filter(({ who }) => who === name);
  return own.sort((a, b) => tmMin(a.from)! - tmMin(b.from)!);
}

/**
 * The number of tasks stops at MOST to match the rows below: with 7 open tasks it says 5, and the
 * button on the panel says "Все 7". The target "tasks" is the anchor on that panel of this same
 * screen.
 */
const figures = (work: readonly Task[], today: readonly Booking[]): Markup =>
  mFigures([
    { label: 'Задачи', value: Math.min(work.length, MOST), data: toScreen('e_today', 'tasks') },
    { label: 'Заявки', value: ownRequests().filter(openReq).length, data: toScreen('e_reqs') },
    { label: 'Встречи', value: today.length, data: toScreen('e_book') },
    { label: 'Отпуск', value: `${eMe().vac ?? 0} дн.`, data: toScreen('e_me', 'leave') },
  ]);

/**
 * Only the first waiting document is named, but all are counted: with three waiting, others holds
 * two and the title speaks of 3. With none, first is undefined and no panel is drawn.
 */
function papers(): Piece {
  const [first, ...others] = HR_DOCS.filter(waitsFor(eMe()));
  return (
    first &&
    panel(
      null,
      mRow({
        icon: 'signature',
        tone: 'warn',
        title: `${count(others.length + 1, 'документ ждёт', 'документа ждут', 'документов ждут')} вас`,
        sub: first.t,
        use: toScreen('e_me', 'docs'),
      }),
      { flush: true, cls: 'e-papers warn' },
    )
  );
}

/**
 * The tick and the text are separate buttons side by side, so that finishing a task and opening it
 * cannot be mixed up. The tick has only an icon, hence its spoken label.
 */
const task = (r: Task): Markup => html`<div class="item"${data({ id: r.id })}>
  <button type="button" class="tick"${data({ a: 'ptlTask', id: r.id, once: 1 })} aria-label="Выполнено: ${r.t}">${ic('check', 16)}</button>
  <button type="button" class="lead-on"${data(opens('task', r.id))}><b>${r.t}</b><small>${r.id} · ${term(r.due, isLate(r))}</small></button>
</div>`;

/**
 * Exactly five tasks fit without the button to the full list; a sixth brings it up.
 */
const toDo = (all: readonly Task[]): Markup =>
  panel(
    'Мои задачи',
    all.length ? all.slice(0, MOST).map(task) : mRow({ icon: 'listtodo', tone: 'mute', title: 'Задач на сегодня нет' }),
    {
      flush: true,
      acts: all.length > MOST && btn(`Все ${all.length}`, { cls: 'ghost sm', data: toScreen('xl', 'task') }),
      data: { tab: 'tasks' },
    },
  );

const meeting = (r: Booking): Markup =>
  mRow({ icon: 'cal', title: r.t, sub: `${tmSpan(r)} · ${resN(r.res)}`, use: opens('booking', r.id) });

MS.e_today = {
  title: 'Сегодня',
  app: 'employee head',
  tab: 'e_today',
  desc: 'Главный экран сотрудника: задачи, заявки, встречи, документы на подпись и быстрые действия.',
  hints: ['Отметка задач', 'Документы на подпись', 'Заявка, отпуск, пропуск, переговорная'],
  // Leave and pass need the right to create such a record. Without it, mDo gets false in place of
  // the action.
  render() {
    const [work, today] = [tasks(), meetings()];
    return html`
      ${mTopHead(`${greeting()}, ${spokenDay(today0())}`)}
      ${figures(work, today)}${papers()}
      ${mDo([
        ['Заявка', 'inbox', toScreen('e_new')],
        ['Отпуск', 'cal', can('leave', 'create') && { a: 'ptlLeave' }],
        ['Пропуск', 'idcard', can('visitor', 'create') && { a: 'ptlPass' }],
        ['Переговорная', 'users', toScreen('e_book')],
      ])}
      ${toDo(work)}${mSec('Встречи сегодня', today.map(meeting))}
      ${mSec(
        'Новости',
        NEWS.slice(0, 3).map(({ t, d, icon }) => mRow({ icon, tone: 'mute', title: t, sub: d })),
      )}`;
  },
  enter: toPart,
};
