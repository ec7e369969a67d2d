import { type PurchaseOrder, type PurchaseRequest, poVat, RFQS, TAX, type Tender } from '#data';
import { dateStr } from '#kit';
import { xNew } from '#records';
import { winnerOf } from './bids.ts';

/** What the winner of a tender delivers. Offers include VAT, which an order adds by itself. */
function won(tender: Tender | undefined): Partial<PurchaseOrder> {
  const bid = tender && winnerOf(tender);
  if (!bid) return {};
  const { sup, price, days } = bid;
  return { sup, eta: dateStr(days), lines: [{ n: tender.t, q: 1, p: TAX.net(price, poVat({ sup })) }] };
}

/** Opens the order that a tender has led to. */
export const orderByTender = (tender: Tender) =>
  xNew('po', { ...won(tender), prq: tender.prq, rfq: tender.id, note: `По тендеру ${tender.id}` }, { single: true });

/** Opens the order for a request, from the winner of its tender if there was one. */
export const orderByRequest = ({ id, items }: PurchaseRequest) =>
  xNew(
    'po',
    { ...won(RFQS.find((tender) => tender.prq === id && tender.st === 'done')), prq: id, note: `По заявке ${id}: ${items}` },
    { single: true },
  );
