import { SKUS, type Sku } from '#data';
import { DB, TRASH, type UpdateOptions, xMeta, xUpdate } from '#records';

/**
 * A product has one name in all warehouses. Where the warehouse of the renamed item keeps another one of the old name, it
 * was a product of its own.
 */
export function renameProduct({ wh }: Sku, from: string, to: string, options: UpdateOptions): void {
  // An undo gives the old name back to those that had it.
  const hadIt = ({ sku }: Sku) => xMeta('sku', sku).h.find(({ f }) => f === 'n')?.from === to;
  const same = SKUS.filter((item) => item.n === from && (!options.exact || hadIt(item)));
  if (same.some((item) => item.wh === wh)) return;
  for (const { sku } of same) xUpdate('sku', sku, { n: to }, options);
  for (const { t, r } of TRASH)
    if (t === 'sku' && r.n === from) {
      r.n = to;
      DB.save('sku', r.sku);
    }
}
