import { hasArrived, PO, type PurchaseOrder, SKUS, type Sku, SUPPLIERS, TAX } from '#data';
import { dDiff, groupBy, sum } from '#kit';
import { toOrder } from '#record-types/stock/reorder.ts';
import { awaited } from '#record-types/supply/awaited.ts';
import { forNow } from '#records';

/** How an item will last, and how much of it has to be ordered. */
export interface Need {
  item: Sku;
  /** Units sold a day. */
  day: number;
  /** What orders on their way bring, and what stands in drafts of orders. */
  coming: number;
  drafted: number;
  /** How many days it lasts. */
  cover: number;
  /** How many days the supplier takes. */
  lead: number;
  need: number;
}

/** So many days of sales have to be there when an order comes. */
const AHEAD = 30;
const USUAL_LEAD = 14;

/** Goods that a supplier has yet to bring. */
interface Coming {
  q: number;
  st: PurchaseOrder['st'];
  /** In so many days; nobody may know. */
  days: number;
}

/** A product that several warehouses keep comes to the one that has ordered it. */
const place = (wh: string, name: string): string => `${wh} ${name}`;

const comingGoods = forNow((): Map<string, Coming[]> => {
  const goods = PO.filter((order) => !hasArrived(order)).flatMap((order) => {
    const days = dDiff(order.eta) ?? Number.POSITIVE_INFINITY;
    return [...awaited(order)].map(([n, q]) => ({ at: place(order.wh, n), q, st: order.st, days }));
  });
  return groupBy(goods, ({ at }) => at);
});

const comingOf = ({ wh, n }: Sku): readonly Coming[] => comingGoods().get(place(wh, n)) ?? [];

/** Whether it stands in more than a draft. */
const isOrdered = ({ st }: Coming): boolean => st !== 'draft';

/** How many days the stock lasts, with the orders that come before it has run out. */
function lasts(qty: number, day: number, coming: readonly Coming[]): number {
  let end = qty / day;
  for (const { q, days } of coming.toSorted((a, b) => a.days - b.days)) if (days <= end) end += q / day;
  return Math.floor(end);
}

const amount = (goods: readonly Coming[]): number => TAX.r2(sum(goods.map(({ q }) => q)));

/** How much of an item orders on their way bring. */
export const onItsWay = (item: Sku): number => amount(comingOf(item).filter(isOrdered));

/** What all items need, first what runs out first. */
export const trNeeds = forNow((): Need[] => {
  const leads = new Map(SUPPLIERS.toReversed().map(({ n, lead = '' }) => [n, Number.parseInt(lead, 10)]));
  const needs = SKUS.map((item): Need => {
    // What hasn't been sold yet will be: it counts as one a day.
    const day = Math.max(0.2, item.sold || 1);
    const ordered = comingOf(item);
    const way = ordered.filter(isOrdered);
    const lead = leads.get(item.sup ?? '') || USUAL_LEAD;
    const missing = Math.ceil(TAX.r2(day * (lead + AHEAD))) - item.qty - amount(ordered);
    return {
      item,
      day,
      coming: amount(way),
      drafted: amount(ordered) - amount(way),
      cover: lasts(item.qty, day, way),
      lead,
      need: missing > 0 ? Math.ceil(missing / 10) * 10 : 0,
    };
  });
  return needs.sort((a, b) => a.cover - b.cover);
});

/** What it costs to order that much. */
export const costOf = (needs: readonly Need[]): number => sum(needs.map(({ item, need }) => need * toOrder(item).p));
