import { type Courier, DELIVS, type Delivery, ME, TAX } from '#data';
import { dateStr, toast } from '#kit';
import { undoable, xChanged, xCreate, xDelete, xGet, xUpdate } from '#records';

/** Counts something to a courier, who may have been deleted. */
function credit(id: string, done: number, cash: number): void {
  const courier = xGet('courier', id);
  if (!courier) return;
  courier.done += done;
  courier.cash = TAX.r2(courier.cash + cash);
  xChanged('courier', id, ['done', 'cash']);
}

/** Whether the money for a delivery lies in the cash desk, so that nobody takes it once more. */
const isBanked = ({ banked }: Delivery): boolean => xGet('cashop', banked)?.st === 'done';

/** What follows when the recipient has got the goods. Returns the way to take it back. */
export function handOver(r: Delivery): () => void {
  const { cour, cod, ord } = r;
  r.pod ||= 'Код из SMS';
  credit(cour, 1, isBanked(r) ? 0 : cod);
  const order = xGet('order', ord);
  const before = order?.st;
  // Goods that came back stay a return.
  const isOpen = before && before !== 'done' && before !== 'ret';
  if (isOpen) xUpdate('order', ord, { st: 'done' });
  return () => {
    credit(cour, -1, isBanked(r) ? 0 : -cod);
    if (isOpen && xGet('order', ord)?.st === 'done') xUpdate('order', ord, { st: before });
  };
}

/** The courier hands all cash in. */
export function acceptCash({ id, n, cash: sum }: Courier): void {
  const date = dateStr(0);
  xUpdate('courier', id, { cash: 0 });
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
    xDelete('cashop', order.id, { quiet: true });
    xDelete('jentry', order.entry, { quiet: true });
    toast('Изменения отменены', 'info');
  });
}
