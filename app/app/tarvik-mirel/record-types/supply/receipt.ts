import { type PurchaseOrder, skuNamed, TAX } from '#data';
import { fmx, plural, toast } from '#kit';
import { xLog } from '#records';

/** Puts what an order has brought into the stock list, once. */
export function receiveGoods(order: PurchaseOrder, quiet?: boolean): void {
  if (order.stocked) return;
  let found = 0;
  for (const { n, q } of order.lines) {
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
