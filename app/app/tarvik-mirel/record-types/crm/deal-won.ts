import type { Deal } from '#data';
import { money, toast, untilNextUser } from '#kit';
import { can, ofStatus, xEvent, xNotify } from '#records';
import { invoiceDeal, isToBill } from './offer.ts';

/** Tells the holding of a won deal. Unless `quiet`, offers to bill the client. */
export function dealWon(deal: Deal, quiet?: boolean): void {
  const { id, name, co } = deal;
  const amount = money(deal.amt);
  const news = { ic: 'award', sev: 'ok', route: 'crm' } as const;
  xEvent({ ...news, ch: 'sales', t: `Сделка выиграна: ${co}`, d: amount, rec: ['deal', id] });
  xNotify({ ...news, kind: 'imp', t: `Сделка «${name}» выиграна`, d: `${co}, ${amount}`, rec: ['deal', id], st: 'won' });
  const offer = () => {
    if (quiet || !isToBill(deal) || !can('invoice', 'create')) return;
    const action = { label: 'Выставить', fn: () => bill(deal), ms: 7000 };
    ofStatus('deal', deal, toast(`Выставить счёт клиенту ${co}?`, 'info', action));
  };
  setTimeout(untilNextUser(offer), 900);
}

/** The offer may still stand when the client has been billed by another way. */
function bill(deal: Deal): void {
  if (isToBill(deal)) invoiceDeal(deal);
  else toast('По этой сделке счёт уже выставлен', 'warn');
}
