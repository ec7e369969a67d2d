import { type Approval, inBiz, isOverdue, isSalary, owed } from '#data';
import { html, type Markup, money, type Piece, sum } from '#kit';
import { cnt, xRows, xShown } from '#records';
import { bizCur } from '#shell';
import { forPeople } from '../../context/visible.ts';
import { recordLink, until } from '../../wording/parts.ts';

/** What clients haven't paid although they should have by now. */
export function overdueInvoices() {
  const invoices = xShown('invoice').filter(isOverdue);
  return { number: invoices.length, total: sum(invoices.map(owed)) };
}

/** The money that requests are about. From a total and all other amounts, one could tell the pay that is among them. */
function amount(requests: readonly Approval[]): Piece {
  const text = money(sum(requests.map((r) => r.sum)));
  return requests.some(isSalary) ? forPeople(text) : text;
}

const total = (requests: readonly Approval[]): Markup =>
  html`${cnt('approval', requests.length)} на ${amount(requests)}`;

/** What waits for a decision, in the whole holding as on its screen: "5 запросов на 44,2 млн ₽, из них Tarvik Café 1 запрос на 7,2 млн ₽". */
export function awaitedDecisions(): Markup | undefined {
  const all = xRows('approval');
  const one = bizCur();
  const own = one ? all.filter(({ biz }) => inBiz(biz)) : [];
  return all.length ? html`${total(all)}${own.length > 0 && html`, из них ${one!.name} ${total(own)}`}` : undefined;
}

/** A request for approval: what it is for, and by when somebody has to decide. */
export const requestLine = (request: Approval): Markup =>
  html`${recordLink('approval', request.id, request.t)}: <b>${amount([request])}</b>, срок ${until(request.due)}`;
