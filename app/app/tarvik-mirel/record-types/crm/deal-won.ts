import type { Deal } from '#data';
import { money, toast } from '#kit';
import { freshId, xNotify } from '#records';
import { pushEvent } from '#shell';
import { invoiceDeal } from './offer.ts';

/** Tells the holding of a won deal, and offers to bill the client unless the deal is taken back at once. */
export function dealWon(deal: Deal): void {
  const { name, co } = deal;
  const amount = money(deal.amt);
  const news = { ic: 'award', sev: 'ok', route: 'crm' } as const;
  pushEvent({ ...news, id: freshId('won'), ch: 'sales', t: `Сделка выиграна: ${co}`, d: amount, at: new Date() }, true);
  xNotify({ ...news, kind: 'imp', t: `Сделка «${name}» выиграна`, d: `${co}, ${amount}` });
  setTimeout(() => {
    if (deal.stage === 'won') toast(`Выставить счёт клиенту ${co}?`, 'info', { label: 'Выставить', fn: () => invoiceDeal(deal), ms: 7000 });
  }, 900);
}
