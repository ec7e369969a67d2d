import { r2 } from './taxes/rounding.ts';

/** A line of an invoice or order: name, quantity, price in roubles. */
export interface LineItem {
  n: string;
  q: number;
  p: number;
  /** The article, where it is an item of the stock list. */
  sku?: string;
}

/** Quantity × price, to the kopeck; what is missing counts as 0. */
export const lineSum = ({ q, p }: LineItem): number => r2((Number(q) || 0) * (Number(p) || 0));

/** What line items come to, without regard to VAT. */
export const xLinesNet = (items: readonly LineItem[]): number => r2(items.reduce((total, item) => total + lineSum(item), 0));

/** An item of a checklist: text, done. */
export interface CheckItem {
  t: string;
  d: boolean;
}
