import { addTopics } from '#assistant/answers/topics.ts';
import { list, recordLink, until } from '#assistant/wording/parts.ts';
import { vdClaims } from '#data';
import { html, inFull } from '#kit';
import { PER } from '#records';
import { vdOrders, vdPays, vdTenders, wantsAnswer, wantsBid, wantsConfirming, wantsShipping } from './dealings.ts';

const isSupplier = (): boolean => PER()?.id === 'supplier';

// What suppliers ask the assistant about: their own payments, orders and tenders.
addTopics(
  {
    words: 'оплат заплат плат деньг должн сверк',
    when: isSupplier,
    answer() {
      const planned = vdPays().filter(({ st }) => st === 'plan');
      return {
        html: planned.length
          ? html`<p>Запланированы оплаты:</p>
              ${list(planned.map(({ po, date, sum }) => html`${until(date)}: <b>${inFull(sum)}</b>, заказ ${po}`))}`
          : html`<p>Всё оплачено.</p>`,
        acts: [['Оплаты', 'go:vendor.pay']],
      };
    },
  },
  {
    words: 'заказ подтвер отгру тендер предложени претензи просроч важн',
    when: isSupplier,
    answer() {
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
