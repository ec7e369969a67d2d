import { B2B, DELIVS, type Delivery, type Invoice, missing, type Order, owed, paysAtDoor, TAX, type TaskLine, WTASKS } from '#data';
import { sum } from '#kit';
import { xGet, xUpdate } from '#records';
import { clientPaid } from '../client/paid.ts';

// What a customer has to pay when an order comes.

/** How business clients pay the courier. */
const AT_DOOR = 'Только QR по СБП';

/** Customers who pay the courier in notes: "Наличные курьеру", but not "Безнал по счёту". */
const isCash = ({ pay = '' }: Order): boolean => /(?<!без)нал/i.test(pay);

/** What pickers haven't found of an order. */
export const notFound = ({ id }: Order): TaskLine[] =>
  WTASKS.filter(({ kind, ref, st }) => kind === 'pick' && ref === id && st === 'done')
    .flatMap(({ lines }) => lines)
    .filter(missing);

/** What the goods cost that come with an order. */
export function worth(order: Order): number {
  const { lines = [], sum: total } = order;
  const price = (name: string) => lines.find(({ n }) => n === name)?.p ?? 0;
  return Math.max(0, TAX.r2(total - sum(notFound(order).map((line) => missing(line) * price(line.n)))));
}

/** How an order is paid, and how much of that at the door. A client may have paid the invoice before. */
export function payment(order: Order): Pick<Delivery, 'cod' | 'pay'> {
  if (isCash(order)) return { cod: worth(order), pay: 'Только наличные' };
  const client = B2B.find(({ wo }) => wo === order.id);
  const invoice = client && paysAtDoor(client.pay) ? xGet('invoice', client.inv) : null;
  if (invoice) return { cod: Math.min(worth(order), owed(invoice)), pay: AT_DOOR };
  return { cod: 0, pay: order.pay === 'Безнал по счёту' ? 'По счёту' : 'Оплачено онлайн' };
}

/** The client's invoice for what a courier brings, if it is paid at the door. */
const invoiceOf = ({ ord, pay }: Delivery): Invoice | null =>
  pay === AT_DOOR ? xGet('invoice', B2B.find(({ wo }) => wo && wo === ord)?.inv) : null;

/** What a client has paid of an invoice meanwhile, the courier doesn't ask for any more. */
export function followInvoice(r: Invoice): void {
  const order = xGet('order', B2B.find(({ inv }) => inv === r.id)?.wo);
  if (!order) return;
  for (const { id, ord, st, pay } of DELIVS)
    if (ord === order.id && st !== 'done' && pay === AT_DOOR) xUpdate('delivery', id, { cod: payment(order).cod });
}

/** A client has paid at the door: the invoice has that money. Returns what takes it back. */
export function paidAtDoor(delivery: Delivery): (() => void) | undefined {
  const invoice = invoiceOf(delivery);
  if (!invoice || !delivery.cod) return;
  const { id } = invoice;
  const { cod } = delivery;
  clientPaid(invoice, cod, 'QR по СБП при получении');
  // The client may have paid more since.
  return () => void xUpdate('invoice', id, { payAmt: TAX.r2((xGet('invoice', id)?.payAmt ?? 0) - cod) });
}
