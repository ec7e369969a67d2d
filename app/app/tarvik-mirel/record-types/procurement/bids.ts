import type { Bid, Tender } from '#data';

/** What counts how much unless a tender says otherwise, percent. */
export const WEIGHTS: Tender['w'] = { price: 60, days: 25, rating: 15 };

export const takesBids = ({ st }: Tender): boolean => st === 'open' || st === 'eval';

/** How good an offer is: one that is the cheapest and the fastest, from a supplier rated 5, gets all points. */
export function rfqScore({ w = WEIGHTS, bids }: Pick<Tender, 'bids'> & Partial<Tender>, { price, days, r }: Bid): number {
  const best = (k: 'price' | 'days') => Math.min(...bids.map((bid) => bid[k]));
  return Math.round((w.price * best('price')) / price + (w.days * best('days')) / days + (w.rating * r) / 5);
}

/** The offers with their points, the best first. */
export const ranked = (tender: Tender): (Bid & { score: number })[] =>
  tender.bids.map((bid) => ({ ...bid, score: rfqScore(tender, bid) })).sort((a, b) => b.score - a.score);

export const winnerOf = ({ bids }: Tender): Bid | undefined => bids.find(({ win }) => win);
