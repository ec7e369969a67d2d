import { CL, type ClientOrder, isPaid, owed } from '#data';
import { inFull } from '#kit';
import { xDelete, xGet, xNotify, xRestore, xUpdate } from '#records';
import { byManager } from './by-manager.ts';

/**
 * The client has cancelled an order: nobody has to pay for it or pick it any more. What can't be undone without people,
 * the manager is told. Returns what brings the invoice and the warehouse's order back.
 */
export function orderCancelled({ id, inv, wo, why }: ClientOrder): () => void {
  const invoice = xGet('invoice', inv);
  const isUnpaid = !!invoice && !isPaid(invoice) && owed(invoice) > 0;
  const trashed = byManager(() => {
    if (isUnpaid) xUpdate('invoice', inv, { st: 'cancel', cancelWhy: 'Клиент отказался' });
    return xGet('order', wo)?.st === 'new' ? xDelete('order', wo, { quiet: true, spare: true }) : [];
  });

  const left = [why, invoice && isPaid(invoice) && `счёт ${inv} оплачен, верните ${inFull(invoice.payAmt ?? invoice.sum)}`];
  xNotify({
    ic: 'cart',
    sev: 'warn',
    t: `${CL.co} отменил заказ ${id}`,
    d: left.filter(Boolean).join('; '),
    route: 'crm',
    rec: ['b2b', id],
  });

  return () =>
    byManager(() => {
      if (isUnpaid && xGet('invoice', inv)?.st === 'cancel') xUpdate('invoice', inv, { st: 'wait' });
      for (const tid of trashed) xRestore(tid, true);
    });
}
