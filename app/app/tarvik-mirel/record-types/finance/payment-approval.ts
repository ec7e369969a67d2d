import { APPR_LOG, APPROVALS, type Approval, ME, type Payment } from '#data';
import { type Markup, note, toast } from '#kit';
import { xCreate, xGet, xUpdate } from '#records';
import { ON_DECISION } from '../approvals/decide.ts';

/** From this amount on, a payment needs an approval. */
const LARGE = 1_000_000;

export const needsApproval = ({ sum }: Payment): boolean => sum >= LARGE;

/** Puts a payment before the finance director. */
export function askApproval({ id, to, sum, purp }: Payment, quiet?: boolean): void {
  const request: Omit<Approval, 'id'> = {
    t: `Платёж ${id}: ${to}`,
    type: 'Платёж',
    who: ME.name,
    why: purp,
    due: 'сегодня',
    biz: 'retail',
    pay: id,
    sum,
  };
  xCreate('approval', request, { quiet: true });
  if (!quiet) toast('Сумма от 1 млн ₽: платёж ушёл на согласование финансовому директору', 'info');
}

/** Whether a payment waits for a decision that isn't in the queue: the request was handed on, or deleted. */
export const isUnasked = ({ id, st }: Payment): boolean => st === 'appr' && !APPROVALS.some(({ pay }) => pay === id);

/** Who decides on such a payment. */
export function approvalNote(r: Payment): Markup | false {
  const handed = APPR_LOG.find(({ pay }) => pay === r.id);
  return isUnasked(r) && note('clock', `Платёж ждёт решения. ${handed?.reason ?? 'Запрос удалён'}`, 'warn');
}

ON_DECISION.push(({ pay }, approved) => {
  // A request may have been asked again meanwhile, and decided.
  if (xGet('payment', pay)?.st === 'appr') xUpdate('payment', pay, { st: approved ? 'sent' : 'rej' });
});
