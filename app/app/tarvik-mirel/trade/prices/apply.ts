import { type PriceSetting, priceType, RETAIL, SKUS } from '#data';
import { count, groupBy, toast } from '#kit';
import { inOneGo, xGet, xUpdate } from '#records';

const priceOf = (sku: string): number | undefined => xGet('sku', sku)?.price;

/** Only retail prices are kept with the goods. All others follow from them by the rules of their types. */
export const isRetail = ({ pt }: PriceSetting): boolean => priceType(pt)?.id === RETAIL;

/** How many goods have got another price since the setting was made. */
export const outdated = (r: PriceSetting): number =>
  isRetail(r) ? r.items.filter(({ sku, old }) => (priceOf(sku) ?? old) !== old).length : 0;

/** Gives goods the prices of a retail setting, in all warehouses that keep them. Returns what takes that back. */
export function applyPrices({ items }: PriceSetting): () => void {
  const byName = groupBy(SKUS, ({ n }) => n);
  const prices = items.flatMap(({ sku, nw }) =>
    (byName.get(xGet('sku', sku)?.n ?? '') ?? []).map((item) => ({ sku: item.sku, before: item.price, nw })),
  );
  inOneGo(() => {
    for (const { sku, nw } of prices) xUpdate('sku', sku, { price: nw });
  });
  return () => {
    let kept = 0;
    inOneGo(() => {
      for (const { sku, before, nw } of prices)
        if (priceOf(sku) === nw) xUpdate('sku', sku, { price: before });
        else if (priceOf(sku) !== undefined) kept++;
    });
    if (kept)
      toast(`Цена ${count(kept, 'товара', 'товаров', 'товаров')} осталась: её изменили уже после установки`, 'info');
  };
}
