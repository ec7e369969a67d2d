/*
 * Asks the cashier to confirm, then marks the shift closed and empties the sale kept for it.
 */
import type { CashShift } from '#data';
import { confirmBox, fnum, rub, toast } from '#kit';
import { xUpdate } from '#records';
import { stillOpen } from './desk/book.ts';
import { register } from './desk/register.ts';
import { keepSale } from './desk/state.ts';

/** Asks whether to close a shift. */
export function closeShift(shift: CashShift): void {
  const { id, pt, sum, chk } = shift;
  const { follows, done } = register.closing;
  confirmBox({
    title: `Закрыть смену ${id}?`,
    text: `${pt}. Выручка ${rub(sum)}, чеков ${fnum(chk)}. ${follows}`,
    ok: 'Закрыть смену',
    byHand: true,
    onOk() {
      // Another window may have closed the shift while the question was open; stillOpen tells the
      // cashier so.
      if (!stillOpen(shift)) return;
      xUpdate('kshift', id, { st: 'closed' });
      // The id is needed, as this shift needn't be the desk's.
      keepSale({ lines: [] }, id);
      toast(done);
    },
  });
}
