import type { PurchaseRequest } from '#data';
import { toast } from '#kit';
import { type Change, isChanged, xGet, xLog, xUpdate } from '#records';
import { askFor, isApproved, unask } from '../approvals/ask.ts';
import { ON_DECISION } from '../approvals/decide.ts';
import { endTenders } from './progress.ts';

const isOver = ({ budget }: PurchaseRequest): boolean => budget === 'Сверх бюджета';

/** Puts a request over budget before the finance director, as it is now. */
const askMoney = (r: PurchaseRequest): void =>
  askFor(r.id, {
    t: `Сверх бюджета: ${r.t}`,
    type: 'Расход',
    who: r.who,
    sum: r.sum,
    biz: r.biz === 'all' ? 'retail' : r.biz,
    why: r.items,
    due: 'завтра',
  });

/** A yes holds for the money that was asked for: for more, or for something else while that waits, it is asked anew. */
export function moneyChanged(r: PurchaseRequest, changes: readonly Change[]): void {
  if ((r.st !== 'appr' && r.st !== 'rfq') || !isChanged(changes, 'budget', 'sum', 't', 'items', 'who', 'biz')) return;
  if (!isOver(r)) unask(r.id);
  else if (!isApproved(r.id, r.sum)) askMoney(r);
}

/** What follows when a request has reached a status: one over budget also needs a yes from the finance director. */
export function requestMoved(r: PurchaseRequest, to: string, from: string, quiet?: boolean): unknown {
  if (to === 'new') return unask(r.id);
  if (to === 'rej') {
    const followed = [unask(r.id), endTenders(r.id)];
    return () => {
      for (const takeBack of followed) takeBack?.();
    };
  }
  // One that comes back from its tender or its order has been asked for.
  if (!isOver(r) || (from !== 'new' && from !== 'rej')) return;
  askMoney(r);
  if (!quiet) toast('Заявка сверх бюджета ушла на согласование финансовому директору', 'info');
  return () => unask(r.id);
}

// Without the money nothing is bought. What is ordered already stays so.
ON_DECISION.push(({ about }, approved, reason) => {
  const r = xGet('prq', about);
  if (!r) return;
  xLog('prq', r.id, approved ? 'Расход сверх бюджета согласован' : 'Расход сверх бюджета не согласован');
  if (approved || (r.st !== 'appr' && r.st !== 'rfq')) return;
  xUpdate('prq', r.id, { st: 'rej', why: reason || 'Расход сверх бюджета не согласован' });
  endTenders(r.id);
});
