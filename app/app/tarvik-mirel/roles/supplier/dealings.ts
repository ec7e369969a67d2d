import {
  type Bid,
  hasArrived,
  isVdOrder,
  isVdTender,
  PAYMENTS,
  PO_ST,
  type PurchaseOrder,
  type SupplierClaim,
  type SupplierPayment,
  type Tender,
  VD,
  VD_PAYS,
} from '#data';
import { addDays, dDiff, dStore, parseRu, type Status, toast, today0 } from '#kit';
import { guardChange, xMeta, xRows } from '#records';

/** So many days after the delivery the holding pays. */
export const TERM = 14;

/** The supplier's orders and tenders, as far as the user may see them: the holding's people preview the portal. */
export const vdOrders = (): PurchaseOrder[] => xRows('po').filter(isVdOrder());
export const vdTenders = (): Tender[] => xRows('rfq').filter(isVdTender());

export const ownBid = ({ bids }: Tender): Bid | undefined => bids.find(({ sup }) => sup === VD.co);

/** When the goods of an order have come, as its history tells. */
function arrival({ id, eta }: PurchaseOrder): Date {
  const entry = xMeta('po', id).h.find(({ f, to }) => f === 'st' && to === 'Получен');
  return entry ? new Date(entry.at) : (parseRu(eta) ?? today0());
}

/** What the holding pays the supplier, the latest first: for each delivery, until the bank has executed a payment that names it. */
export function vdPays(): SupplierPayment[] {
  const known = new Set(VD_PAYS.map(({ po }) => po));
  const since = vdOrders().filter((order) => hasArrived(order) && !known.has(order.id));
  const planned = since.map((order) => ({
    po: order.id,
    sum: order.total,
    date: dStore(addDays(arrival(order), TERM)),
    st: 'plan' as const,
  }));
  const paid = ({ po, sum, date, st }: SupplierPayment): SupplierPayment => {
    const payment = PAYMENTS.find((one) => one.st === 'done' && one.bin === VD.bin && one.purp.includes(po));
    return payment ? { po, sum, date: payment.date, st: 'paid' } : { po, sum, date, st };
  };
  return [...planned, ...VD_PAYS].map(paid).sort((a, b) => dDiff(b.date)! - dDiff(a.date)!);
}

// What an order, a tender or a claim waits for.
export const wantsAnswer = ({ st }: SupplierClaim): boolean => st === 'open';
export const wantsBid = (r: Tender): boolean => r.st === 'open' && !ownBid(r);
export const wantsConfirming = ({ st, vconf }: PurchaseOrder): boolean => st === 'sent' && !vconf;
export const wantsShipping = ({ st, vconf }: PurchaseOrder): boolean => st === 'sent' && !!vconf;

/** An order's status as the supplier knows it. */
export const statusOf = (order: PurchaseOrder): Status =>
  wantsShipping(order) ? ['conf', 'Подтверждён', 'acc'] : PO_ST.find(([id]) => id === order.st)!;

/**
 * The supplier's order of that id, for a step that it waits for, if the user may take it. Asked again once a dialog is
 * filled in: the buyer may have changed the order, or a colleague may have been quicker.
 */
export function orderFor(wants: (order: PurchaseOrder) => boolean, id?: string): PurchaseOrder | undefined {
  const order = vdOrders().find((one) => one.id === id);
  if (!order || !guardChange('vendor')) return;
  if (wants(order)) return order;
  toast(`Заказ ${id} изменился: теперь он «${statusOf(order)[1]}»`, 'warn');
}
