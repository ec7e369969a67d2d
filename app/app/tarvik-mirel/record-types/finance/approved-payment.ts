import { DB, xChanged, xGet } from '#records';
import { ON_DECISION } from '../approvals/decide.ts';

/** How long the bank takes. */
const TRANSFER = 2400;

/** The decision on a payment order sends it to the bank, which carries it out a moment later, or rejects it. */
ON_DECISION.push(({ pay }, approved) => {
  const order = pay && xGet('payment', pay);
  if (!order) return;
  order.st = approved ? 'sent' : 'rej';
  if (!approved) return;
  setTimeout(() => {
    if (order.st !== 'sent') return;
    order.st = 'done';
    const account = xGet('bank', order.from);
    if (account) account.bal = Number(account.bal) - (Number(order.sum) || 0);
    DB.save();
    xChanged('payment', pay);
  }, TRANSFER);
});
