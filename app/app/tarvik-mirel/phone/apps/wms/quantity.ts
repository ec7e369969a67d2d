import { TAX, type TaskLine, type WarehouseTask } from '#data';
import { A, closeModal, dropSecondClick, fmx, toast, topModal, validate } from '#kit';
import { endUndo, xEnter, xNotify, xSeen, xUpdate } from '#records';
import { cellsOf } from './lines.ts';
import { wMe } from './own.ts';
import { askNext, entered, rest, shownLine, taken } from './quantity-sheet.ts';

// What the storekeeper has said of a line: that there are so many of it, or no more than that.

/** The task and the line that the sheet is about, unless others have changed them meanwhile. */
function subject({ dataset: { id, i } }: HTMLElement): [WarehouseTask, TaskLine] | undefined {
  const task = xSeen('wtask', id);
  const line = task?.lines[Number(i)];
  const before = shownLine();
  if (task && line && task.st !== 'done' && line.n === before.n && line.cell === before.cell) return [task, line];
  closeModal(true);
  toast('Задание изменилось: откройте его ещё раз', 'warn');
}

/** Whoever has come to the next quantity takes back nothing of before, and may press for the line after it at once. */
function close({ id }: WarehouseTask): void {
  closeModal(true);
  endUndo();
  dropSecondClick(() => topModal() || askNext(id));
}

const changed = ({ lines }: WarehouseTask, line: TaskLine, now: Partial<TaskLine>): TaskLine[] =>
  lines.map((one) => (one === line ? { ...line, ...now } : one));

function tellCounted(q: number, { q: booked }: TaskLine): void {
  const more = TAX.r2(q - booked);
  if (more) toast(`Расхождение ${more > 0 ? '+' : ''}${String(more).replace('.', ',')} шт. Будет в акте`, 'warn');
  else toast('Совпадает с учётом');
}

A.wQtyOk = (button) => {
  const [, q] = entered();
  const [task, line] = subject(button) ?? [];
  if (!task || !line) return;
  const isCount = task.kind === 'count';
  const f = isCount ? q : Math.min(line.q, TAX.r2(taken(line) + q));
  close(task);
  if (!xUpdate('wtask', task.id, { lines: changed(task, line, { f, short: f < line.q && line.short }) })) return;
  if (isCount) tellCounted(q, line);
  else toast(`Взято ${fmx(q, 2)} шт. из ячейки ${cellsOf(line)[0]}`);
};

A.wShort = (button) => {
  const [, q] = entered();
  const [task, line] = subject(button) ?? [];
  if (!task || !line) return;
  const isLess = () => q < rest(line);
  if (!validate(topModal()!, [['wQty', `Укажите, сколько нашли: меньше ${fmx(rest(line), 2)}`, isLess]])) return;
  const f = TAX.r2(taken(line) + q);
  close(task);
  const lines = changed(task, line, { f, short: true });
  const said = 'Недостача отмечена. Начальник склада получил уведомление';
  if (!xEnter('wtask', task.id, { lines }, () => said, 'warn')?.length) return;
  xNotify({
    ic: 'alert',
    sev: 'warn',
    t: `Недостача в ячейке ${cellsOf(line)[0]}`,
    d: `${line.n}: взято ${fmx(f, 2)} из ${fmx(line.q, 2)}, ${wMe()}`,
    route: 'erp',
    rec: ['wtask', task.id],
  });
};
