import { INVOICES, isPaid } from '#data';
import { forNow } from '#records';
import { type Credit, debtOf, trCredit } from '../agreements/credit.ts';

/** What a client owes and has paid. */
export interface Settlement extends Pick<Credit, 'debt' | 'over' | 'lim' | 'block'> {
  /** The client's name. */
  cp: string;
  /** The part of the debt that has time, and the one that is overdue by how long it is, as `AGES` has it. */
  inTime: number;
  late: number[];
  paid: number;
}

/** For how many days a debt is overdue, from one group to the next. */
const AGES = [0, 15, 30, 60, Infinity];

/** All clients with debts or payments, whoever looks: the largest overdue sums first. */
export const trSettle = forNow((): Settlement[] => {
  const paid = new Map<string, number>();
  for (const r of INVOICES) paid.set(r.cl, (paid.get(r.cl) ?? 0) + (isPaid(r) ? (r.payAmt ?? 0) : 0));
  const all = [...paid].map(([cp, paid]) => {
    const { debt, lim, over, block } = trCredit(cp);
    const late = AGES.slice(1).map((to, i) => debtOf(cp, AGES[i], to));
    return { cp, debt, lim, inTime: debtOf(cp, -1, 0), over, late, block, paid };
  });
  return all.filter(({ debt, paid }) => debt || paid).sort((a, b) => b.over - a.over || b.debt - a.debt);
});
