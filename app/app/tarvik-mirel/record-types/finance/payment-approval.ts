import { type Approval, ME, type Payment } from '#data';
import { toast } from '#kit';
import { xCreate, xUpdate } from '#records';
import { ON_DECISION } from '../approvals/decide.ts';

/** From this amount on, a payment needs an approval. */
const LARGE = 1_000_000;

export const needsApproval = ({ sum }: Payment): boolean => sum >= LARGE;

/** Puts a payment before the finance director. */
export function askApproval({ id, to, sum, purp }: Payment): void {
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
  xCreate('approval', request, { silent: true });
  toast('Сумма от 1 млн ₽: платёж ушёл на согласование финансовому директору', 'info');
}

ON_DECISION.push(({ pay }, approved) => {
  if (pay) xUpdate('payment', pay, { st: approved ? 'sent' : 'rej' }, { norefresh: true });
});
