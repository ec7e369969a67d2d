import { type Doc, type Invoice, isPaid } from '#data';
import { dateStr, toast } from '#kit';
import { unused, xCreate, xGet, xLog, xUpdate } from '#records';

/** The transfer document of what an invoice bills: its own, or that of the sale. */
export function transferOf({ id, sale, esf }: Invoice): string | undefined {
  const shipped = xGet('sale', sale);
  return shipped?.inv === id && shipped.esf ? `УПД № ${shipped.esf} по реализации ${sale}` : esf;
}

/** Issues the transfer document (УПД) of an invoice, once, and only while the invoice is paid. */
export function xEsf({ id }: Invoice): void {
  const r = xGet('invoice', id);
  if (!r || !isPaid(r) || transferOf(r)) return;
  const document: Doc = {
    id: unused(`УПД-${88_500 + Math.floor(400 * Math.random())}`),
    n: `УПД (счёт-фактура) по ${id}`,
    cp: r.cl,
    type: 'УПД',
    st: 'sent',
    sum: r.sum,
    date: dateStr(0),
  };
  // A number that is taken gives way to the next free one.
  const esf = xCreate('doc', document).id;
  xUpdate('invoice', id, { esf });
  xLog('invoice', id, `Выставлен ${esf} и отправлен через оператора ЭДО`);
  toast(`${esf} выставлен и отправлен покупателю через ЭДО`);
}
