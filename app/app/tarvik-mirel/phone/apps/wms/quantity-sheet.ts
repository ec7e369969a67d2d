import { TAX, type TaskLine, type WarehouseTask } from '#data';
import { $, A, btn, field, fmx, html, ibtn, ic, type Markup, openModal, parseNum, toast, topModal } from '#kit';
import { comesWhole } from '#record-types/stock/movements.ts';
import { withBooks } from '#record-types/warehouse/books.ts';
import { guard, xGet } from '#records';
import { cellsOf, isDone } from './lines.ts';

// The sheet in which the storekeeper says how many there are of a line.

/** What was taken so far. A line that is complete is entered anew: somebody has pressed too soon. */
export const taken = ({ q, f }: TaskLine): number => ((f ?? 0) < q ? (f ?? 0) : 0);

export const rest = (line: TaskLine): number => TAX.r2(line.q - taken(line));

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

function ask(task: WarehouseTask | null, i: number): void {
  const line = task?.lines[i];
  if (!line || task.st === 'done') return;
  if (task.st === 'new') toast('Сначала нажмите «Начать задание»', 'warn');
  else if (guard('wtask', 'edit', task)) open(task, task.kind === 'count' ? withBooks(line) : line, i);
}

/** Asks for the next line about which nobody has said anything. */
export function askNext(id?: string): void {
  const task = xGet('wtask', id);
  ask(task, task?.lines.findIndex((line) => !isDone(task, line)) ?? -1);
}

A.wLine = ({ dataset: { id, i } }) => ask(xGet('wtask', id), Number(i));
A.wScanNext = ({ dataset: { id } }) => askNext(id);

/** The line that the sheet is about, as it was when that was opened. */
export const shownLine = (): TaskLine => topModal()!.data as TaskLine;

/** The field with the quantity, and what it says. Goods that come by the piece come whole. */
export function entered(): [input: HTMLInputElement, q: number] {
  const input = $<HTMLInputElement>('#wQty', topModal()!)!;
  const q = Math.max(0, parseNum(input.value) || 0);
  return [input, comesWhole(xGet('sku', shownLine().sku)) ? Math.round(q) : TAX.r2(q)];
}

A.wQty = ({ dataset: { d } }) => {
  const [input, q] = entered();
  input.value = fmx(Math.max(0, q + Number(d)), 2);
};
