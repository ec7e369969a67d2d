/*
 * Builds the pane about the customer beside a conversation. The ticket contributes just its
 * customer name, which heads the pane and also selects the orders listed under the facts.
 */
import type { Ticket } from '#data';
import { av, facts, html, item, type Markup, money, named, note, type Pane } from '#kit';
import { opens, xRows } from '#records';

/**
 * Orders are matched by the exact customer name, so another spelling finds none. The three taken
 * are the first in the order that xRows gives.
 */
function lastOrders(customer: string): Markup | false {
  const orders = xRows('order')
    .filter(({ cust }) => cust === customer)
    .slice(0, 3);
  // The comparison yields false for an empty list, where the bare length would put a 0 into the
  // markup.
  return (
    orders.length > 0 &&
    html`<section>
      <h3>Последние заказы</h3>
      ${orders.map(({ id, ch, sum }) => item(html`<div><b>${id}</b><small>${ch}</small></div><b class="num">${money(sum, { full: true })}</b>`, opens('order', id)))}
    </section>`
  );
}

/** What is known of the customer. */
export const customerPane = ({ cust }: Ticket): Pane => ({
  title: 'Клиент',
  body: html`<div class="stack">
    ${named(av(cust, 40), cust, 'Клиент с 2023 года')}
    ${facts([
      ['Заказов', 14],
      ['Сумма покупок', money(486_000, { full: true })],
      ['Средний чек', money(34_700, { full: true })],
      ['NPS', '9 из 10'],
    ])}
    ${lastOrders(cust)}
    ${note('spark', 'Mirel: клиент лоялен, но это вторая задержка за месяц. Предложите промокод на 2 000 ₽.', 'acc')}
  </div>`,
});
