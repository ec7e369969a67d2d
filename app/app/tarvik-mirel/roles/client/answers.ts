/*
 * Lets the assistant answer what clients ask about invoices, credit, orders, prices, documents and
 * support. Each topic joins a string of words to an answer and to buttons that open the matching
 * pages of the portal. The answers read the records when the question comes, so they show the
 * state of that moment. One shared condition ties all topics to the client persona. Nothing is
 * exported: loading the module registers the topics.
 */
import { addTopics } from '#assistant/answers/topics.ts';
import { list, recordLink, until } from '#assistant/wording/parts.ts';
import { B2B_ST, CL, type ClientOrder, clDebt, clInvoices, creditLeft, isOpenB2b, isOverdue, owed } from '#data';
import { html, labelOf, type Markup, money, sum } from '#kit';
import { PER, xRows } from '#records';
import { byDelivery, comes } from './deliveries/deliveries.ts';

/**
 * A function and not a fixed value, because the current persona can change while the program runs.
 */
const isClient = (): boolean => PER()?.id === 'client';

/** How far an order is, who brings it, and what won't come. */
function stateOf(r: ClientOrder): Markup {
  const { id, st, track, lack } = r;
  // Parts that don't apply are falsy and drop out before joining. A shipped order that still
  // counts as open, with a driver known and nothing lacking, gives three parts: state, delivery
  // and driver.
  const said = [
    labelOf(B2B_ST, st).toLowerCase(),
    isOpenB2b(r) && `доставка ${comes(r)}`,
    st === 'ship' && track && `водитель ${track.drv}, прибытие ${track.eta}`,
    lack && `не хватает: ${lack}`,
  ];
  return html`${recordLink('b2b', id, id)}: ${said.filter(Boolean).join(', ')}`;
}

// What clients ask the assistant about: their own orders and all that belongs to them.
addTopics(
  {
    words: 'оплат заплат плат счет долж долг задолж просроч',
    when: isClient,
    ofOne: true,
    answer() {
      // Invoices that are paid in full are left out here, and the overdue sum is taken from the
      // rest. With 300 and 200 still owed and only the second past its date, `late` is 200.
      const due = clInvoices().filter((r) => owed(r) > 0);
      const late = sum(due.filter(isOverdue).map(owed));
      return {
        html: due.length
          ? html`<p>К оплате <b>${money(clDebt())}</b>, ${late > 0 ? html`просрочено <b>${money(late)}</b>` : 'просроченных счетов нет'}:</p>
              ${list(due.map((r) => html`${recordLink('invoice', r.id, r.id)}: <b>${money(owed(r))}</b>, срок ${until(r.due)}`))}`
          : html`<p>Все счета оплачены.</p>`,
        acts: [['Счета и оплата', 'go:client.invoices']],
      };
    },
  },
  {
    words: 'лимит кредит отсроч',
    when: isClient,
    answer() {
      const { limit, terms } = CL;
      // A limit of 0 is treated like a missing one and gets the second text; the terms of payment
      // are told in both cases.
      return {
        html: html`<p>${limit ? html`Доступно <b>${money(creditLeft())}</b> из ${money(limit)}.` : 'Лимит не установлен.'} Условия оплаты: ${terms}.</p>`,
        acts: [['Счета и оплата', 'go:client.invoices']],
      };
    },
  },
  {
    words: 'заказ достав приед привез везет везёт важн',
    when: isClient,
    ofOne: true,
    answer(question) {
      // The number may be typed in small letters: 'b2b-1042' is found and then compared as
      // 'B2B-1042'.
      const [id] = /b2b-\d+/i.exec(question) ?? [];
      const named = xRows('b2b').filter((r) => r.id === id?.toUpperCase());
      // A named order is answered whatever its state, a finished one too. Without a number the
      // open orders are listed; `filter` makes a new array, so sorting leaves the records in their
      // order.
      const open = id ? named : xRows('b2b').filter(isOpenB2b).sort(byDelivery);
      // No answer is given for an order number that isn't found, nor for a question with three
      // digits in a row but no full number. 'Где заказ 1042?' ends here and doesn't get a list of
      // all open orders.
      if (id ? !named.length : /\d{3}/.test(question)) return;
      return {
        html: open.length
          ? html`${!id && html`<p>Заказы в работе:</p>`}${list(open.map(stateOf))}`
          : html`<p>Все заказы доставлены.</p>`,
        acts: [
          ['Заказы', 'go:client.orders'],
          ['Доставки', 'go:client.track'],
        ],
      };
    },
  },
  {
    words: 'скидк цена. цены. цену. каталог товар налич стоит',
    when: isClient,
    answer: () => ({
      html: html`<p>Ваша скидка <b>${CL.disc}%</b> по договору ${CL.contract}. Цены с ней и наличие — в каталоге.</p>`,
      acts: [['Каталог', 'go:client.catalog']],
    }),
  },
  {
    words: 'договор документ акт. сверк упд. прайс',
    when: isClient,
    answer: () => ({
      html: html`<p>Договор ${CL.contract}, акт сверки и прайс-лист — в документах.</p>`,
      acts: [['Документы', 'go:client.docs']],
    }),
  },
  {
    words: 'обращени жалоб претензи брак проблем поддержк',
    when: isClient,
    answer() {
      // Any state other than 'closed' counts as open.
      const open = xRows('ticket').filter(({ st }) => st !== 'closed');
      return {
        html: open.length
          ? html`<p>Открытые обращения:</p>${list(open.map(({ id, subj }) => recordLink('ticket', id, subj)))}`
          : html`<p>Открытых обращений нет. О проблеме можно сообщить в поддержке.</p>`,
        acts: [['Поддержка', 'go:client.help']],
      };
    },
  },
);
