import {
  type GoodsReceipt,
  type LineItem,
  moved,
  type PurchaseOrder,
  RCPTS,
  type StockGoods,
  TAX,
  type WarehouseTask,
  WTASKS,
} from '#data';
import { groupBy } from '#kit';
import { forNow, xGet } from '#records';
import { arriving } from '../stock/goods.ts';

// Goods reach the warehouse with their order, by warehouse tasks or with a receipt. Whichever comes first brings them.

type Quantities = Map<string, number>;

const addTo = (all: Quantities, { n, q }: Pick<LineItem, 'n' | 'q'>): unknown => all.set(n, TAX.r2((all.get(n) ?? 0) + q));

// What each order has. Whether it is done is asked anew each time, as that may have changed just now.
const tasks = forNow(() => groupBy(WTASKS, ({ ref }) => ref));
const receipts = forNow(() => groupBy(RCPTS, ({ po }) => po));

/** The receipts that the warehouse has accepted for an order. They have closed it, also when less has come. */
const accepted = ({ id }: PurchaseOrder): GoodsReceipt[] =>
  receipts()
    .get(id)
    ?.filter(({ st }) => st === 'done') ?? [];

/** What has come with an accepted receipt. Goods that the stock list doesn't know stand in its lines alone. */
const taken = ({ lines, goods = [] }: GoodsReceipt): Pick<LineItem, 'n' | 'q'>[] => [
  ...goods,
  ...lines.filter(({ n }) => !goods.some((one) => one.n === n)),
];

export const isReceipted = (order: PurchaseOrder): boolean => accepted(order).length > 0;

/** How much of each of its goods has come with an order itself and by warehouse tasks, or by all but one of these. */
function brought(order: PurchaseOrder, except?: WarehouseTask): Quantities {
  const here: Quantities = new Map();
  for (const task of tasks().get(order.id) ?? [])
    if (task.kind === 'recv' && task.st === 'done' && task.id !== except?.id)
      for (const line of task.lines) addTo(here, { n: line.n, q: moved(task, line) });
  // One that says nothing of it has brought all by itself.
  if (order.st === 'recv') for (const goods of order.goods ?? order.lines) addTo(here, goods);
  return here;
}

/** How much of each of its goods an order has yet to bring, in whatever way, or with one more warehouse task. */
export function awaited(order: PurchaseOrder, except?: WarehouseTask): Quantities {
  const here = brought(order, except);
  for (const goods of accepted(order).flatMap(taken)) addTo(here, goods);
  const left: Quantities = new Map();
  for (const line of order.lines) addTo(left, line);
  for (const [n, q] of left) left.set(n, Math.max(0, TAX.r2(q - (here.get(n) ?? 0))));
  return left;
}

/** Notes what comes with an order itself: all that nothing else has brought, and nothing once a receipt has closed it. */
export function receiveGoods(order: PurchaseOrder): void {
  const rest = isReceipted(order) ? [] : [...awaited({ ...order, goods: [] })];
  const lines = rest.map(([n, q]) => ({ n, q })).filter(({ q }) => q);
  order.goods = arriving(order.wh, lines);
}

/**
 * What comes into the warehouse with a receipt. Where it lists more than its order has yet to bring, some of that may be here
 * already, and the rest has come beyond what was ordered.
 */
export function receiptGoods({ po, wh, lines }: GoodsReceipt): StockGoods[] {
  const goods = arriving(wh, lines);
  const order = xGet('po', po);
  if (!order) return goods;
  const [left, here] = [awaited(order), brought(order)];
  const known = ({ n, q }: StockGoods) => Math.min(here.get(n) ?? 0, Math.max(0, q - (left.get(n) ?? 0)));
  return goods.map((one) => ({ ...one, q: TAX.r2(one.q - known(one)) }));
}

/** What the receipt of an order begins with: where it comes from, and all that is still to come. */
export function expected(order: PurchaseOrder): Pick<GoodsReceipt, 'po' | 'sup' | 'wh' | 'lines'> {
  const left = awaited(order);
  const lines = order.lines.flatMap((line) => {
    const q = Math.min(line.q, left.get(line.n)!);
    addTo(left, { n: line.n, q: -q });
    return q ? { ...line, q } : [];
  });
  return { po: order.id, sup: order.sup, wh: order.wh, lines };
}
