import { type LineItem, type PurchaseOrder, skuNamed, TAX, WTASKS } from '#data';
import { fmx, plural, sum, toast } from '#kit';
import { xLog } from '#records';

/** What of an order the warehouse hasn't taken in yet. */
export function awaited({ id, lines }: PurchaseOrder): LineItem[] {
  const here = WTASKS.filter(({ kind, ref, booked }) => kind === 'recv' && ref === id && booked).flatMap((task) => task.lines);
  return lines
    .map((line) => ({ ...line, q: TAX.r2(line.q - sum(here.filter(({ n }) => n === line.n).map(({ q }) => q))) }))
    .filter(({ q }) => q > 0);
}

/** Puts what an order has brought into the stock list, once. */
export function receiveGoods(order: PurchaseOrder, quiet?: boolean): void {
  if (order.stocked) return;
  let found = 0;
  for (const { n, q } of awaited(order)) {
    const item = skuNamed(n, order.wh);
    if (!item) continue;
    item.qty = TAX.r2(item.qty + q);
    xLog('sku', item.sku, `Поступление по ${order.id}: +${fmx(q, 2)} ${item.unit || 'шт.'}`);
    found++;
  }
  if (found) order.stocked = true;
  if (quiet) return;
  if (!found) toast('Позиции не найдены в справочнике товаров', 'info');
  else toast(`Остатки обновлены по ${found} ${plural(found, 'позиции', 'позициям', 'позициям')}`, 'info');
}
