import { type PurchaseOrder, TAX, type WarehouseTask, WTASKS } from '#data';
import { xGet } from '#records';
import { articleIn } from '../stock/articles.ts';

/** How much of each of its goods an order has yet to bring, by itself or with one more warehouse task. */
export function awaited({ id, st, lines, goods = [] }: PurchaseOrder, except?: WarehouseTask): Map<string, number> {
  const left = new Map<string, number>();
  for (const { n, q } of lines) left.set(n, TAX.r2((left.get(n) ?? 0) + q));
  const tasks = WTASKS.filter((task) => task.kind === 'recv' && task.ref === id && task.st === 'done');
  const brought = tasks.flatMap((task) => (task.id === except?.id ? [] : task.lines.map(({ n, put = 0 }) => ({ n, q: put }))));
  for (const { n, q } of st === 'recv' ? [...goods, ...brought] : brought)
    if (left.has(n)) left.set(n, Math.max(0, TAX.r2(left.get(n)! - q)));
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
