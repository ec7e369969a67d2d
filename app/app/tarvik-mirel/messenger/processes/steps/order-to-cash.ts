/*
 * Lays out the way of a client's order to money as nine steps, each with the role that does it,
 * the screen where it is seen and a run function that returns the message about it. Steps share
 * one object of record ids: the first writes b2b, the next five read it to find the order, and
 * payment writes inv, which the posting step reads. The steps must therefore run in this order.
 * The last two read no ids.
 */
import { CL } from '#data';
import { hhmm, money } from '#kit';
import { trCredit } from '#trade/agreements/credit.ts';
import { addPackage } from '#trade/exchange/packages.ts';
import type { Process } from '../process.ts';
import { bookPayment, confirmedOrder, deliver, pick, placeOrder, settleOrder, shipOrder } from './client-order.ts';
import { need } from './records.ts';

/**
 * A step's lane is an index into lanes, counted from 0, so picking and shipping, both lane 2,
 * belong to "Склад". A new lane in the middle means renumbering the steps behind it. Runs keep
 * their place as an index into steps, so moving steps changes what a stored run points to.
 */
export const orderToCash: Process = {
  id: 'o2c',
  n: 'Заказ клиента → деньги на счёте',
  icon: 'cart',
  d: 'B2B-заказ проходит через продажи, склад, доставку и бухгалтерию и попадает в выручку',
  sla: '1–2 дня',
  lanes: ['Клиент', 'Продажи', 'Склад', 'Доставка', 'Финансы и учёт', 'Руководитель'],
  steps: [
    {
      lane: 0,
      role: 'client',
      t: 'Оформляет заказ в кабинете',
      d: 'Каталог со своими ценами по соглашению, корзина, выбор адреса и интервала',
      sys: ['B2B-кабинет'],
      r: ['client', 'catalog'],
      run(made) {
        const { id } = placeOrder();
        // Without this id the following steps can't find their order, so it has to be stored
        // before the message is returned.
        made.b2b = id;
        return `Заказ ${id} создан в кабинете ${CL.co}`;
      },
    },
    {
      lane: 1,
      role: 'sales',
      t: 'Проверяет лимит и подтверждает',
      d: 'Кредитный лимит и просрочка проверяются автоматически, менеджер подтверждает сроки',
      sys: ['Соглашение СГ-101', 'Кредитный контроль'],
      r: ['trade', 'agree'],
      run({ b2b }) {
        // The order it returns isn't needed here. The call stands before the credit figures are
        // read, so the message shows debt and limit as they are after it.
        confirmedOrder(b2b);
        const { debt, lim } = trCredit(CL.co);
        return `Лимит: ${money(debt)} из ${money(lim)}, заказ подтверждён`;
      },
    },
    {
      lane: 2,
      role: 'picker',
      t: 'Собирает заказ на ТСД',
      d: 'Задание с маршрутом по ячейкам, сканирование каждого товара',
      sys: ['ТСД Zebra', 'Адресное хранение'],
      r: ['portal', 'today'],
      run: ({ b2b }) => `Задание ${pick(confirmedOrder(b2b)).id} выполнено, точность 100%`,
    },
    {
      lane: 2,
      role: 'wh',
      t: 'Отгружает: реализация и УПД',
      d: 'Реализация проводится, УПД со счётом-фактурой уходит покупателю через оператора ЭДО',
      sys: ['Контур.Диадок', 'УПД'],
      r: ['trade', 'sales'],
      run(made) {
        // The order is looked up afresh by its id, since steps pass on ids and not records. What
        // shipping returns supplies both numbers in the message.
        const { id, esf } = shipOrder(confirmedOrder(made.b2b));
        made.sale = id;
        return `Реализация ${id} проведена, УПД № ${esf} отправлен через ЭДО`;
      },
    },
    {
      lane: 3,
      role: 'courier',
      t: 'Доставляет и передаёт по коду',
      d: 'Маршрут в приложении курьера, клиент называет код из SMS, фото документов',
      sys: ['Tarvik Курьер', 'Код получения'],
      r: ['portal', 'today'],
      run({ b2b }) {
        // Comes before the message, so that a delivery that throws is not reported as done. The
        // time shown is the moment when the step runs.
        deliver(confirmedOrder(b2b));
        return `Доставлено в ${hhmm(new Date())}, код подтверждён`;
      },
    },
    {
      lane: 0,
      role: 'client',
      t: 'Подписывает УПД и оплачивает',
      d: 'Документы подписываются в кабинете, оплата по QR через СБП или переводом',
      sys: ['ЭДО', 'QR по СБП'],
      r: ['client', 'invoices'],
      run(made) {
        const { id } = settleOrder(confirmedOrder(made.b2b));
        made.inv = id;
        return `УПД подписан, счёт ${id} оплачен`;
      },
    },
    {
      lane: 4,
      role: 'acc',
      t: 'Выписка разнесена, проводка',
      d: 'Поступление из СберБизнеса сопоставлено со счётом, проводка 51 / 62',
      sys: ['Выписка банка', 'Mirel разносит'],
      r: ['accounting', 'journal'],
      run({ inv }) {
        // An invoice that is gone, or an inv that was not set, makes need throw a Hindrance before
        // bookPayment is called, so nothing is posted for it.
        const { id, sum } = bookPayment(need('invoice', inv));
        return `Проводка ${id} на ${money(sum)}`;
      },
    },
    {
      lane: 4,
      role: 'acc',
      auto: true,
      t: 'Документы ушли в 1С',
      d: 'Реализация, УПД и оплата выгружены в 1С:Бухгалтерию для отчётности',
      sys: ['1С:Бухгалтерия', 'EnterpriseData'],
      r: ['onec', 'sync'],
      run() {
        addPackage({ out: 3, in: 0, dur: 0.9, err: false });
        return 'Пакет обмена загружен в 1С';
      },
    },
    {
      lane: 5,
      role: 'owner',
      t: 'Выручка на дашборде',
      d: 'Сумма попадает в выручку Tarvik Retail и в утреннюю сводку Mirel',
      sys: ['Командный центр'],
      r: ['dashboard'],
      run: () => 'Выручка обновлена',
    },
  ],
};
