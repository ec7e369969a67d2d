import { SKUS, type Sku } from '#data';
import { TRASH, xCreate, xRestore } from '#records';

/** All items, also those in the trash: they keep their names. */
export const allItems = (): Sku[] => [...SKUS, ...TRASH.flatMap(({ t, r }) => (t === 'sku' ? [r as unknown as Sku] : []))];

/** A warehouse gets an item of its own for goods of another one. Nobody has sold any there yet, or set a minimum. */
const beginToKeep = (item: Sku, wh: string): Sku =>
  // The article goes on to the next free number.
  xCreate('sku', { ...item, wh, qty: 0, min: 0, sold: 0 }, { silent: true });

/**
 * The article under which goods of that name come into a warehouse. An item that lies in the trash is back with them. Goods
 * that no warehouse knows have none.
 */
export function articleIn(wh: string, name: string): string | undefined {
  const same = allItems().filter(({ n }) => n === name);
  const item = same.find((one) => one.wh === wh) ?? (same.length ? beginToKeep(same[0], wh) : undefined);
  const deleted = TRASH.find(({ t, r }) => t === 'sku' && r.sku === item?.sku);
  if (deleted) xRestore(deleted.tid, true);
  return item?.sku;
}
