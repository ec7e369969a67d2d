import type { Bid, Tender } from '#data';
import { open } from '#kit';
import { isOver } from '../today.ts';

/** What counts how much unless a tender says otherwise, percent. */
export const WEIGHTS: Tender['w'] = { price: 60, days: 25, rating: 15 };

/** Neither won nor called off yet. */
export const isUndecided = ({ st }: Tender): boolean => st === 'open' || st === 'eval';

export const takesBids = (r: Tender): boolean => isUndecided(r) && !isOver(r.dl);

/** The offers that the user may know of: a supplier sees no other's. Whatever shows or compares offers asks this. */
export const bidsOf = open(({ bids }: Tender): Bid[] => bids);

/** How good an offer is: one that is the cheapest and the fastest, from a supplier rated 5, gets all points. */
export function rfqScore({ w = WEIGHTS, bids }: Pick<Tender, 'bids'> & Partial<Tender>, { price, days, r }: Bid): number {
  const best = (k: 'price' | 'days') => Math.min(...bids.map((bid) => bid[k]));
  return Math.round((w.price * best('price')) / price + (w.days * best('days')) / days + (w.rating * r) / 5);
}

/** The offers with their points, the best first. */
export function ranked(tender: Tender): (Bid & { score: number })[] {
  const bids = bidsOf(tender);
  return bids.map((bid) => ({ ...bid, score: rfqScore({ ...tender, bids }, bid) })).sort((a, b) => b.score - a.score);
}

export const winnerOf = (tender: Tender): Bid | undefined => bidsOf(tender).find(({ win }) => win);
