import { hasArrived } from '#data';
import { count, html, money, spokenDay, sum } from '#kit';
import { upcoming } from '#modules/finance/overview.ts';
import { can, xRows } from '#records';
import { list, recordLink, until } from '../parts.ts';
import type { Topic } from '../topics.ts';
import { finder } from '../words.ts';

const isOurs = finder('кредитор поставщик мы. надо нужно предстоит');

/** What is ordered from suppliers and hasn't come yet. */
function ordered() {
  const orders = can('po', 'view') ? xRows('po').filter((order) => order.st !== 'draft' && !hasArrived(order)) : [];
  return (
    orders.length > 0 &&
    html`<p>У поставщиков заказано ещё на <b>${money(sum(orders.map(({ total }) => total)))}</b>: ${count(orders.length, 'заказ', 'заказа', 'заказов')}. Сколько из этого уже оплачено, заказы не показывают.</p>`
  );
}

export const aboutPayables: Topic = {
  words: 'кредиторск должны должен задолж долг оплатить заплатить',
  unless: 'сдела клиент',
  module: 'finance',
  answer(question) {
    if (!isOurs(question)) return;
    const bills = xRows('approval').filter(({ type }) => type === 'Платёж');
    return {
      html: html`<p>Предстоит оплатить:</p>
        ${list([
          ...bills.map(
            ({ id, t, sum, due }) => html`${recordLink('approval', id, t)}: <b>${money(sum)}</b>, срок ${until(due)}`,
          ),
          ...upcoming().map(({ name, date, sum }) => html`${name}: <b>${money(sum)}</b>, ${spokenDay(date)}`),
        ])}
        ${ordered()}`,
      acts: [
        ['Открыть согласования', 'go:finance.payments'],
        ['Заказы поставщикам', 'go:erp.purchase'],
      ],
    };
  },
};
