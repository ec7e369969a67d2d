import { hasArrived, isLow, PO, type PurchaseOrder, type Sku } from '#data';
import { groupBy } from '#kit';
import { arrivalFrom, toOrder } from '#record-types/stock/reorder.ts';
import { poReached } from '#record-types/supply/purchase-progress.ts';
import { xCreate, xRows } from '#records';

/** Orders goods. The order then waits for an approval. */
export function buy(order: Pick<PurchaseOrder, 'sup' | 'wh' | 'eta' | 'lines'>): PurchaseOrder {
  const made = xCreate('po', { ...order, st: 'appr' }, { silent: true, src: 'mirel' });
  poReached(made, 'appr', '', true);
  return made;
}

/** What runs out in a warehouse, unless an order for it is on its way there. */
export function runningOut(): Sku[] {
  const coming = new Set(
    PO.filter((order) => !hasArrived(order)).flatMap(({ wh, lines }) => lines.map(({ n }) => `${wh} ${n}`)),
  );
  return xRows('sku').filter((item) => item.sup && isLow(item) && !coming.has(`${item.wh} ${item.n}`));
}

/** Orders all that runs out: an order for each supplier and warehouse. */
export const buyMissing = (): PurchaseOrder[] =>
  [...groupBy(runningOut(), ({ sup, wh }) => `${wh} ${sup}`).values()].map((items) => {
    const [{ sup = '', wh }] = items;
    return buy({ sup, wh, eta: arrivalFrom(sup), lines: items.map(toOrder) });
  });
