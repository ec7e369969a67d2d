import { SKUS, type Sku, TAX } from '#data';
import { groupBy, sum } from '#kit';

export interface ProductSales {
  n: string;
  cat: string;
  sku: string;
  /** Within a month: units, roubles without VAT, and what the goods were bought for. */
  sold: number;
  revenue: number;
  cost: number;
}

const DAYS = 30;

/** What each product brings. One that several warehouses keep counts once. */
export function productSales(): ProductSales[] {
  const vat = TAX.vatOfBiz('retail');
  return [...groupBy(SKUS, ({ n }) => n).values()].map((items) => {
    const inMonth = (each: (item: Sku) => number) =>
      TAX.r2(sum(items.map((item) => DAYS * (item.sold ?? 0) * each(item))));
    const [{ n, cat, sku }] = items;
    return {
      n,
      cat,
      sku,
      sold: inMonth(() => 1),
      revenue: inMonth(({ price }) => TAX.net(price, vat)),
      cost: inMonth(({ cost = 0 }) => cost),
    };
  });
}
