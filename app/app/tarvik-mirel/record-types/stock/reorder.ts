import { type LineItem, type Sku, SUPPLIERS } from '#data';
import { dateStr, toast } from '#kit';
import { xNew } from '#records';

/** How much of an item to order, and what for. */
export const toOrder = ({ sku, n, qty, min, price, cost }: Sku): LineItem => ({
  n,
  q: Math.max(Math.ceil(2 * min - qty), 10),
  p: cost || Math.round(0.55 * price),
  sku,
});

/** When goods arrive that are ordered from the supplier today. */
export function arrivalFrom(sup?: string): string {
  const lead = SUPPLIERS.find(({ n }) => n === sup)?.lead ?? '';
  return dateStr(Number.parseInt(lead, 10) || 21);
}

/** Opens a purchase order for the items, from the supplier and for the warehouse of the first. */
export function orderGoods(items: readonly Sku[]): void {
  const [{ sup, wh }] = items;
  xNew('po', { sup, wh, lines: items.map(toOrder) });
  if (items.some((item) => item.sup !== sup)) toast('Выбраны товары разных поставщиков: проверьте поставщика в заказе', 'warn');
}

export const orderItem = (item: Sku): void => orderGoods([item]);
