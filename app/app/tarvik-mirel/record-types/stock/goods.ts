import { goodsAt, type LineItem, type StockGoods } from '#data';
import { fmx } from '#kit';
import { type Addition, xGet } from '#records';
import { articleIn } from './articles.ts';

// Documents that move goods note which, at the moment when they do so. What they note is all that they add to the stock.

type Lines = readonly Pick<LineItem, 'n' | 'q'>[];

/** The field in which they do: nobody sees it, and it follows the names of the goods. */
export const MOVED = {
  l: 'Движение товаров',
  ref: 'sku',
  items: true,
  inner: true,
} as const;

/** What a warehouse can give of the goods in lines: no more than there is. */
export const leaving = (wh: string, lines: Lines): StockGoods[] =>
  goodsAt(wh, lines)
    .map((goods) => ({ ...goods, q: Math.min(goods.q, xGet('sku', goods.sku)?.qty ?? 0) }))
    .filter(({ q }) => q > 0);

/** What comes into a warehouse with lines. It begins to keep goods that only others have kept, or that lie in the trash. */
export function arriving(wh: string, lines: Lines): StockGoods[] {
  for (const { n } of lines) articleIn(wh, n);
  return goodsAt(wh, lines);
}

/** Goods of which a warehouse has less than lines need, all lines of the same goods together. */
export const short = (wh: string, lines: Lines): (StockGoods & { has: number })[] =>
  goodsAt(wh, lines)
    .map((goods) => ({ ...goods, has: xGet('sku', goods.sku)?.qty ?? 0 }))
    .filter(({ q, has }) => q > has);

/** What a document adds to the stock or, with −1, takes from it, for the type's `adds`. The history of the item says why. */
export const moves = (goods: readonly StockGoods[] | undefined, sign: 1 | -1, why: string): Addition[] =>
  (goods ?? []).map(({ sku, q, unit }) => ['sku', sku, { qty: sign * q }, `${why}: ${sign < 0 ? '−' : '+'}${fmx(q, 2)} ${unit}`]);
