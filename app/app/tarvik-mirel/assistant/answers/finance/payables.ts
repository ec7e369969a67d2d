import { hasArrived } from '#data';
import { count, html, type Markup, money, spokenDay, sum } from '#kit';
import { upcoming } from '#modules/finance/overview.ts';
import { can, xRows } from '#records';
import { list, recordLink, until } from '../parts.ts';
import type { Answer, Topic } from '../topics.ts';
import { finder, nameIn } from '../words.ts';

const isOurs = finder('кредитор поставщик мы. надо нужно предстоит');

/** What is ordered from that supplier, or from all, and hasn't come yet. */
function ordered(supplier?: string) {
  const orders = can('po', 'view')
    ? xRows('po').filter((order) => order.st !== 'draft' && !hasArrived(order) && (!supplier || order.sup === supplier))
    : [];
  return (
    orders.length > 0 &&
    html`<p>У ${supplier ?? 'поставщиков'} заказано ещё на <b>${money(sum(orders.map(({ total }) => total)))}</b>: ${count(orders.length, 'заказ', 'заказа', 'заказов')}. Сколько из этого уже оплачено, заказы не показывают.</p>`
  );
}

/** The payments that wait for a decision. */
const bills = (supplier = ''): Markup[] =>
  xRows('approval')
    .filter(({ type, t }) => type === 'Платёж' && t.includes(supplier))
    .map(({ id, t, sum, due }) => html`${recordLink('approval', id, t)}: <b>${money(sum)}</b>, срок ${until(due)}`);

const toPay = (lines: readonly Markup[], supplier?: string): Answer => ({
  html: html`<p>${lines.length ? 'Предстоит оплатить:' : `Платежей для ${supplier} на согласовании нет.`}</p>
    ${list(lines)}
    ${ordered(supplier)}`,
  acts: [
    ['Открыть согласования', 'go:finance.payments'],
    ['Заказы поставщикам', 'go:erp.purchase'],
  ],
});

export const aboutPayables: Topic[] = [
  {
    words: 'должны должен задолж долг оплат заплат',
    module: 'finance',
    ofOne: true,
    answer(question) {
      const supplier = nameIn(
        question,
        xRows('supplier').map(({ n }) => n),
      );
      return supplier ? toPay(bills(supplier), supplier) : undefined;
    },
  },
  {
    words: 'кредиторск должны должен задолж долг оплатить заплатить',
    unless: 'сдела клиент',
    module: 'finance',
    answer: (question) =>
      isOurs(question)
        ? toPay([
            ...bills(),
            ...upcoming().map(({ name, date, sum }) => html`${name}: <b>${money(sum)}</b>, ${spokenDay(date)}`),
          ])
        : undefined,
  },
];
