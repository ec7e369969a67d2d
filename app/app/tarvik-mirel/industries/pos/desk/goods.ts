import { type CashShift, DISHES, type Dish, type Receipt, SKUS, type Sku } from '#data';
import { isoDay, toast, today0 } from '#kit';
import { lacksPapers } from '#record-types/stock/certificates.ts';
import { lacking, xChanged, xGet } from '#records';
import { sellsDishes } from '../points.ts';
import type { Good, Sale } from './sale.ts';

/** What the names of marked goods in the warehouses have in them. */
const MARKED = /косметик|парфюм|вода|молок/i;

/** Why something may not be sold, however much of it there is. */
function barred(good: Pick<Dish, 'n' | 'cert'> & { out?: boolean }): string | undefined {
  if (good.out) return 'Стоп-лист';
  return lacksPapers(good) ? 'Нет действующей декларации' : undefined;
}

const onMenu = (): Good[] =>
  DISHES.map((dish) => {
    const { id, n, cat, price, mark, vol } = dish;
    return { id, n, cat, p: price, k: 'dish', out: barred(dish), mark, vol };
  });

/** Where several warehouses keep a product, those that have none of it aren't offered beside the others. */
function offered(): Sku[] {
  const there = new Set(SKUS.filter(({ qty }) => qty > 0).map(({ n }) => n));
  return SKUS.filter(({ n, qty }) => qty > 0 || !there.has(n));
}

const inStock = (): Good[] =>
  offered().map(({ sku, n, cat, price, qty, bar }) => ({
    id: sku,
    n,
    cat: cat || 'Товары',
    p: price,
    k: 'sku',
    bar,
    out: qty > 0 ? barred({ n }) : 'Нет в наличии',
    mark: MARKED.test(n),
  }));

/** Cafés sell what is on the menu, the showroom what the warehouses have. */
export const goodsOf = (shift: CashShift): Good[] => (sellsDishes(shift) ? onMenu() : inStock());

/** What lines of a sale take from the stock. */
export const fromStock = (lines: Sale['lines']): NonNullable<Receipt['goods']> =>
  lines.flatMap(({ good: { id, k }, q }) =>
    k === 'sku' ? [{ sku: id, q, unit: xGet('sku', id)?.unit || 'шт.' }] : [],
  );

/** Tells the cashier why something can't be sold. */
export const refuse = (name: string, why: string) => toast(`${name}: ${why.toLowerCase()}`, 'warn');

/** Whether all of that can be sold now: much may have happened since it was put into the sale. The cashier hears what can't. */
export function canSell(lines: Sale['lines']): boolean {
  for (const { good } of lines) {
    const now = xGet(good.k, good.id);
    const why = now && barred(now);
    if (!why) continue;
    refuse(now.n, why);
    return false;
  }
  const lack = lacking('receipt', [], [{ goods: fromStock(lines) }]);
  if (lack) toast(lack, 'warn');
  return !lack;
}

/** Counts the dishes that were sold. */
export function countDishes({ lines }: Sale): void {
  const today = isoDay(today0());
  for (const { good, q } of lines) {
    const dish = good.k === 'dish' && xGet('dish', good.id);
    if (!dish) continue;
    dish.sold += q;
    dish.days = { ...dish.days, [today]: (dish.days?.[today] ?? 0) + q };
    xChanged('dish', dish.id, ['sold', 'days']);
  }
}
