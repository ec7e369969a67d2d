import { SALES, type Sale } from '#data';
import { digits } from '#kit';
import { xEnter } from '#records';
import { invoiceOf } from './billing.ts';

// The transfer document (УПД) of a sale: its number, and what becomes of it with the buyer.

/** The first number from there on that is higher than that of any transfer document. */
const newNumber = (from: number): string =>
  String(SALES.reduce((number, { esf }) => Math.max(number, Number(esf ?? 0) + 1), from));

/** A paid order may have its transfer document by now. The goods go with that one. */
export function numberFor(sale: Sale): string {
  const invoice = invoiceOf(sale);
  const issued = invoice?.sale ? undefined : invoice?.esf;
  return issued ? digits(issued) : newNumber(184_600 + SALES.length);
}

/** The buyer has signed the transfer document. */
export function sign({ id }: Sale): void {
  xEnter('sale', id, { edo: 'sign' }, () => 'Документы подписаны покупателем, выручка признана в 1С');
}

/** What a sale holds once its document was corrected: that gets a number of its own, and the one before is void. */
export const corrected = ({ esf }: Sale) => ({
  edo: 'sent' as const,
  why: '',
  annulled: esf,
  esf: newNumber(Number(esf) + 1000),
});

export function resend(sale: Sale): void {
  xEnter(
    'sale',
    sale.id,
    corrected(sale),
    () => 'Исправленный УПД отправлен покупателю через ЭДО, прежний аннулирован',
  );
}
