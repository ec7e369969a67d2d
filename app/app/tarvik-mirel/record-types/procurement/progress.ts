import { PO, PRQS, type PurchaseOrder, RFQS, type Tender } from '#data';
import { xGet, xUpdate } from '#records';
import { isUndecided } from './bids.ts';

/** Where an approved request stands without an order: at its tender, unless that was called off. */
const unordered = (id: string) => (RFQS.some(({ prq, st }) => prq === id && st !== 'cancel') ? 'rfq' : 'appr');

/** A tender for the request has come, gone or been called off. */
export function tenderMoved(id: string): void {
  const st = xGet('prq', id)?.st;
  if (st === 'appr' || st === 'rfq') xUpdate('prq', id, { st: unordered(id) });
}

/** Nobody has to offer anything for a refused request. Returns what takes that back. */
export function endTenders(request: string): () => void {
  const running = RFQS.filter((tender) => tender.prq === request && isUndecided(tender)).map(({ id, st }) => ({ id, st }));
  for (const { id } of running) xUpdate('rfq', id, { st: 'cancel' });
  return () => {
    for (const { id, st } of running) xUpdate('rfq', id, { st });
  };
}

/** The order that a request has, as long as there is one. */
const orderOf = (id: string | undefined): PurchaseOrder | null => xGet('po', xGet('prq', id)?.po);

/** The order that a tender has led to, or that its request has got in another way. */
export const orderAfter = ({ id, prq }: Tender): PurchaseOrder | null => PO.find(({ rfq }) => rfq === id) ?? orderOf(prq);

/** A request keeps its first order, also when a second tender for it brings another. */
export function orderMade({ id, prq }: PurchaseOrder): void {
  if (prq && !orderOf(prq)) xUpdate('prq', prq, { st: 'po', po: id });
}

export function orderGone({ id }: PurchaseOrder): void {
  for (const request of PRQS) if (request.po === id && request.st === 'po') xUpdate('prq', request.id, { st: unordered(request.id) });
}

export function orderBack({ id }: PurchaseOrder): void {
  for (const { po, st, id: request } of PRQS) if (po === id && (st === 'appr' || st === 'rfq')) xUpdate('prq', request, { st: 'po' });
}
