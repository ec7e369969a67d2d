import { INVOICES, isPaid } from '#data';
import { forNow } from '#records';
import { debtOf, trCredit } from '../agreements/credit.ts';

/** What a client owes and has paid. */
export interface Settlement {
  /** The client's name. */
  cp: string;
  debt: number;
  /** The credit limit; 0: none. */
  lim: number;
  /** The part of the debt that has time, and the one that is overdue. */
  not: number;
  over: number;
  /** The latter by how long it is overdue, as `AGES` has it. */
  b: number[];
  /** Whether nothing may be shipped to the client. */
  block: boolean;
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
    const b = AGES.slice(1).map((to, i) => debtOf(cp, AGES[i], to));
    return { cp, debt, lim, not: debtOf(cp, -1, 0), over, b, block, paid };
  });
  return all.filter(({ debt, paid }) => debt || paid).sort((a, b) => b.over - a.over || b.debt - a.debt);
});
