import { moved, type PurchaseOrder, TAX, type WarehouseTask, WTASKS } from '#data';
import { xGet } from '#records';
import { articleIn } from '../stock/articles.ts';

/** How much of each of its goods an order has yet to bring, by itself or with one more warehouse task. */
export function awaited(order: PurchaseOrder, except?: WarehouseTask): Map<string, number> {
  const left = new Map<string, number>();
  for (const { n, q } of order.lines) left.set(n, TAX.r2((left.get(n) ?? 0) + q));
  const take = (n: string, q: number) => left.has(n) && left.set(n, Math.max(0, TAX.r2(left.get(n)! - q)));
  for (const task of WTASKS)
    if (task.kind === 'recv' && task.ref === order.id && task.st === 'done' && task.id !== except?.id)
      for (const line of task.lines) take(line.n, moved(task, line));
  // One that says nothing of it has brought all by itself.
  if (order.st === 'recv') for (const { n, q } of order.goods ?? order.lines) take(n, q);
  return left;
}

/** Notes what comes with an order itself: all that no warehouse task has taken in. */
export function receiveGoods(order: PurchaseOrder): void {
  const rest = awaited({ ...order, goods: [] });
  order.goods = [...rest].flatMap(([n, q]) => {
    const sku = q ? articleIn(order.wh, n) : undefined;
    return sku ? { sku, n, q, unit: xGet('sku', sku)?.unit || 'шт.' } : [];
  });
}
