import { type Approval, isLate, owed } from '#data';
import { count, money, sum } from '#kit';
import { xRows, xShown } from '#records';

/** What clients haven't paid although they should have by now. */
export function late() {
  const invoices = xShown('invoice').filter(isLate);
  return { number: invoices.length, total: sum(invoices.map(owed)) };
}

/** What waits for a decision: "5 запросов на 44,2 млн ₽". */
export function awaited(requests: readonly Approval[] = xRows('approval')): string | undefined {
  const total = money(sum(requests.map((r) => r.sum)));
  return requests.length ? `${count(requests.length, 'запрос', 'запроса', 'запросов')} на ${total}` : undefined;
}
