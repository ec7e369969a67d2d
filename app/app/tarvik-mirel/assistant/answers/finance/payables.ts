/*
 * Answers what the company itself has to pay. One topic gives the date of the next salary payment,
 * one covers a supplier named in the question, and one lists everything ahead. The last two meet
 * in toPay, which shows payments first and then what is on order.
 */
import { isException } from '#data';
import { html, type Markup, money, spokenDay, sum } from '#kit';
import { upcoming } from '#modules/finance/overview.ts';
import { cnt, xRows } from '#records';
import { list } from '../../wording/parts.ts';
import { nameIn } from '../../wording/words.ts';
import { onOrder } from '../departments/arrivals.ts';
import type { Answer, Topic } from '../topics.ts';
import { requestLine } from './waiting.ts';

/** What is ordered from that supplier, or from all, and hasn't come yet. */
function ordered(supplier?: string) {
  // Without a supplier, orders to all of them are summed. With no orders the result is `false`,
  // and the paragraph is left out.
  const orders = onOrder().filter(({ sup }) => !supplier || sup === supplier);
  return (
    orders.length > 0 &&
    html`<p>У ${supplier ?? 'поставщиков'} заказано ещё на <b>${money(sum(orders.map(({ total }) => total)))}</b>: ${cnt('po', orders.length)}. Сколько из этого уже оплачено, заказы не показывают.</p>`
  );
}

/** The payments that wait for a decision. */
const bills = (supplier = ''): Markup[] =>
  xRows('approval')
    .filter((request) => request.type === 'Платёж' && !isException(request) && request.t.includes(supplier))
    .map(requestLine);

/**
 * The listed payments and the sum on order stay apart and are never added up, since an order
 * doesn't tell how much of it has been paid.
 */
const toPay = (lines: readonly Markup[], supplier?: string): Answer => ({
  html: html`<p>${lines.length ? 'Предстоит оплатить:' : `Платежей для ${supplier} на согласовании нет.`}</p>
    ${list(lines)}
    ${ordered(supplier)}`,
  acts: [
    ['Открыть согласования', 'go:finance.payments'],
    ['Заказы поставщикам', 'go:procurement.po'],
  ],
});

export const aboutPayables: Topic[] = [
  {
    words: 'зарплат аванс',
    also: 'когда',
    module: 'finance',
    answer() {
      const pay = upcoming().find(({ name }) => /зарплат/i.test(name));
      return pay
        ? { html: html`<p>${pay.name}: ${spokenDay(pay.date)}.</p>`, acts: [['Ближайшие платежи', 'go:finance']] }
        : undefined;
    },
  },
  {
    words: 'должны должен задолж долг оплат заплат',
    module: 'finance',
    ofOne: true,
    answer(question) {
      // The name found here is used in two ways: bills looks for it inside a request's title,
      // while ordered needs it to equal the order's `sup`. Without a name there is no answer.
      const supplier = nameIn(
        question,
        xRows('supplier').map(({ n }) => n),
      );
      return supplier ? toPay(bills(supplier), supplier) : undefined;
    },
  },
  {
    words: 'кредиторск должны должен задолж долг оплатить заплатить платеж',
    also: 'кредитор поставщик мы. надо нужно предсто ближайш сегодня завтра этой. оплатить заплатить',
    unless: 'кто. сдела клиент налог',
    module: 'finance',
    // Requests that wait for a decision come first, then the scheduled payments with their dates.
    // No supplier is passed on, so the closing sentence covers orders to all of them.
    answer: () =>
      toPay([
        ...bills(),
        ...upcoming().map(({ name, date, sum }) => html`${name}: <b>${money(sum)}</b>, ${spokenDay(date)}`),
      ]),
  },
];
