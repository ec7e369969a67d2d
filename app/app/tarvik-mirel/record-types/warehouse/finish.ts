import { type PurchaseOrder, TAX, type TaskLine, type WarehouseTask } from '#data';
import { fmx, sum, type ToastKind, toast } from '#kit';
import { xChanged, xGet, xLog, xUpdate } from '#records';
import { awaited } from '../supply/receipt.ts';
import { sendOff } from './send-off.ts';

/** The earphones of which two have gone astray. */
const ASTRAY = 'EL-1042';

/** What was found where nobody has counted: what the books say, but for the earphones. */
const found = ({ sku, q }: TaskLine): number => (sku === ASTRAY ? Math.max(0, q - 2) : q);

/** The lines of a task as they stand when all of it is done. */
export const allDone = ({ kind, lines }: WarehouseTask): TaskLine[] =>
  lines.map((line) => ({ ...line, f: kind === 'count' ? (line.f ?? found(line)) : line.q }));

const offBy = ({ q, f }: TaskLine): number => f! - q;

/** Adds to the stock of each line's item what `change` makes of the line. */
function bookStock({ id, lines }: WarehouseTask, change: (line: TaskLine) => number): undefined {
  for (const line of lines) {
    const item = xGet('sku', line.sku);
    if (!item || !change(line)) continue;
    xUpdate('sku', line.sku, { qty: Math.max(0, TAX.r2(item.qty + change(line))) });
    xLog('sku', line.sku, `Складское задание ${id}`);
  }
}

type Message = readonly [text: string, kind?: ToastKind];

/** An order is received once all of it is here: the first lorry may bring a part. */
function tellBuyer(order: PurchaseOrder, { id }: WarehouseTask): void {
  const left = sum([...awaited(order).values()]);
  xLog('po', order.id, `Приёмка по заданию ${id} завершена${left ? `, в пути ещё ${fmx(left, 2)} шт.` : ''}`);
  if (left) return;
  order.stocked = true;
  xChanged('po', order.id);
  if (order.st === 'sent' || order.st === 'transit') xUpdate('po', order.id, { st: 'recv' });
}

/** Of the goods of a purchase order, some may be in the stock list already: with the order itself, or by another task. */
function receive(task: WarehouseTask): Message {
  const order = xGet('po', task.ref);
  if (order?.stocked) return [`Приёмка завершена. Товары по ${order.id} уже были на складе`];
  const due = order && awaited(order, task);
  bookStock(task, ({ n, q }) => Math.min(q, due?.get(n) ?? q));
  if (order) tellBuyer(order, task);
  return ['Приёмка завершена, остатки обновлены. Бухгалтерия получила документы поступления'];
}

/** A cell may hold only a part of an item's stock, so it is the difference that counts. */
function correct(task: WarehouseTask): Message {
  if (!task.lines.some(offBy)) return ['Инвентаризация: расхождений нет'];
  bookStock(task, offBy);
  const off = TAX.r2(sum(task.lines.map(offBy)));
  const signed = `${off > 0 ? '+' : ''}${off}`;
  return [`Инвентаризация: расхождение ${signed} шт. Остатки скорректированы, акт ушёл бухгалтеру`, off < 0 ? 'warn' : 'ok'];
}

function handOver(task: WarehouseTask): Message | undefined {
  const delivery = sendOff(task);
  return delivery && [`Заказ ${task.ref} собран. Создана доставка ${delivery.id}, диспетчер назначит курьера`];
}

/** What follows from a task, and what to say about it. Goods that only move stay in stock. */
const FOLLOWS: Partial<Record<WarehouseTask['kind'], (task: WarehouseTask) => Message | undefined>> = {
  recv: receive,
  count: correct,
  pick: handOver,
  wo: (task) => bookStock(task, ({ q }) => -q),
};

/** Completes a task. What follows from it does so once, also when it was opened again and is completed anew. */
export function wtFinish(task: WarehouseTask): void {
  const { id, kind, booked } = task;
  xUpdate('wtask', id, { lines: allDone(task), st: 'done', booked: true });
  const [text, tone] = (!booked && FOLLOWS[kind]?.(task)) || [`Задание ${id} выполнено`];
  toast(text, tone);
}
