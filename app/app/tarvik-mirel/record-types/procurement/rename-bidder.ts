/*
 * Carries a supplier's new name into the tenders that mention it, because offers and invitations
 * refer to suppliers by name.
 */
import { RFQS, type Tender } from '#data';
import { TRASH, xChanged } from '#records';

/** Offers and invitations bear the name of their supplier, and follow it. */
export function renameBidder(from: string, to: string): void {
  // Deleted tenders are renamed too, or a restored one would bring back the old name.
  const deleted = TRASH.filter(({ t }) => t === 'rfq').map(({ r }) => r as unknown as Tender);
  for (const tender of [...RFQS, ...deleted]) {
    const { id, inv, bids } = tender;
    if (!inv?.includes(from) && !bids.some(({ sup }) => sup === from)) continue;
    tender.inv = inv?.map((name) => (name === from ? to : name));
    tender.bids = bids.map((bid) => (bid.sup === from ? { ...bid, sup: to } : bid));
    xChanged('rfq', id);
  }
}
