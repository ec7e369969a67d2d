import { type CashShift, cafeShift, DISHES, type Receipt, SKUS, TAX } from '#data';
import { fmx } from '#kit';
import { xChanged, xGet, xLog } from '#records';
import type { Good, Sale } from './register.ts';

/** What carries a marking code that the register has to read. */
const MARKED = /косметик|парфюм|вода|молок/i;

const onMenu = (): Good[] =>
  DISHES.map(({ id, n, cat, price, out }) => ({ id, n, cat, p: price, k: 'dish', out: out ? 'Стоп-лист' : undefined }));

const inStock = (): Good[] =>
  SKUS.map(({ sku, n, cat, price, qty, bar }) => ({
    id: sku,
    n,
    cat: cat || 'Товары',
    p: price,
    k: 'sku',
    bar,
    out: qty > 0 ? undefined : 'Нет в наличии',
    tag: MARKED.test(n) ? ['scan', 'Маркировка'] : undefined,
  }));

/** Cafés sell what is on the menu, the showroom what the warehouses have. */
export const goodsOf = (shift: CashShift): Good[] => (cafeShift(shift) ? onMenu() : inStock());

/** Counts the dishes of a sale, and takes its goods from the stock. One entry in the audit log tells of all that. */
export function takeGoods({ lines }: Sale, { id }: Receipt): void {
  for (const { good, q } of lines) {
    const dish = good.k === 'dish' && xGet('dish', good.id);
    if (dish) {
      dish.sold += q;
      xChanged('dish', dish.id, ['sold']);
    }
    const item = good.k === 'sku' && xGet('sku', good.id);
    if (item) {
      item.qty = Math.max(0, TAX.r2(item.qty - q));
      xLog('sku', item.sku, `Продано ${fmx(q)} ${item.unit || 'шт.'}, чек ${id}`);
      xChanged('sku', item.sku, ['qty']);
    }
  }
}
