import { sum } from '#kit';
import { INVOICES, type Invoice, owed } from '../sales/invoices.ts';
import { CL } from './client.ts';

/** Whether an invoice has reached the wholesale client. */
export const isClInvoice = ({ cl, st }: Invoice): boolean => cl === CL.co && st !== 'draft';

/** The invoices that the client has got, in the order of the table. */
export const clInvoices = (): Invoice[] => INVOICES.filter(isClInvoice);

export const clInvoice = (id: string | undefined): Invoice | undefined => clInvoices().find((r) => r.id === id);

/** What the client owes now. The rest of the credit limit is free for new orders. */
export const clDebt = (): number => sum(clInvoices().map(owed));
