import { type PurchaseOrder, skuNamed, WH_STAFF, WTASKS } from '#data';
import { fmtD, toast } from '#kit';
import { xCreate, xUpdate } from '#records';
import { poReached } from '../supply/purchase-progress.ts';
import { allDone } from './finish.ts';

/** Asks the warehouse to take in what a purchase order brings, once. */
function expectGoods({ id, wh, eta, lines }: PurchaseOrder, quiet?: boolean): void {
  if (WTASKS.some(({ ref }) => ref === id)) return;
  const task = xCreate(
    'wtask',
    {
      kind: 'recv',
      wh: wh || 'Москва',
      ref: id,
      who: WH_STAFF()[0],
      pri: '2',
      due: fmtD(eta),
      lines: lines.map(({ n, q }, i) => ({
        sku: skuNamed(n, wh)?.sku ?? '—',
        n,
        cell: `A-${String(i + 1).padStart(2, '0')}-1`,
        q: Number(q) || 0,
        f: 0,
      })),
    },
    { silent: true },
  );
  if (!quiet) toast(`Склад получил задание на приёмку ${task.id}`, 'info');
}

/** The goods were taken in with the order, so nobody has to do it again. */
function endReceiving({ id }: PurchaseOrder): void {
  for (const task of WTASKS)
    if (task.kind === 'recv' && task.ref === id && task.st !== 'done')
      xUpdate('wtask', task.id, { lines: allDone(task), st: 'done', booked: true });
}

poReached.wrap((inner) => (order, to, from, quiet) => {
  inner(order, to, from, quiet);
  if (to === 'transit') expectGoods(order, quiet);
  if (to === 'recv') endReceiving(order);
});
