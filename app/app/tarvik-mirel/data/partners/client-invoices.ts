import { sum } from '#kit';
import { INVOICES, type Invoice, owed } from '../sales/invoices.ts';
import { CL } from './client.ts';

/** Tells the invoices that have reached the wholesale client. */
export function isClInvoice(): (invoice: Invoice) => boolean {
  const { co } = CL;
  return ({ cl, st }) => cl === co && st !== 'draft';
}

/** The invoices that the client has got, in the order of the table. */
export const clInvoices = (): Invoice[] => INVOICES.filter(isClInvoice());

export const clInvoice = (id: string | undefined): Invoice | undefined => clInvoices().find((r) => r.id === id);

/** What the client owes now. */
export const clDebt = (): number => sum(clInvoices().map(owed));

/** For how much more the client may order before paying: the rest of the credit limit, or what the debt is above it. */
export const creditLeft = (): number => CL.limit - clDebt();
