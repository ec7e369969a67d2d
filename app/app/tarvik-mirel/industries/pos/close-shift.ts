import type { CashShift } from '#data';
import { confirmBox, fnum, inFull, toast } from '#kit';
import { xUpdate } from '#records';
import { stillOpen } from './desk/book.ts';
import type { Step } from './desk/register.ts';
import { keepSale } from './desk/state.ts';

/** Asks whether to close a shift. What follows from that, and what is said then, is up to its cash register. */
export function closeShift(shift: CashShift, { follows, done }: Step, money: (sum: number) => string = inFull): void {
  const { id, pt, sum, chk } = shift;
  confirmBox({
    title: `Закрыть смену ${id}?`,
    text: `${pt}. Выручка ${money(sum)}, чеков ${fnum(chk)}. ${follows}`,
    ok: 'Закрыть смену',
    onOk() {
      if (!stillOpen(shift)) return;
      xUpdate('kshift', id, { st: 'closed' });
      keepSale({ lines: [] }, id);
      toast(done);
    },
  });
}
