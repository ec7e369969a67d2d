import { hasArrived, PO, SKUS, type Sku } from '#data';
import { type UpdateOptions, xLog, xMeta, xUpdate } from '#records';

/**
 * A product has one name in all warehouses, and in the orders that will bring more of it: goods find their place by it.
 * Where the warehouse of the renamed item keeps another one of the old name, it was a product of its own.
 */
export function renameProduct({ wh }: Sku, from: string, to: string, options: UpdateOptions): void {
  // An undo gives the old name back to those that had it.
  const hadIt = ({ sku }: Sku) => xMeta('sku', sku).h.find(({ f }) => f === 'n')?.from === to;
  const same = SKUS.filter((item) => item.n === from && (!options.exact || hadIt(item)));
  if (same.some((item) => item.wh === wh)) return;
  for (const { sku } of same) xUpdate('sku', sku, { n: to }, options);

  if (SKUS.some(({ n }) => n === from)) return;
  for (const order of PO) {
    const lines = order.lines.filter(({ n }) => n === from);
    if (!lines.length || hasArrived(order)) continue;
    for (const line of lines) line.n = to;
    xLog('po', order.id, `Товар «${from}» переименован в «${to}»`);
  }
}
