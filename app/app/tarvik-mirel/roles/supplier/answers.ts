/*
 * Registers what the assistant can tell a supplier about payments, orders, tenders and claims.
 * Each topic applies only while the supplier persona is active, and reads the lists from the
 * dealings at the moment of the question, so an answer shows the current state. The topics share
 * word stems such as «заказ»; the two that only look up orders return undefined when they find
 * none, which leaves the question to another topic.
 */
import { type Answer, addTopics } from '#assistant/answers/topics.ts';
import { list, recordLink, until } from '#assistant/wording/parts.ts';
import { type PurchaseOrder, vdClaims } from '#data';
import { html, inFull, type Markup } from '#kit';
import { stillAwaited } from '#record-types/supply/awaited.ts';
import { PER } from '#records';
import {
  statusOf,
  TERM,
  vdOrders,
  vdPays,
  vdTenders,
  wantsAnswer,
  wantsBid,
  wantsConfirming,
  wantsShipping,
} from './dealings.ts';

const isSupplier = (): boolean => PER()?.id === 'supplier';

/** How far an order is, and what is missing of one that has come in part. */
function stateOf(r: PurchaseOrder): Markup {
  // The result is both the test and the text: where nothing is awaited it is falsy, and the last
  // part of the sentence is left out.
  const rest = stillAwaited(r);
  return html`${recordLink('po', r.id, r.id)}: ${statusOf(r)[1].toLowerCase()}, поставка до ${until(r.eta)}${rest && `. Ждём ещё: ${rest}`}`;
}

/** Leaves the question to others where there are no such orders. */
const statesOf = (orders: readonly PurchaseOrder[]): Answer | undefined =>
  orders.length ? { html: list(orders.map(stateOf)), acts: [['Заказы', 'go:vendor.po']] } : undefined;

// What suppliers ask the assistant about: their own payments, orders and tenders.
addTopics(
  {
    words: 'оплат заплат плат деньг должн сверк',
    when: isSupplier,
    answer() {
      // vdPays also returns what has been paid, so only 'plan' is kept. With a TERM of 14, goods
      // that came on the 1st are planned for payment on the 15th.
      const planned = vdPays().filter(({ st }) => st === 'plan');
      return {
        html: planned.length
          ? html`<p>Запланированы оплаты:</p>
              ${list(planned.map(({ po, date, sum }) => html`${until(date)}: <b>${inFull(sum)}</b>, заказ ${po}`))}`
          : html`<p>Запланированных оплат нет. Мы платим через ${TERM} дней после приёмки всего заказа.</p>`,
        acts: [['Оплаты', 'go:vendor.pay']],
      };
    },
  },
  {
    words: 'заказ приня получ',
    when: isSupplier,
    ofOne: true,
    // Only the question is put in capitals, so an id typed in small letters is found as long as
    // the ids themselves are kept in capitals. A question that names two orders gets two lines.
    answer: (question) => statesOf(vdOrders().filter(({ id }) => question.toUpperCase().includes(id))),
  },
  {
    words: 'ждет ждёт недоста хвата',
    when: isSupplier,
    answer: () => statesOf(vdOrders().filter(stillAwaited)),
  },
  {
    words: 'заказ подтвер отгру тендер предложени претензи просроч важн',
    when: isSupplier,
    answer() {
      // The same order can't be listed twice: both tests need the status 'sent', but confirming
      // needs an empty vconf and shipping a filled one. A tender leaves the list once the
      // supplier's own offer is among its bids.
      const steps = [
        ...vdOrders()
          .filter(wantsConfirming)
          .map(({ id, eta }) => html`Подтвердить заказ ${recordLink('po', id, id)}, поставка до ${until(eta)}`),
        ...vdOrders()
          .filter(wantsShipping)
          .map(({ id, eta }) => html`Отгрузить заказ ${recordLink('po', id, id)}, поставка до ${until(eta)}`),
        ...vdTenders()
          .filter(wantsBid)
          .map(({ id, t, dl }) => html`Подать предложение: ${recordLink('rfq', id, t)}, приём до ${until(dl)}`),
        ...vdClaims()
          .filter(wantsAnswer)
          .map(({ id, t }) => html`Ответить на претензию ${id}: ${t}`),
      ];
      return {
        html: steps.length
          ? html`<p>Ждут вас:</p>${list(steps)}`
          : html`<p>Новых заказов, тендеров и претензий нет.</p>`,
        acts: [
          ['Заказы', 'go:vendor.po'],
          ['Тендеры', 'go:vendor.rfq'],
        ],
      };
    },
  },
);
