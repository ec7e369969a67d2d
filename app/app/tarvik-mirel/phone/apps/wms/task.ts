/*
 * Draws one warehouse task on the phone and moves it through its states. The screen's render and
 * foot look the task up by id separately, each from the current records, and the foot offers the
 * one step that the status allows. That button carries the task's id in its data, from which
 * wStart and wFinish take it to set the new status.
 */
import { type WarehouseTask, WT_KIND, WT_ST, wtProg } from '#data';
import { A, dropSecondClick, empty, html, type Markup, note, pillOf } from '#kit';
import { xGet, xSetStatus } from '#records';
import { openScreen } from '../../shell/navigation.ts';
import { mBtn, mCard, mNav, mSec } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';
import { isDone, progressBar, stop } from './lines.ts';
import { ownTasks, wMine } from './own.ts';
import './quantity.ts';

/** The storekeeper's task of that id; without one, that to begin with. No other takes the place of one that is gone. */
const taskOf = (id: string): WarehouseTask | undefined => (id ? ownTasks().find((task) => task.id === id) : wMine()[0]);

/**
 * An id that finds nothing means that the task is no longer among the storekeeper's own; no id at
 * all means that none is left to begin.
 */
const none = (id: string): Markup =>
  id
    ? empty('box', 'Этого задания у вас нет', 'Его передали другому или удалили')
    : empty('check2', 'Все задания выполнены');

function body(task: WarehouseTask): Markup {
  const { id, kind, wh, ref, due, st, lines } = task;
  return html`
    ${mNav(WT_KIND[kind][0])}
    ${mCard(
      ref,
      html`<div class="stack">
        <p class="muted">${id} · склад ${wh} · до ${due}</p>
        <div>${progressBar(task)}<small class="num">${wtProg(task)}</small></div>
      </div>`,
      pillOf(WT_ST, st),
    )}
    ${mSec(
      kind === 'count' ? 'Ячейки для пересчёта' : 'Маршрут по ячейкам',
      lines.map((line, i) => stop(task, line, i)),
    )}`;
}

/** What the storekeeper does next. */
function next(task: WarehouseTask): Markup {
  const { id, kind, st, lines } = task;
  if (st === 'done') return note('check2', 'Задание выполнено', 'ok');
  if (st === 'new') return mBtn('Начать задание', { a: 'wStart', id }, 'pri', 'play');
  // Asked only after the status, so a new task has to be started even if its lines are done. A
  // task without lines can be finished at once, since every() holds for an empty list.
  if (lines.every((line) => isDone(task, line)))
    return mBtn('Завершить задание', { a: 'wFinish', id }, 'pri', 'check2');
  return mBtn(kind === 'count' ? 'Посчитать ячейку' : 'Сканировать', { a: 'wScanNext', id, every: 1 }, 'pri', 'scan');
}

MS.w_task = {
  title: 'Задание на ТСД',
  app: 'wms',
  card: 'wtask',
  desc: 'Выполнение задания: маршрут по ячейкам, сканирование ячейки и товара, количество, расхождения и завершение.',
  hints: ['Маршрут по ячейкам', 'Сканирование', 'Расхождения', 'Завершение задания'],
  render(id) {
    const task = taskOf(id);
    return task ? body(task) : html`${mNav('Задание')}${none(id)}`;
  },
  foot(id) {
    const task = taskOf(id);
    return task && next(task);
  },
};

A.wStart = ({ dataset: { id } }) => {
  xSetStatus('wtask', id, 'work', { said: ['Задание начато. Идите к первой ячейке по маршруту', 'info'] });
  // Nobody is at the first cell yet.
  dropSecondClick();
};

A.wFinish = ({ dataset: { id } }) => {
  xSetStatus('wtask', id, 'done');
  // The status is read back, so the list opens only if the record really says 'done'; otherwise
  // the storekeeper stays on the task.
  if (xGet('wtask', id)?.st === 'done') openScreen('w_tasks');
};
