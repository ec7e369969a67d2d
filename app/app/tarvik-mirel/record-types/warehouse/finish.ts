import { offBy, type PurchaseOrder, TAX, type WarehouseTask } from '#data';
import { fmx, sum, type ToastKind, toast } from '#kit';
import { xGet, xLog, xUpdate } from '#records';
import { awaited } from '../supply/receipt.ts';
import { sendOff } from './send-off.ts';

/** What to say of a finished task, and what takes back what has followed from it. */
type Outcome = readonly [text: string, kind?: ToastKind, undo?: () => void];

/** An order is received once all of it is here: the first lorry may bring a part. */
function tellBuyer({ id, st }: PurchaseOrder, task: WarehouseTask): (() => void) | undefined {
  const left = sum([...awaited(xGet('po', id)!).values()]);
  xLog('po', id, `Приёмка по заданию ${task.id} завершена${left ? `, в пути ещё ${fmx(left, 2)} шт.` : ''}`);
  if (left || (st !== 'sent' && st !== 'transit')) return;
  xUpdate('po', id, { st: 'recv' });
  return () => xUpdate('po', id, { st });
}

/** Goods go back to the lorry. An order that has come by such tasks alone isn't received any more. */
export function reopenOrder({ ref }: WarehouseTask): void {
  const order = xGet('po', ref);
  if (order?.st === 'recv' && order.goods && !order.goods.length) xUpdate('po', ref, { st: 'transit' });
}

function receive(task: WarehouseTask): Outcome {
  const order = xGet('po', task.ref);
  if (order?.st === 'recv') return [`Приёмка завершена. Товары по ${order.id} уже были на складе`];
  const undo = order ? tellBuyer({ ...order }, task) : undefined;
  return ['Приёмка завершена, остатки обновлены. Бухгалтерия получила документы поступления', 'ok', undo];
}

function correct({ lines }: WarehouseTask): Outcome {
  if (!lines.some(offBy)) return ['Инвентаризация: расхождений нет'];
  const off = TAX.r2(sum(lines.map(offBy)));
  const signed = `${off > 0 ? '+' : ''}${off}`;
  return [`Инвентаризация: расхождение ${signed} шт. Остатки скорректированы, акт ушёл бухгалтеру`, off < 0 ? 'warn' : 'ok'];
}

function handOver(task: WarehouseTask): Outcome | undefined {
  const sent = sendOff(task);
  if (!sent) return;
  const { delivery, isNew, undo } = sent;
  const goesOn = isNew ? `Создана доставка ${delivery.id}, диспетчер назначит курьера` : `Он поедет с доставкой ${delivery.id}`;
  return [`Заказ ${task.ref} собран. ${goesOn}`, 'ok', undo];
}

const FOLLOWS: Partial<Record<WarehouseTask['kind'], (task: WarehouseTask) => Outcome | undefined>> = {
  recv: receive,
  count: correct,
  pick: handOver,
};

/** What follows when somebody has completed a task. Returns what takes it back. */
export function finished(task: WarehouseTask, quiet?: boolean): (() => void) | undefined {
  const [text, tone, undo] = FOLLOWS[task.kind]?.(task) ?? [`Задание ${task.id} выполнено`];
  if (!quiet) toast(text, tone);
  return undo;
}
