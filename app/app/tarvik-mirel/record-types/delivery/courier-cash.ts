import { type CashOrder, type Courier, DELIVS, type Delivery, inNotes, ME } from '#data';
import { dateStr, sum, toast } from '#kit';
import { type CreateOptions, isUntouched, undoable, xChanged, xCreate, xDelete, xGet } from '#records';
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

/** The deliveries whose money a courier still has in notes. */
export const unbanked = ({ id }: Courier): Delivery[] =>
  DELIVS.filter((r) => r.cour === id && r.st === 'done' && inNotes(r) && !isBanked(r));

/** The courier hands all cash in. `more` says who takes it, and what for. */
export function handIn(courier: Courier, more: Partial<CashOrder>, options?: CreateOptions): CashOrder {
  const { id, n, cash: sum } = courier;
  const date = dateStr(0);
  const brought = unbanked(courier);
  const order = xCreate(
    'cashop',
    { kind: 'in', date, cp: `Курьер ${n}`, sum, basis: `Наложенный платёж за ${date}`, cour: id, ...more },
    { silent: true, ...options },
  );
  courier.banked = order.id;
  xChanged('courier', id, ['banked']);
  for (const r of brought) {
    r.banked = order.id;
    xChanged('delivery', r.id, ['banked']);
  }
  return order;
}

/** The user takes all cash that a courier has. */
export function acceptCash(courier: Courier): void {
  const order = handIn(courier, { who: ME.name });
  undoable(() => {
    // The cash desk may have paid the money out by then, and says so.
    if (!xDelete('cashop', order.id, { quiet: true }).length) return;
    xDelete('jentry', order.entry, { quiet: true });
    toast('Изменения отменены', 'info');
  });
}
