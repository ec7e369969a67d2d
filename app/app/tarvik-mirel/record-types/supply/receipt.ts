import { type PurchaseOrder, skuNamed, TAX, type WarehouseTask, WTASKS } from '#data';
import { fmx, plural, toast } from '#kit';
import { xLog } from '#records';

/** How much of each of its goods an order has yet to bring, once warehouse tasks have taken in theirs. */
export function awaited({ id, lines }: PurchaseOrder, except?: WarehouseTask): ReadonlyMap<string, number> {
  const left = new Map<string, number>();
  for (const { n, q } of lines) left.set(n, TAX.r2((left.get(n) ?? 0) + q));
  for (const task of WTASKS) {
    if (task.kind !== 'recv' || task.ref !== id || !task.booked || task.id === except?.id) continue;
    for (const { n, q } of task.lines) if (left.has(n)) left.set(n, Math.max(0, TAX.r2(left.get(n)! - q)));
  }
  return left;
}

/** Puts what an order has brought into the stock list, once. */
export function receiveGoods(order: PurchaseOrder, quiet?: boolean): void {
  if (order.stocked) return;
  let found = 0;
  for (const [n, q] of awaited(order)) {
    const item = skuNamed(n, order.wh);
    if (!item || !q) continue;
    item.qty = TAX.r2(item.qty + q);
    xLog('sku', item.sku, `Поступление по ${order.id}: +${fmx(q, 2)} ${item.unit || 'шт.'}`);
    found++;
  }
  if (found) order.stocked = true;
  if (quiet) return;
  if (!found) toast('Позиции не найдены в справочнике товаров', 'info');
  else toast(`Остатки обновлены по ${found} ${plural(found, 'позиции', 'позициям', 'позициям')}`, 'info');
}
