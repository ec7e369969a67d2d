import { TAX, type TaskLine, type WarehouseTask } from '#data';
import {
  $,
  A,
  btn,
  closeModal,
  dropSecondClick,
  field,
  fmx,
  html,
  ibtn,
  ic,
  type Markup,
  openModal,
  parseNum,
  toast,
  topModal,
  validate,
} from '#kit';
import { comesWhole } from '#record-types/stock/movements.ts';
import { endUndo, guard, xEnter, xGet, xNotify, xUpdate } from '#records';
import { cellsOf, isDone } from './lines.ts';
import { wMe } from './own.ts';

// The sheet in which the storekeeper says how many there are of a line.

/** What was taken so far. A line that is complete is entered anew: somebody has pressed too soon. */
const taken = ({ q, f }: TaskLine): number => ((f ?? 0) < q ? (f ?? 0) : 0);

const rest = (line: TaskLine): number => TAX.r2(line.q - taken(line));

const passed = (text: Markup): Markup =>
  html`<p class="row toned ok">${ic('okc')}<span class="grow">${text}</span></p>`;

function open({ id, kind }: WarehouseTask, line: TaskLine, i: number): void {
  const isCount = kind === 'count';
  const use = { id, i };
  const step = (icon: string, title: string, d: number) => ibtn(icon, 'wQty', title, { s: 22, data: { d } });
  openModal({
    title: line.n,
    sub: line.sku,
    size: 'sm',
    noFocus: true,
    data: line,
    body: html`<div class="stack">
      <div>${passed(html`Ячейка <b>${cellsOf(line)[0]}</b> отсканирована`)}${passed(html`Штрихкод товара совпадает`)}</div>
      ${field(
        isCount ? 'Сколько в ячейке' : html`Количество, нужно ${fmx(rest(line), 2)}`,
        html`<div class="quantity w-quantity">
          ${step('minus', 'Меньше', -1)}
          <input class="inp num" id="wQty" value="${fmx(isCount ? (line.f ?? line.q) : rest(line), 2)}" inputmode="decimal" maxlength="9" autocomplete="off">
          ${step('plus', 'Больше', 1)}
        </div>`,
      )}
    </div>`,
    foot: html`${!isCount && btn('Нет нужного количества', { a: 'wShort', data: { ...use, once: 1 } })}${btn('Подтвердить', { cls: 'pri', a: 'wQtyOk', data: use })}`,
  });
}

function ask(id: string | undefined, i: number): void {
  const task = xGet('wtask', id);
  const line = task?.lines[i];
  if (!line || task.st === 'done') return;
  if (task.st === 'new') return void toast('Сначала нажмите «Начать задание»', 'warn');
  if (guard('wtask', 'edit', task)) open(task, line, i);
}

function askNext(id?: string): void {
  const task = xGet('wtask', id);
  if (task)
    ask(
      id,
      task.lines.findIndex((line) => !isDone(task, line)),
    );
}

A.wLine = ({ dataset: { id, i } }) => ask(id, Number(i));
A.wScanNext = ({ dataset: { id } }) => askNext(id);

/** The field with the quantity, and what it says. Goods that come by the piece come whole. */
function entered(): [input: HTMLInputElement, q: number] {
  const input = $<HTMLInputElement>('#wQty', topModal()!)!;
  const q = Math.max(0, parseNum(input.value) || 0);
  const { sku } = topModal()!.data as TaskLine;
  return [input, comesWhole(xGet('sku', sku)) ? Math.round(q) : TAX.r2(q)];
}

A.wQty = ({ dataset: { d } }) => {
  const [input, q] = entered();
  input.value = fmx(Math.max(0, q + Number(d)), 2);
};

/** The task and the line that the sheet is about, unless others have changed them meanwhile. */
function subject({ dataset: { id, i } }: HTMLElement): [WarehouseTask, TaskLine] | undefined {
  const task = xGet('wtask', id);
  const line = task?.lines[Number(i)];
  const before = topModal()!.data as TaskLine;
  if (task && line && task.st !== 'done' && line.n === before.n && line.cell === before.cell) return [task, line];
  closeModal(true);
  toast('Задание изменилось: откройте его ещё раз', 'warn');
}

/** The quantity is said. Who has gone on that far takes back nothing of before, and may press for the next line at once. */
function close({ id }: WarehouseTask): void {
  closeModal(true);
  endUndo();
  dropSecondClick(() => topModal() || askNext(id));
}

const changed = ({ lines }: WarehouseTask, line: TaskLine, now: Partial<TaskLine>): TaskLine[] =>
  lines.map((one) => (one === line ? { ...line, ...now } : one));

function counted(q: number, { q: booked }: TaskLine): void {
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
  if (isCount) counted(q, line);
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
