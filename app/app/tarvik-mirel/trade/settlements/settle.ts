import { INVOICES, isPaid, owed } from '#data';
import { forNow } from '#records';
import { type Credit, debtOf, trCredit } from '../agreements/credit.ts';

/** What a client owes. */
export interface Settlement extends Pick<Credit, 'debt' | 'over' | 'lim' | 'block'> {
  /** The client's name. */
  cp: string;
  /** The part of the debt that has time, and the one that is overdue by how long it is, as `AGES` has it. */
  inTime: number;
  late: number[];
}

/** For how many days a debt is overdue, from one group to the next. */
const AGES = [0, 15, 30, 60, Infinity];

/** All clients who owe something or have paid, whoever looks: the largest overdue sums first. */
export const trSettle = forNow((): Settlement[] => {
  const clients = new Set(INVOICES.filter((r) => isPaid(r) || owed(r) > 0).map(({ cl }) => cl));
  const all = [...clients].map((cp) => {
    const { debt, lim, over, block } = trCredit(cp);
    const late = AGES.slice(1).map((to, i) => debtOf(cp, AGES[i], to));
    return { cp, debt, lim, inTime: debtOf(cp, -1, 0), over, late, block };
  });
  return all.sort((a, b) => b.over - a.over || b.debt - a.debt);
});
