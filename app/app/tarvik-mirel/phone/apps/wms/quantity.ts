import { TAX, type TaskLine, type WarehouseTask } from '#data';
import { A, closeModal, dropSecondClick, fmx, toast, topModal, validate } from '#kit';
import { unitOf } from '#record-types/stock/movements.ts';
import { withBooks } from '#record-types/warehouse/books.ts';
import { endUndo, xEnter, xGet, xNotify, xSeen, xUpdate } from '#records';
import { isBarcode } from '#trade/warehouse/counts/entered.ts';
import { cellsOf } from './lines.ts';
import { wMe } from './own.ts';
import { askNext, entered, rest, shownLine, taken } from './quantity-sheet.ts';

// What the storekeeper has said of a line: that there are so many of it, or no more than that.

const isUnderWay = ({ st }: WarehouseTask): boolean => st !== 'new' && st !== 'done';

/** The task and the line that the sheet is about, unless others have changed them meanwhile. */
function subject({ dataset: { id, i } }: HTMLElement): [WarehouseTask, TaskLine] | undefined {
  const task = xSeen('wtask', id);
  const line = task?.lines[Number(i)];
  const before = shownLine();
  if (task && line && isUnderWay(task) && line.n === before.n && line.cell === before.cell) return [task, line];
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

/** Notes what was said of a line, and returns whether that was possible. */
function note(task: WarehouseTask, line: TaskLine, now: Partial<TaskLine>): boolean {
  close(task);
  return !!xUpdate('wtask', task.id, { lines: changed(task, line, now) });
}

/** What lies in a cell is compared with the books of this moment: goods may have come or gone since the task was made. */
function count(task: WarehouseTask, line: TaskLine, f: number): void {
  const booked = withBooks(line);
  if (!note(task, line, { ...booked, f })) return;
  const more = TAX.r2(f - booked.q);
  const signed = `${more > 0 ? '+' : ''}${String(more).replace('.', ',')} ${unitOf(xGet('sku', line.sku))}`;
  // Some units end with a point of their own.
  if (more) toast(`Расхождение ${signed.replace(/\.?$/, '.')} Будет в акте`, 'warn');
  else toast('Совпадает с учётом');
}

function take(task: WarehouseTask, line: TaskLine, q: number): void {
  const f = Math.min(line.q, TAX.r2(taken(line) + q));
  if (note(task, line, { f, short: f < line.q && line.short }))
    toast(`Взято ${fmx(q, 2)} ${unitOf(xGet('sku', line.sku))} из ячейки ${cellsOf(line)[0]}`);
}

A.wQtyOk = (button) => {
  const [, q] = entered();
  const [task, line] = subject(button) ?? [];
  const isQuantity = (text: string) => !isBarcode(text);
  if (!task || !line || !validate(topModal()!, [['wQty', 'Это штрихкод: укажите количество', isQuantity]])) return;
  if (task.kind === 'count') count(task, line, q);
  else take(task, line, q);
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
  const changes = xEnter('wtask', task.id, { lines }, () => said, 'warn');
  if (!changes) return;
  if (!changes.length) return void toast('Недостача уже отмечена', 'info');
  xNotify({
    ic: 'alert',
    sev: 'warn',
    t: `Недостача в ячейке ${cellsOf(line)[0]}`,
    d: `${line.n}: взято ${fmx(f, 2)} из ${fmx(line.q, 2)}, ${wMe()}`,
    route: 'erp',
    rec: ['wtask', task.id],
    work: true,
  });
};
