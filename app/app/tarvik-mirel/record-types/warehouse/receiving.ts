import { type PurchaseOrder, skuNamed, type TaskLine, type WarehouseTask, WH_STAFF, WTASKS } from '#data';
import { fmtD, toast } from '#kit';
import { asBefore, type Change, xCreate, xDelete, xEq, xUpdate } from '#records';
import './task.ts';

/** What an order brings, and where it goes. */
const goodsOf = ({ wh, lines }: PurchaseOrder): TaskLine[] =>
  lines.map(({ n, q }, i) => ({
    sku: skuNamed(n, wh)?.sku ?? '—',
    n,
    cell: `A-${String(i + 1).padStart(2, '0')}-1`,
    q: Number(q) || 0,
    f: 0,
  }));

/** Asks the warehouse to take in what a purchase order brings, once. Returns what takes that back. */
export function expectGoods(order: PurchaseOrder, quiet?: boolean): (() => void) | undefined {
  const { id: ref, wh, eta } = order;
  if (WTASKS.some((task) => task.ref === ref)) return;
  const { id } = xCreate('wtask', {
    kind: 'recv',
    wh: wh || 'Москва',
    ref,
    who: WH_STAFF()[0],
    pri: '2',
    due: fmtD(eta),
    lines: goodsOf(order),
  });
  if (!quiet) toast(`Склад получил задание на приёмку ${id}`, 'info');
  return () => void xDelete('wtask', id, { quiet: true, spare: true });
}

const receiptsOf = ({ id }: PurchaseOrder) => WTASKS.filter(({ kind, ref, st }) => kind === 'recv' && ref === id && st !== 'done');

/** Whether a task is about all that an order brings. */
const coversAll = ({ lines }: WarehouseTask, order: PurchaseOrder): boolean => {
  const planned = lines.map((line) => ({ ...line, f: 0, short: undefined }));
  return xEq(planned, goodsOf(order));
};

/** Tells the warehouse when an order was corrected. A task about a part of the goods stays as it is. */
export function expectChanged(order: PurchaseOrder, changes: readonly Change[]): void {
  const before = asBefore(order, changes);
  for (const task of receiptsOf(order).filter((one) => coversAll(one, before))) {
    const done = new Map(task.lines.map(({ n, f, short }) => [n, { f, short }]));
    xUpdate('wtask', task.id, {
      wh: order.wh,
      lines: goodsOf(order).map((line) => ({ ...line, ...done.get(line.n) })),
      ...(before.eta !== order.eta && { due: fmtD(order.eta) }),
    });
  }
}

/** The goods were taken in with the order, or with a receipt, so nobody has to do it again. Returns what takes that back. */
export function endReceiving(order: PurchaseOrder, rcpt?: string): () => void {
  const ended = receiptsOf(order).map(({ id, lines, st }) => ({ id, lines, st }));
  for (const { id } of ended) xUpdate('wtask', id, { st: 'done', rcpt });
  return () => {
    for (const { id, ...before } of ended) xUpdate('wtask', id, before);
  };
}
