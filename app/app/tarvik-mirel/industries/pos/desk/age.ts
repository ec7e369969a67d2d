import { confirmBox, S } from '#kit';
import { register } from './register.ts';
import type { Good } from './sale.ts';
import { keepSale, saleAt } from './state.ts';

/** Goes on once the buyer may have these goods. Each buyer is asked for their age at most once. */
export function ofAge(goods: readonly Good[], goOn: () => void): void {
  const { shift } = S.pos;
  if (saleAt().age || !goods.some(({ vol }) => vol)) {
    goOn();
    return;
  }
  confirmBox({
    ...register.adults,
    byHand: true,
    onOk() {
      // The desk may have gone on to another point meanwhile, and its buyer.
      if (S.pos.shift !== shift) return;
      goOn();
      keepSale({ ...saleAt(), age: true });
    },
  });
}
