import { type Courier, DELIVS, type Delivery, ME } from '#data';
import { dateStr, toast } from '#kit';
import { undoable, xChanged, xCreate, xDelete, xGet, xUpdate } from '#records';

/** Whether the money for a delivery lies in the cash desk. */
export const isBanked = ({ banked }: Delivery): boolean => xGet('cashop', banked)?.st === 'done';

/** What follows when the recipient has got the goods. Returns the way to take it back. */
export function handOver(r: Delivery): (() => void) | undefined {
  const { ord } = r;
  r.pod ||= 'Код из SMS';
  const before = xGet('order', ord)?.st;
  // Goods that came back stay a return.
  if (!before || before === 'done' || before === 'ret') return;
  xUpdate('order', ord, { st: 'done' });
  return () => {
    if (xGet('order', ord)?.st === 'done') xUpdate('order', ord, { st: before });
  };
}

/** The courier hands all cash in. */
export function acceptCash({ id, n, cash: sum }: Courier): void {
  const date = dateStr(0);
  const order = xCreate(
    'cashop',
    { kind: 'in', date, cp: `Курьер ${n}`, sum, basis: `Наложенный платёж за ${date}`, who: ME.name, cour: id },
    { silent: true },
  );
  for (const r of DELIVS) {
    if (r.cour !== id || r.st !== 'done' || !r.cod || isBanked(r)) continue;
    r.banked = order.id;
    xChanged('delivery', r.id, ['banked']);
  }
  undoable(() => {
    // The cash desk may have paid the money out by then, and says so.
    if (!xDelete('cashop', order.id, { quiet: true }).length) return;
    xDelete('jentry', order.entry, { quiet: true });
    toast('Изменения отменены', 'info');
  });
}
