import { missing, moved, type Sku, skuNamed, TAX, type TaskLine, type WarehouseTask } from '#data';
import { xGet } from '#records';
import { corrections, restOf } from '../stock/corrections.ts';
import { awaited } from '../supply/awaited.ts';

/** The earphones of which two have gone astray. */
const ASTRAY = 'EL-1042';

/** What was found where nobody has counted: what the books say, but for the earphones. */
const found = ({ sku, q }: TaskLine): number => (sku === ASTRAY ? Math.max(0, q - 2) : q);

/** How much of the goods in a receipt is new: some may have come with their order, or with another receipt. */
function newGoods(task: WarehouseTask): (n: string, q: number) => number {
  if (task.rcpt) return () => 0;
  const order = xGet('po', task.ref);
  if (!order) return (_, q) => q;
  const due = awaited(order, task);
  return (n, q) => {
    // Until the order is closed, a lorry may bring more than was ordered.
    const part = Math.min(q, due.get(n) ?? (order.st === 'recv' ? 0 : q));
    if (due.has(n)) due.set(n, TAX.r2(due.get(n)! - part));
    return part;
  };
}

/** The item that a line is about, in the warehouse of its task if that keeps one. */
function itemOf({ wh }: WarehouseTask, { sku, n }: TaskLine): Sku | undefined {
  const item = xGet('sku', sku);
  return item?.wh === wh && item.n === n ? item : skuNamed(n, wh);
}

/** The lines of a task as they stand when all is done that can be, with what the stock list can't take of them. */
export function allDone(task: WarehouseTask): TaskLine[] {
  const { kind } = task;
  const partOf = newGoods(task);
  const corrected = kind === 'count' ? corrections(true, task) : undefined;
  return task.lines.map(({ put: _, ...line }) => {
    const item = kind === 'recv' ? undefined : itemOf(task, line);
    const f = kind === 'count' ? (line.f ?? found(line)) : TAX.r2(line.q - missing(line));
    const done = { ...line, f, sku: item?.sku ?? line.sku };
    const all = moved(task, done);
    const own = corrected ? restOf(all, done, corrected) : all;
    // No more leaves than there is.
    const put = kind === 'recv' ? partOf(line.n, all) : Math.max(own, -(item?.qty ?? 0));
    return put === all ? done : { ...done, put };
  });
}
