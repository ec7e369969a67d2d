import { TAX, type TaskLine, type WarehouseTask } from '#data';
import { xGet } from '#records';
import { awaited } from '../supply/receipt.ts';

/** The earphones of which two have gone astray. */
const ASTRAY = 'EL-1042';

/** What was found where nobody has counted: what the books say, but for the earphones. */
const found = ({ sku, q }: TaskLine): number => (sku === ASTRAY ? Math.max(0, q - 2) : q);

/** By how much the count of a line is off. A cell may hold only a part of an item's stock, so the difference counts. */
export const offBy = ({ q, f }: TaskLine): number => TAX.r2((f ?? q) - q);

/** How much of the goods in a receipt the stock list hasn't got yet: some may have come with their order, or with others. */
function newGoods(task: WarehouseTask): (n: string, q: number) => number {
  const order = xGet('po', task.ref);
  if (!order) return (_, q) => q;
  const due = awaited(order, task);
  return (n, q) => {
    // Until the order is closed, a lorry may bring more than was ordered.
    const put = Math.min(q, due.get(n) ?? (order.st === 'recv' ? 0 : q));
    if (due.has(n)) due.set(n, TAX.r2(due.get(n)! - put));
    return put;
  };
}

/** The lines of a task as they stand when all of it is done. What is only picked or moved stays in the stock list. */
export function allDone(task: WarehouseTask): TaskLine[] {
  const newOf = newGoods(task);
  return task.lines.map((line) => {
    const { sku, n, q } = line;
    // No more leaves than there is.
    const most = xGet('sku', sku)?.qty ?? 0;
    switch (task.kind) {
      case 'recv':
        return { ...line, f: q, put: newOf(n, q) };
      case 'wo':
        return { ...line, f: q, put: -Math.min(q, most) };
      case 'count': {
        const counted = { ...line, f: line.f ?? found(line) };
        return { ...counted, put: Math.max(offBy(counted), -most) };
      }
      default:
        return { ...line, f: q };
    }
  });
}
