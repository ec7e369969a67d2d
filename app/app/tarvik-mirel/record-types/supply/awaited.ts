import {
  type GoodsReceipt,
  hasArrived,
  type LineItem,
  moved,
  type PurchaseOrder,
  quantities,
  RCPTS,
  type StockGoods,
  TAX,
  type WarehouseTask,
  WTASKS,
} from '#data';
import { fmx, groupBy } from '#kit';
import { forNow, xGet } from '#records';
import { arriving } from '../stock/goods.ts';

// Goods reach the warehouse with their order, by warehouse tasks or with a receipt. Whichever comes first brings them.

type Goods = Pick<LineItem, 'n' | 'q'>;

// What each order has. Whether it is done is asked anew each time, as that may have changed just now.
const tasks = forNow(() => groupBy(WTASKS, ({ ref }) => ref));
const receipts = forNow(() => groupBy(RCPTS, ({ po }) => po));

/** The receipts that the warehouse has accepted for an order. They have closed it, also when less has come. */
const accepted = ({ id }: PurchaseOrder): GoodsReceipt[] =>
  receipts()
    .get(id)
    ?.filter(({ st }) => st === 'done') ?? [];

/** What has come with an accepted receipt. Goods that the stock list doesn't know stand in its lines alone. */
const taken = ({ lines, goods = [] }: GoodsReceipt): Goods[] => [...goods, ...lines.filter(({ n }) => !goods.some((one) => one.n === n))];

export const isReceipted = (order: PurchaseOrder): boolean => accepted(order).length > 0;

/** What has come with an order itself and by warehouse tasks, or by all but one of these. */
function brought(order: PurchaseOrder, except?: WarehouseTask): Goods[] {
  const done = (tasks().get(order.id) ?? []).filter(({ id, kind, st }) => kind === 'recv' && st === 'done' && id !== except?.id);
  return [
    ...done.flatMap((task) => task.lines.map((line) => ({ n: line.n, q: moved(task, line) }))),
    // One that says nothing of it has brought all by itself.
    ...(order.st === 'recv' ? (order.goods ?? order.lines) : []),
  ];
}

/** How much of each of its goods an order has yet to bring, in whatever way, or with one more warehouse task. */
export function awaited(order: PurchaseOrder, except?: WarehouseTask): Map<string, number> {
  const here = quantities([...brought(order, except), ...accepted(order).flatMap(taken)]);
  const left = quantities(order.lines);
  for (const [n, q] of left) left.set(n, Math.max(0, TAX.r2(q - (here.get(n) ?? 0))));
  return left;
}

/** What is still to come of an order of which a part is here: "Кофе в зёрнах × 190". */
export function stillAwaited(order: PurchaseOrder): string {
  const left = awaited(order);
  const isPart = !hasArrived(order) && order.lines.some(({ n, q }) => left.get(n)! < q);
  return isPart ? [...left].flatMap(([n, q]) => (q > 0 ? `${n}\u00a0×\u00a0${fmx(q, 2)}` : [])).join('; ') : '';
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
  const [left, here] = [awaited(order), quantities(brought(order))];
  const known = ({ n, q }: StockGoods) => Math.min(here.get(n) ?? 0, Math.max(0, q - (left.get(n) ?? 0)));
  return goods.map((one) => ({ ...one, q: TAX.r2(one.q - known(one)) }));
}

/** What the receipt of an order begins with: where it comes from, and all that is still to come. */
export function expected(order: PurchaseOrder): Pick<GoodsReceipt, 'po' | 'sup' | 'wh' | 'lines'> {
  const left = awaited(order);
  const lines = order.lines.flatMap((line) => {
    const rest = left.get(line.n)!;
    const q = Math.min(line.q, rest);
    left.set(line.n, TAX.r2(rest - q));
    return q ? { ...line, q } : [];
  });
  return { po: order.id, sup: order.sup, wh: order.wh, lines };
}
