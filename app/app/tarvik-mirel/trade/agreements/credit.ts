import { AGREES, type Agreement, INVOICES, isOverdue, owed, TAX } from '#data';
import { groupBy, money, sum } from '#kit';
import { forNow } from '#records';

/** How a client stands with us. */
export interface Credit {
  /** The agreement on whose terms the client buys. */
  ag?: Agreement;
  /** What the client owes, and the part of it that is overdue. */
  debt: number;
  over: number;
  /** The credit limit; 0: none. */
  lim: number;
  /** What is left of it. */
  left?: number;
  /** Whether nothing may be shipped to the client, and why. */
  block: boolean;
  why: string;
}

/** Of all clients, whoever looks: a shipment goes out or not, whichever invoices its manager may see. */
const unpaid = forNow(() =>
  groupBy(
    INVOICES.filter((r) => owed(r) > 0),
    ({ cl }) => cl,
  ),
);
const terms = forNow(() => {
  const active = AGREES.filter(({ side, st }) => side === 'sale' && st === 'active');
  return new Map(active.toReversed().map((agreement) => [agreement.cp, agreement]));
});

export function trCredit(cp: string): Credit {
  const open = unpaid().get(cp) ?? [];
  const ag = terms().get(cp);
  const debt = TAX.r2(sum(open.map(owed)));
  const over = TAX.r2(sum(open.filter(isOverdue).map(owed)));
  const lim = ag?.limit ?? 0;
  const isBeyond = lim > 0 && debt > lim;
  return {
    ag,
    debt,
    over,
    lim,
    left: lim ? lim - debt : undefined,
    block: over > 0 || isBeyond,
    why: over
      ? `просрочка ${money(over, { full: true })}`
      : isBeyond
        ? `лимит ${money(lim)} превышен на ${money(debt - lim)}`
        : '',
  };
}
