import { daysToPay, type Invoice, isShipped, SALES, type Sale, TAX } from '#data';
import { dateStr, toast } from '#kit';
import { whenLoaded, xChanged, xCreate, xGet, xOpen, xUpdate } from '#records';

/** The invoice that bills a sale, or the client's order which it delivers. One that was annulled bills nothing. */
export const invoiceOf = ({ inv, ord, cp }: Sale): Invoice | undefined =>
  [inv, xGet('b2b', ord)?.inv]
    .map((id) => xGet('invoice', id))
    .find((invoice): invoice is Invoice => invoice?.cl === cp && invoice.st !== 'cancel');

/** What to do before a shipment can be taken back: an invoice of its own says what has left. That of an order came before. */
export function billedMsg(sale: Sale): string {
  const invoice = invoiceOf(sale);
  return invoice && invoice.id !== xGet('b2b', sale.ord)?.inv ? `Сначала аннулируйте счёт ${invoice.id}` : '';
}

/** In how many days the buyer has to pay. */
function term({ agree }: Sale): number {
  const terms = xGet('agree', agree);
  return terms ? daysToPay(terms.pay) : 30;
}

/** Bills the buyer, once. */
export function bill({ id }: Sale): void {
  const sale = xGet('sale', id);
  if (!sale || !isShipped(sale) || invoiceOf(sale)) return;
  const { cp, lines, incl } = sale;
  const invoice = xCreate(
    'invoice',
    {
      cl: cp,
      biz: 'retail',
      date: dateStr(0),
      due: dateStr(term(sale)),
      lines: structuredClone(lines),
      vat: sale.vat || TAX.vatOfBiz('retail'),
      incl,
      st: 'wait',
      sale: id,
    },
    { silent: true },
  );
  xUpdate('sale', id, { inv: invoice.id });
  toast(`Счёт ${invoice.id} выставлен на основании ${id}`, 'ok', {
    label: 'Открыть',
    fn: () => xOpen('invoice', invoice.id),
  });
}

// An invoice that people changed before there were sales doesn't know yet which one it bills.
whenLoaded(() => {
  for (const { id, inv, cp } of SALES) {
    const invoice = xGet('invoice', inv);
    if (invoice?.cl !== cp || invoice.sale) continue;
    invoice.sale = id;
    xChanged('invoice', invoice.id, ['sale']);
  }
});
