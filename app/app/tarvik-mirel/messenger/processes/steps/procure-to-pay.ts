/*
 * Lays out a purchase from the shortage to the books as six steps, whose run functions return the
 * message to show. The ordering step stores the order's id as po, and the four steps after it look
 * the order up by that id. Receiving may add rcpt, which the last step prefers to the order.
 */
import { trQty } from '#data';
import { fmx, money, spokenDay } from '#kit';
import { addPackage } from '#trade/exchange/packages.ts';
import type { Process } from '../process.ts';
import { bookGoods, GOODS, orderGoods, prepay, receive, sendOrder } from './purchase.ts';
import { need } from './records.ts';

export const procureToPay: Process = {
  id: 'p2p',
  n: 'Потребность → закупка → оплата',
  icon: 'truck',
  d: 'Mirel замечает, что товар заканчивается, и доводит закупку до приёмки и оплаты',
  sla: '5–14 дней',
  lanes: ['Mirel', 'Закупки', 'Финансы', 'Поставщик', 'Склад', 'Учёт'],
  steps: [
    {
      lane: 0,
      role: 'buyer',
      auto: true,
      t: 'Mirel предлагает заказ',
      d: 'Скорость продаж, товар в пути и срок поставки: хватит на 6 дней, нужно 140 шт.',
      sys: ['Обеспечение потребностей'],
      r: ['trade', 'needs'],
      // Only reports and stores nothing. The quantity comes from GOODS, while the description
      // above spells out 140 by hand, so a new quantity has to be entered in both places.
      run: () => `Предложено: ${GOODS.q} шт. наушников TWS Pro`,
    },
    {
      lane: 1,
      role: 'buyer',
      t: 'Формирует заказ поставщику',
      d: 'Цена из соглашения, срок поставки, склад приёмки',
      sys: ['Соглашение СГ-202'],
      r: ['procurement', 'po'],
      run(made) {
        const { id, sum } = orderGoods();
        made.po = id;
        return `Заказ ${id} на ${money(sum)}`;
      },
    },
    {
      lane: 2,
      role: 'cfo',
      t: 'Согласует предоплату 50%',
      d: 'Платёжный календарь показывает, что разрыва не будет',
      sys: ['Платёжный календарь', 'УКЭП'],
      r: ['finance', 'calendar'],
      // The order is looked up first: if it has been deleted, need throws a Hindrance and prepay
      // isn't called.
      run: ({ po }) => `Согласовано и оплачено: ${money(prepay(need('po', po)))}`,
    },
    {
      lane: 3,
      role: 'supplier',
      t: 'Подтверждает заказ в кабинете',
      d: 'Поставщик видит заказ, подтверждает срок и загружает документы',
      sys: ['Кабинет поставщика'],
      r: ['vendor', 'po'],
      run: ({ po }) => `Поставщик подтвердил отгрузку ${spokenDay(sendOrder(need('po', po)))}`,
    },
    {
      lane: 4,
      role: 'wh',
      t: 'Принимает поставку',
      d: 'Сверка с УПД, коды маркировки, акт расхождений при недостаче',
      sys: ['ТСД', 'Маркировка'],
      r: ['whdocs', 'rcpt'],
      run(made) {
        const order = need('po', made.po);
        const receipt = receive(order);
        // With no receipt rcpt stays undefined, and the message counts the quantity of the order
        // instead.
        made.rcpt = receipt?.id;
        return `Принято ${fmx(trQty(receipt ?? order), 2)} шт., остаток обновлён`;
      },
    },
    {
      lane: 5,
      role: 'acc',
      t: 'Документы поставки и проводка',
      d: 'Инвойс и декларация на товары сверяются с поступлением, НДС, уплаченный на таможне, — к вычету, проводка 41 / 60',
      sys: ['ДТ и инвойс', '1С'],
      r: ['gov', 'edo'],
      run({ po, rcpt }) {
        // The id is tested before need is called, because need throws on an undefined id. A
        // delivery without a receipt is booked from its order.
        bookGoods(rcpt ? need('rcpt', rcpt) : need('po', po));
        addPackage({ out: 1, in: 0, dur: 0.9, err: false });
        return 'Документы сверены, поступление в 1С';
      },
    },
  ],
};
