import { $, A, closeModal, S } from '#kit';
import { refresh } from '#shell';
import { scansInto } from '../../engine/scanner.ts';
import { putIn } from './fill.ts';
import { goodsOf, refuse } from './goods.ts';
import { found, hasCode, wanted } from './shelf.ts';
import { deskShift } from './state.ts';

/** Brings the cashier to the search, where the next code is read. */
export const readNext = scansInto('.seek [type=search]', () => {
  // A receipt is only looked at, and the next buyer is there already.
  if ($('.modal:focus-within .receipt')) closeModal(true);
});

/**
 * A scanner types a code and presses Enter: what has that code is in the sale at once, and the next one can be read. The
 * same goes for the only one that is found by its name.
 */
A.posScan = () => {
  const shift = deskShift();
  const text = wanted();
  if (!shift || !text) return;
  const all = goodsOf(shift);
  const [first, second] = found(all);
  const good = all.find((one) => hasCode(one, text)) ?? (second ? undefined : first);
  if (good && !good.out) {
    S.pos.q = '';
    refresh();
  }
  // A question about the goods takes the keys from there.
  readNext();
  if (good?.out) refuse(good.n, good.out);
  else if (good) putIn(shift, good);
};
