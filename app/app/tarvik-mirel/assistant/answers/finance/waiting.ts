import { type Approval, inBiz, isLate, owed } from '#data';
import { count, money, sum } from '#kit';
import { xRows, xShown } from '#records';
import { bizCur } from '#shell';

/** What clients haven't paid although they should have by now. */
export function late() {
  const invoices = xShown('invoice').filter(isLate);
  return { number: invoices.length, total: sum(invoices.map(owed)) };
}

const total = (requests: readonly Approval[]): string =>
  `${count(requests.length, 'запрос', 'запроса', 'запросов')} на ${money(sum(requests.map((r) => r.sum)))}`;

/** What waits for a decision, in the whole holding as on its screen: "5 запросов на 44,2 млн ₽, из них Tarvik Café 1 запрос на 7,2 млн ₽". */
export function awaited(): string | undefined {
  const all = xRows('approval');
  const one = bizCur();
  const own = one ? all.filter(({ biz }) => inBiz(biz)) : [];
  return all.length ? `${total(all)}${own.length ? `, из них ${one!.name} ${total(own)}` : ''}` : undefined;
}
