import { AGREES, type Agreement, daysLate, INVOICES, isSaleTerms, owed, TAX } from '#data';
import { groupBy, inFull, type Markup, money, pill, sum } from '#kit';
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

/** What a client still has to pay of an invoice, and for how many days that is overdue. */
interface Debt {
  cl: string;
  left: number;
  late: number;
}

/** Of all clients, whoever looks: a shipment goes out or not, whichever invoices its manager may see. */
const debts = forNow(() => {
  const open = INVOICES.filter((r) => owed(r) > 0);
  return groupBy(
    open.map((r): Debt => ({ cl: r.cl, left: owed(r), late: daysLate(r) })),
    ({ cl }) => cl,
  );
});

/** The sum of a client's debts that are overdue for more than `from` days, and for no more than `to`. */
export const debtOf = (cp: string, from = -1, to = Infinity): number =>
  TAX.r2(sum((debts().get(cp) ?? []).map(({ left, late }) => (late > from && late <= to ? left : 0))));

const terms = forNow(
  () =>
    new Map(
      AGREES.filter(isSaleTerms)
        .toReversed()
        .map((agreement) => [agreement.cp, agreement]),
    ),
);

export function trCredit(cp: string): Credit {
  const ag = terms().get(cp);
  const debt = debtOf(cp);
  const over = debtOf(cp, 0);
  const lim = ag?.limit ?? 0;
  const isBeyond = lim > 0 && debt > lim;
  return {
    ag,
    debt,
    over,
    lim,
    left: lim ? lim - debt : undefined,
    block: over > 0 || isBeyond,
    why: over ? `просрочка ${inFull(over)}` : isBeyond ? `лимит ${money(lim)} превышен на ${money(debt - lim)}` : '',
  };
}

/** In a word, how a client stands. */
export function credPill(cp: string): Markup {
  const { over, lim, block } = trCredit(cp);
  if (block) return pill(over ? 'Просрочка' : 'Лимит превышен', 'err');
  return lim ? pill('В лимите', 'ok') : pill('Без лимита');
}
