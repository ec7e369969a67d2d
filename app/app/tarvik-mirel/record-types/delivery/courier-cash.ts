import { type Courier, DELIVS, type Delivery, ME } from '#data';
import { dateStr, sum, toast } from '#kit';
import { isUntouched, undoable, xChanged, xCreate, xDelete, xGet } from '#records';
import { dayAfter } from '../term.ts';
import { isToday } from '../today.ts';

/** Whether the money for a delivery, or what a courier had, lies in the cash desk. */
export const isBanked = ({ banked }: Delivery | Courier): boolean => xGet('cashop', banked)?.st === 'done';

export const dayAfterHandingIn = ({ banked }: Courier): string | undefined => dayAfter(xGet('cashop', banked)?.date ?? '');

/** Who has handed all in has on the next day what that day's first deliveries have brought. */
export function takeAnew(r: Courier): void {
  const made = DELIVS.filter((one) => one.cour === r.id && one.st === 'done' && isToday(one) && isUntouched('delivery', one.id));
  r.cash += sum(made.map(({ cod }) => cod));
  xChanged('courier', r.id, ['cash']);
}

/** The courier hands all cash in. */
export function acceptCash(courier: Courier): void {
  const { id, n, cash: sum } = courier;
  const date = dateStr(0);
  const order = xCreate(
    'cashop',
    { kind: 'in', date, cp: `Курьер ${n}`, sum, basis: `Наложенный платёж за ${date}`, who: ME.name, cour: id },
    { silent: true },
  );
  courier.banked = order.id;
  xChanged('courier', id, ['banked']);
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
