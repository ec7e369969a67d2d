/** Something that the cash desk sells. */
export interface Good {
  id: string;
  n: string;
  cat: string;
  /** Roubles. */
  p: number;
  /** The type of its record. */
  k: 'dish' | 'sku';
  /** What a scanner reads, besides the id. */
  bar?: string;
  /** Why it can't be sold now. */
  out?: string;
  /** Its code has to be checked in «Честный знак». */
  mark?: boolean;
  /** Litres of an alcoholic drink in one piece, which only adults get. */
  vol?: number;
}

export interface ClubCard {
  /** The holder's name. */
  n: string;
  /** Percent. */
  disc: number;
}

/** What a buyer wants. A change makes another one: who has taken up a sale knows what is in it. */
export interface Sale {
  lines: readonly { good: Good; q: number }[];
  card?: ClubCard;
  /** The cashier has seen that the buyer is of age. */
  age?: true;
}
