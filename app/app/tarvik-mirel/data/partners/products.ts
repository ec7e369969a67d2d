import { groupBy, sum } from '#kit';
import { SKUS, type Sku } from '../sales/stock.ts';

/**
 * What the client can order. A product is its name, and may lie in several warehouses: it is one product all the same,
 * with the article and price that it had first, and with what all of them keep.
 */
export const products = (): Sku[] =>
  [...groupBy(SKUS.toReversed(), ({ n }) => n).values()]
    .map((same) => (same.length > 1 ? { ...same[0], qty: sum(same.map(({ qty }) => qty)) } : same[0]))
    .reverse();
