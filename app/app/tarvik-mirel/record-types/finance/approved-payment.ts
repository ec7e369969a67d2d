import { xUpdate } from '#records';
import { ON_DECISION } from '../approvals/decide.ts';

/** The decision on a payment order sends it to the bank, or rejects it. */
ON_DECISION.push(({ pay }, approved) => {
  if (pay) xUpdate('payment', pay, { st: approved ? 'sent' : 'rej' }, { norefresh: true });
});
