import type { PurchaseRequest } from '#data';
import { toast } from '#kit';
import { xGet, xLog, xUpdate } from '#records';
import { askFor, unask } from '../approvals/ask.ts';
import { ON_DECISION } from '../approvals/decide.ts';
import { endTenders } from './progress.ts';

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
  if (r.budget !== 'Сверх бюджета' || (from !== 'new' && from !== 'rej')) return;
  askFor(r.id, {
    t: `Сверх бюджета: ${r.t}`,
    type: 'Расход',
    who: r.who,
    sum: r.sum,
    biz: r.biz === 'all' ? 'retail' : r.biz,
    why: r.items,
    due: 'завтра',
  });
  if (!quiet) toast('Заявка сверх бюджета ушла на согласование финансовому директору', 'info');
  return () => unask(r.id);
}

// Without the money nothing is bought. What is ordered already stays so.
ON_DECISION.push(({ about }, approved, reason) => {
  const r = xGet('prq', about);
  if (!r) return;
  xLog('prq', r.id, approved ? 'Расход сверх бюджета согласован' : 'Расход сверх бюджета не согласован');
  if (approved || (r.st !== 'appr' && r.st !== 'rfq')) return;
  xUpdate('prq', r.id, { st: 'rej', why: reason || 'Расход сверх бюджета не согласован' }, { norefresh: true });
  endTenders(r.id);
});
