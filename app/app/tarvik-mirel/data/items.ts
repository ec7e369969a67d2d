/** A line of an invoice or order: name, quantity, price in roubles. */
export interface LineItem {
  n: string;
  q: number;
  p: number;
}

/** An item of a checklist: text, done. */
export interface CheckItem {
  t: string;
  d: boolean;
}
