import { type CashShift, cafeShift, firstPoint, inBiz, KS_PTS, ptBiz } from '#data';
import { sum } from '#kit';
import { xBusinesses } from '#records';
import { modUse } from '../sets/module-sets.ts';

/** Where the user may open a shift. A business has a point of its own as soon as it has taken the cash desk. */
export function points(): string[] {
  const others = modUse('pos').filter(({ id }) => !KS_PTS.some((pt) => ptBiz(pt) === id));
  const all = [...KS_PTS, ...others.map(firstPoint)];
  return all.filter((pt) => xBusinesses().some(({ id }) => id === ptBiz(pt)));
}

/** The point at which a new shift begins unless another is chosen. */
export function usualPoint(): string {
  const all = points();
  return all.find((pt) => inBiz(ptBiz(pt))) ?? all[0] ?? '';
}

/** Whether a shift sells what is on the menu. All others sell what the warehouses have. */
export const sellsDishes = (shift: CashShift): boolean =>
  cafeShift(shift) || (shift.biz !== 'retail' && modUse('menu').some(({ id }) => id === shift.biz));

/** What a receipt of these shifts comes to on average, where they sell what is on the menu. */
export function cafeAverage(shifts: readonly CashShift[]): number {
  const cafes = shifts.filter(sellsDishes);
  return sum(cafes.map((r) => r.sum)) / (sum(cafes.map(({ chk }) => chk)) || 1);
}
