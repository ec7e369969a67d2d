import { type Bid, isVdOrder, isVdTender, PO_ST, type PurchaseOrder, type Tender, VD } from '#data';
import { type Status, toast } from '#kit';
import { guardChange, xRows } from '#records';

/** The supplier's orders and tenders, as far as the user may see them: the holding's people preview the portal. */
export const vdOrders = (): PurchaseOrder[] => xRows('po').filter(isVdOrder());
export const vdTenders = (): Tender[] => xRows('rfq').filter(isVdTender());

export const ownBid = ({ bids }: Tender): Bid | undefined => bids.find(({ sup }) => sup === VD.co);

// What an order or a tender waits for.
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
