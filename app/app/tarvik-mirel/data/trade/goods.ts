import { type LineItem, xLinesNet } from '../items.ts';
import { SKUS, skuNamed } from '../sales/stock.ts';
import { TAX } from '../taxes/index.ts';
import { r2 } from '../taxes/rounding.ts';

/** Goods that a document has moved, by the item of the stock list that they went into or came from. */
export interface StockGoods {
  sku: string;
  n: string;
  q: number;
  unit: string;
}

/** How much there is of each product in lines, by its name. */
export function quantities(lines: readonly Pick<LineItem, 'n' | 'q'>[]): Map<string, number> {
  const all = new Map<string, number>();
  for (const { n, q } of lines) all.set(n, r2((all.get(n) ?? 0) + q));
  return all;
}

/** The items that a warehouse's document means, each once with all of its lines. What the stock list doesn't know has none. */
export function goodsAt(wh: string, lines: readonly Pick<LineItem, 'n' | 'q'>[]): StockGoods[] {
  const found = new Map<string, StockGoods>();
  for (const { n, q } of lines) {
    const { sku, unit = 'шт.' } = skuNamed(n, wh) ?? {};
    if (sku) found.set(sku, { sku, n, q: r2((found.get(sku)?.q ?? 0) + q), unit });
  }
  return [...found.values()];
}

/**
 * Demo lines by article and quantity. Their prices are the retail ones without VAT times a factor; `cost`: what the goods are
 * bought for.
 */
export const trL = (lines: readonly (readonly [sku: string, q: number])[], factor: number | 'cost' = 'cost'): LineItem[] =>
  lines.map(([sku, q]) => {
    const { n, price, cost } = SKUS.find((item) => item.sku === sku)!;
    return { n, q, p: factor === 'cost' ? cost! : r2(TAX.net(price, TAX.docVat()) * factor), sku };
  });

/** What a document of goods costs without VAT, in whole roubles. */
export const trNet = ({ lines }: { lines: readonly LineItem[] }): number => Math.round(xLinesNet(lines));

/** How many units a document is about. */
export const trQty = ({ lines }: { lines: readonly LineItem[] }): number => r2(lines.reduce((all, { q }) => all + q, 0));
