import { CL, type Invoice } from '#data';
import { dateStr, money } from '#kit';
import { xNotify, xUpdate } from '#records';

/** The client's money for an invoice has come, and the finances hear in what way. */
export function clientPaid({ id }: Invoice, amount: number, way: string): void {
  xUpdate('invoice', id, { payDay: dateStr(0), payNow: amount });
  xNotify({
    ic: 'wallet',
    sev: 'ok',
    t: `${CL.co} оплатил счёт ${id}`,
    d: `${money(amount)}, ${way}`,
    route: 'finance',
    rec: ['invoice', id],
    work: true,
  });
}
