/*
 * Marks a deal's offer as sent by writing one line to the deal's history, and reads that same line
 * back to tell whether it was sent.
 */
import { isOpenDeal } from '#data';
import { toast } from '#kit';
import { isLogged, xGet, xLog, xRedraw } from '#records';
import { DO } from '#shell';
import { deed } from './deed.ts';

/** What the history of a deal says once its client has the offer. */
const OFFERED = 'Отправлено коммерческое предложение';

export const hasOffer = (id: string): boolean => isLogged('deal', id, OFFERED);

DO.sendKp = deed({
  may: (id) => ['deal', 'edit', xGet('deal', id)],
  idle(id) {
    const deal = xGet('deal', id);
    if (!deal || !isOpenDeal(deal)) return ['Эта сделка уже закрыта'];
    return hasOffer(id) && [`КП уже отправлено: ${deal.co}`];
  },
  // Needs a deal that exists, which idle checks; an empty contact is simply left out of the
  // message.
  run(id) {
    const { contact, co } = xGet('deal', id)!;
    xLog('deal', id, OFFERED);
    xRedraw();
    toast(`КП отправлено: ${[contact, co].filter(Boolean).join(', ')}`);
  },
});
