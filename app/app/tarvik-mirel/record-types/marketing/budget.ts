/*
 * Raises a campaign's budget by a fifth. A smaller sum is added at once, while a large one becomes
 * an approval that carries the campaign's id and the sum. The handler pushed to `ON_DECISION` on
 * import adds that sum once it is approved.
 */
import { APPROVALS, type Approval, type Campaign, ME } from '#data';
import { fnum, money, toast } from '#kit';
import { xCreate, xGet, xUpdate } from '#records';
import { ON_DECISION } from '../approvals/decide.ts';

/** From this amount on, more money needs an approval. */
const LARGE = 4_000_000;

/** Gives a campaign a fifth more money, or asks for it. */
export function raiseBudget({ id, n, budget, biz, roas }: Campaign): void {
  // The increase is held against the limit, not the budget: 20,000,000 gives 4,000,000, which
  // already needs approval.
  const sum = Math.round(budget * 0.2);
  if (sum < LARGE) {
    xUpdate('campaign', id, { budget: budget + sum });
    toast(`Бюджет увеличен на ${money(sum)}`);
    return;
  }
  if (APPROVALS.some(({ camp }) => camp === id)) return void toast('Прошлый запрос на увеличение бюджета ещё ждёт решения', 'warn');
  const request: Omit<Approval, 'id'> = {
    t: `Увеличение бюджета: ${n}`,
    type: 'Бюджет',
    who: ME.name,
    why: `ROAS ${fnum(roas, 1)}, кампания окупается`,
    due: 'сегодня',
    camp: id,
    sum,
    biz,
  };
  xCreate('approval', request, { quiet: true });
  toast(`Запрос на +${money(sum)} отправлен на согласование в финансы`, 'info');
}

// The budget is read anew here, so a change made while the request waited is kept.
ON_DECISION.push(({ camp, sum }, approved) => {
  const r = camp && xGet('campaign', camp);
  if (r && approved) xUpdate('campaign', camp, { budget: r.budget + sum });
});
