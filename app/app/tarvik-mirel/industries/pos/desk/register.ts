import type { CashShift, PaidBy, Receipt } from '#data';
import { type Markup, open, type Piece } from '#kit';
import { firstRegister } from './first-register.ts';

/** Something that a cash desk sells. */
export interface Good {
  id: string;
  n: string;
  cat: string;
  /** Roubles. */
  p: number;
  /** The type of its record. */
  k: string;
  /** What a scanner reads, besides the id. */
  bar?: string;
  /** Why it can't be sold now. */
  out?: string;
  /** What the cashier has to know of it. */
  tag?: readonly [icon: string, text: string];
  /** Stands behind its price in the sale. */
  about?: string;
}

export interface ClubCard {
  /** The holder's name. */
  n: string;
  /** Percent. */
  disc: number;
  /** Bonus points. */
  b: number;
}

/**
 * What a buyer wants. Each buyer begins with a new one, so a register may add here what it has to know of the buyer.
 * A change makes another one: who has taken up a sale knows what is in it.
 */
export interface Sale {
  lines: readonly { good: Good; q: number }[];
  card?: ClubCard;
}

/** A way to pay. */
export interface Payment {
  by: PaidBy;
  /** What its button says, and what the receipt does. */
  l: string;
  pay: string;
  icon: string;
  pri?: true;
  /** What shows until the money is there, so many milliseconds later. Without this, the cashier counts it. */
  wait?: { ms: number; title: string; picture(sum: number): Markup; ask: string; state: string };
}

/** What the cashier has to confirm: what follows from it, and what is said when it is done. */
export interface Step {
  follows: string;
  done: string;
}

/** All of a receipt but what the register numbers it by. */
export type Paid = Omit<Receipt, 'id' | 'fp'>;

/** What the cash desk gets from the register that a shift works on. */
export interface Register {
  /** Stands above the desk. */
  note?(shift: CashShift): Piece;
  money(roubles: number): string;

  goods(shift: CashShift): readonly Good[];
  /** Puts something into the sale, where there may be a question first. `put` tells whether it wasn't there before. */
  add(good: Good, put: () => boolean): void;
  card(card: ClubCard): string;
  /** What the sale calls the discount. */
  discount: string;

  payments: readonly Payment[];
  /** The sums in cash that buyers are likely to hand over: rounded up to these, and the last as it is. */
  notes: readonly number[];
  receipt(paid: Paid, sale: Sale): Receipt;
  /** What follows from a sale besides its receipt, which takes the goods from the stock. */
  sold(sale: Sale): void;
  /** Where receipts go. */
  sends: string;

  report(shift: CashShift): {
    title: string;
    figures: readonly (readonly [name: string, value: string])[];
    note?: string;
  };
  /** The end of a shift. */
  closing: Step;
  /** A buyer brings back all that is on a receipt. */
  returning(receipt: Receipt): Step;
  /** Stands where there is nothing to return. */
  noReturns: string;
}

/** The register of a shift. Sections with another one say for which shifts it is. */
export const registerOf = open((_shift: CashShift): Register => firstRegister);
