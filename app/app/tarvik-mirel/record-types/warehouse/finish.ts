import { missingIn, moved, type PurchaseOrder, TAX, type WarehouseTask } from '#data';
import { fmx, sum, type ToastKind, toast } from '#kit';
import { xGet, xLog, xNotify, xUpdate } from '#records';
import { tellSupplier } from '../procurement/tell-supplier.ts';
import { awaited, isReceipted, stillAwaited } from '../supply/awaited.ts';
import { sendOff } from './send-off.ts';

/** What to say of a finished task, and what takes back what has followed from it. */
type Outcome = readonly [text: string, kind?: ToastKind, undo?: () => void];

const leftOf = (order: PurchaseOrder): number => sum([...awaited(order).values()]);

/**
 * An order is received once all of it is here: the first lorry may bring a part. When a task gives its goods back, an order
 * that has come by such tasks alone is on its way again.
 */
export function followReceipt({ ref }: WarehouseTask): void {
  const order = xGet('po', ref);
  if (!order) return;
  const isOpen = order.st === 'sent' || order.st === 'transit';
  if (isOpen && !leftOf(order)) xUpdate('po', ref, { st: 'recv' });
  if (order.st === 'recv' && order.goods?.length === 0 && !isReceipted(order) && leftOf(order)) xUpdate('po', ref, { st: 'transit' });
}

/** ", не хватает 40 шт." where a task hasn't found all. */
export function lack(task: WarehouseTask): string {
  const left = missingIn(task);
  return left ? `, не хватает ${fmx(left, 2)} шт.` : '';
}

/** What is said where a task has found nothing of an order. */
export const inVain = ({ ref, lines }: WarehouseTask): string | undefined =>
  lines.some(({ f }) => f) ? undefined : `Заказ ${ref} не собран: товаров нет на складе`;

/** The supplier and the buyers hear what is missing of an order that has come in part. */
function tellMissing(order: PurchaseOrder): void {
  const { id, sup, st } = order;
  const rest = stillAwaited(order);
  if (!rest) return;
  const about = { tab: 'po', rec: ['po', id], st } as const;
  const news = { ...about, ic: 'package', sev: 'warn', t: `Заказ ${id} принят не полностью`, d: `Ждём ещё: ${rest}` } as const;
  tellSupplier(sup, news);
  xNotify({ ...news, route: 'procurement', work: true });
}

function receive(task: WarehouseTask): Outcome {
  const order = xGet('po', task.ref);
  const missing = lack(task);
  if (order && !missing && !task.lines.some((line) => moved(task, line)))
    return [`Приёмка завершена. Товары по ${order.id} уже были на складе`];
  const left = order && leftOf(order);
  if (order) {
    xLog('po', order.id, `Приёмка по заданию ${task.id} завершена${left ? `, в пути ещё ${fmx(left, 2)} шт.` : ''}`);
    tellMissing(order);
  }
  if (missing) return [`Приёмка завершена${missing}${left ? ` Заказ ${order.id} ждёт остальное` : ''}`, 'warn'];
  return ['Приёмка завершена, остатки обновлены. Бухгалтерия получила документы поступления'];
}

function correct(task: WarehouseTask): Outcome {
  const changes = task.lines.map((line) => moved(task, line));
  if (!changes.some(Boolean)) return ['Инвентаризация: расхождений нет'];
  const off = TAX.r2(sum(changes));
  const signed = `${off > 0 ? '+' : ''}${off}`;
  return [`Инвентаризация: расхождение ${signed} шт. Остатки скорректированы, акт ушёл бухгалтеру`, off < 0 ? 'warn' : 'ok'];
}

function ship(task: WarehouseTask): Outcome | undefined {
  const vain = xGet('order', task.ref) && inVain(task);
  if (vain) return [vain, 'warn'];
  const sent = sendOff(task.ref);
  if (!sent) return;
  const { delivery, isNew, undo } = sent;
  const goesOn = isNew ? `Создана доставка ${delivery.id}, диспетчер назначит курьера` : `Он поедет с доставкой ${delivery.id}`;
  const missing = lack(task);
  return [`Заказ ${task.ref} собран${missing || '.'} ${goesOn}`, missing ? 'warn' : 'ok', undo];
}

const FOLLOWS: Partial<Record<WarehouseTask['kind'], (task: WarehouseTask) => Outcome | undefined>> = {
  recv: receive,
  count: correct,
  pick: ship,
};

/** What follows when somebody has completed a task. Returns what takes it back. */
export function finished(task: WarehouseTask, quiet?: boolean): (() => void) | undefined {
  const [text, tone, undo] = FOLLOWS[task.kind]?.(task) ?? [`Задание ${task.id} выполнено${lack(task)}`];
  if (!quiet) toast(text, tone);
  return undo;
}
