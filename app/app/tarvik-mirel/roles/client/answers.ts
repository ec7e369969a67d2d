import { addTopics } from '#assistant/answers/topics.ts';
import { list, recordLink, until } from '#assistant/wording/parts.ts';
import { B2B_ST, CL, clDebt, clInvoices, creditLeft, isOpenB2b, owed } from '#data';
import { html, labelOf, money } from '#kit';
import { PER, xRows } from '#records';
import { byDelivery, comes } from './deliveries/deliveries.ts';

const isClient = (): boolean => PER()?.id === 'client';

// What clients ask the assistant about: their own invoices and orders.
addTopics(
  {
    words: 'оплат заплат плат счет долж долг',
    when: isClient,
    answer() {
      const due = clInvoices().filter((r) => owed(r) > 0);
      return {
        html: due.length
          ? html`<p>К оплате <b>${money(clDebt())}</b>:</p>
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
      return {
        html: html`<p>${limit ? html`Доступно <b>${money(creditLeft())}</b> из ${money(limit)}.` : 'Лимит не установлен.'} Условия оплаты: ${terms}.</p>`,
        acts: [['Счета и оплата', 'go:client.invoices']],
      };
    },
  },
  {
    words: 'заказ достав приед привез важн',
    when: isClient,
    answer() {
      const open = xRows('b2b').filter(isOpenB2b).sort(byDelivery);
      return {
        html: open.length
          ? html`<p>Заказы в работе:</p>
              ${list(open.map((r) => html`${recordLink('b2b', r.id, r.id)}: ${labelOf(B2B_ST, r.st).toLowerCase()}, доставка ${comes(r)}`))}`
          : html`<p>Все заказы доставлены.</p>`,
        acts: [
          ['Заказы', 'go:client.orders'],
          ['Доставки', 'go:client.track'],
        ],
      };
    },
  },
);
