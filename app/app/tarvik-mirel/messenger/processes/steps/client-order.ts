import {
  B2B,
  b2bPrice,
  CL,
  type ClientOrder,
  COURIERS,
  DELIVS,
  type Delivery,
  type Invoice,
  isShipped,
  type JournalEntry,
  missing,
  owed,
  SALES,
  type Sale,
  type WarehouseTask,
} from '#data';
import { dateStr, hhmm, money } from '#kit';
import { post } from '#record-types/accounting/posting.ts';
import { byManager } from '#record-types/client/by-manager.ts';
import { b2bConfirm, provide } from '#record-types/client/confirmation.ts';
import { entriesFor, marked, unmark } from '#record-types/finance/invoice-paid.ts';
import { lacksPapers } from '#record-types/stock/certificates.ts';
import { inVain, lack } from '#record-types/warehouse/finish.ts';
import { pickingOf, toPick } from '#record-types/warehouse/picking.ts';
import { sendOff } from '#record-types/warehouse/send-off.ts';
import { xGet, xUpdate } from '#records';
import { payByQr } from '#roles/client/invoices/payment.ts';
import { trCredit } from '#trade/agreements/credit.ts';
import { addPackage } from '#trade/exchange/packages.ts';
import { divideLines, onItsWay } from '#trade/sales/shipment.ts';
import { flowPW, type Made } from '../process.ts';
import { Hindrance, madeSince, make, moveOn, need } from './records.ts';

// What the steps of a client's order do, until its money is in the books. People may have gone a part of that way themselves:
// each step does what is still missing, and nothing twice.

/** What the client wants, by article. */
const WANTED = { 'HM-2290': 20, 'EL-1188': 20 };

function newOrder(): ClientOrder {
  const lines = Object.entries(WANTED).map(([sku, q]) => {
    const item = need('sku', sku);
    if (lacksPapers(item)) throw new Hindrance(`${item.n}: нет действующей декларации`);
    return { n: item.n, q, p: b2bPrice(item) };
  });
  return make('b2b', { lines, po: `PO-${4100 + B2B.length}`, cmt: 'Сквозной процесс' });
}

export function placeOrder(made: Made, began: number): string {
  const valid = B2B.filter(({ st }) => st !== 'cancel');
  made.b2b = (madeSince(began, 'b2b', valid) ?? newOrder()).id;
  return `Заказ ${made.b2b} создан в кабинете ${CL.co}`;
}

/** The client's order, which is confirmed at the latest now and then has its papers. */
function confirmed({ b2b }: Made): ClientOrder {
  const order = need('b2b', b2b);
  if (xGet('order', order.wo)?.st === 'ret') throw new Hindrance(`Заказ ${order.wo} вернулся на склад`);
  if (order.st === 'cancel') throw new Hindrance(`Клиент отменил заказ ${b2b}`);
  b2bConfirm(order.id, true);
  byManager(() => provide(order));
  return order;
}

export function confirmOrder(made: Made): string {
  // The storekeeper sees what is to be picked.
  pickingTask(confirmed(made));
  const { debt, lim } = trCredit(CL.co);
  return `Лимит: ${money(debt)} из ${money(lim)}, заказ подтверждён`;
}

/** The storekeeper's task to pick the goods of an order. */
const pickingTask = ({ wo }: ClientOrder): WarehouseTask =>
  pickingOf(need('order', wo)) ??
  make('wtask', { ref: wo, pri: '1', due: 'сегодня, 16:00', lines: toPick(need('order', wo)) });

/** Picks the goods of an order. Somebody has yet to check them. */
function picked(order: ClientOrder): WarehouseTask {
  const task = pickingTask(order);
  if (task.st === 'check' || task.st === 'done') return task;
  if (need('order', order.wo).st === 'new') moveOn('order', order.wo, 'pick');
  moveOn('wtask', task.id, 'check', { lines: task.lines.map((line) => ({ ...line, f: line.q })) });
  return task;
}

export function pickGoods(made: Made): string {
  const task = picked(confirmed(made));
  return `Задание ${task.id} выполнено${lack(task) || ', точность 100%'}`;
}

/** Gives an order to the courier, unless somebody has it. What came back to the warehouse is sent once more. */
function toCourier({ wo }: ClientOrder): Delivery | undefined {
  const delivery = DELIVS.find(({ ord, st }) => ord === wo && st !== 'return') ?? sendOff(wo)?.delivery;
  const courier = COURIERS.find(({ n }) => n === flowPW({ role: 'courier' }));
  if (courier && delivery?.st === 'new') moveOn('delivery', delivery.id, 'assigned', { cour: courier.id });
  return delivery;
}

const newSale = ({ id: ord, lines }: ClientOrder): Sale =>
  make('sale', {
    cp: CL.co,
    ord,
    agree: trCredit(CL.co).ag?.id ?? '',
    lines: structuredClone(lines),
    incl: true,
    mgr: CL.mgr,
  });

/** The sales of an order, the latest first: people may have shipped it in parts. */
const salesOf = ({ id }: ClientOrder): Sale[] => SALES.filter(({ ord }) => ord === id);

/** Sells what the pickers have found of an order. The rest waits in a draft. */
function sellPicked(order: ClientOrder, { lines }: WarehouseTask): Sale {
  const sale = newSale(order);
  const found = new Map(lines.filter(missing).map(({ n, f }) => [n, f ?? 0]));
  moveOn('sale', sale.id, 'ship', onItsWay(sale, ...divideLines(sale.lines, found)));
  return sale;
}

export function shipGoods(made: Made): string {
  const order = confirmed(made);
  const task = picked(order);
  moveOn('wtask', task.id, 'done');
  const vain = inVain(task);
  if (vain) throw new Hindrance(vain);
  toCourier(order);
  const known = salesOf(order);
  const sales = known.length ? known : [sellPicked(order, task)];
  for (const sale of sales) if (!isShipped(sale)) moveOn('sale', sale.id, 'ship', onItsWay(sale, sale.lines));
  const [{ id, esf }] = sales;
  made.sale = id;
  return `Реализация ${id} проведена, УПД № ${esf} отправлен через ЭДО`;
}

export function deliver(made: Made): string {
  const delivery = toCourier(confirmed(made));
  if (delivery) moveOn('delivery', delivery.id, 'done');
  return `Доставлено в ${hhmm(new Date())}, код подтверждён`;
}

export function signAndPay(made: Made): string {
  const order = confirmed(made);
  for (const { id } of salesOf(order)) xUpdate('sale', id, { edo: 'sign' });
  const invoice = need('invoice', order.inv);
  if (owed(invoice)) payByQr(invoice);
  if (owed(invoice)) throw new Hindrance(`Счёт ${invoice.id} не оплачен`);
  made.inv = invoice.id;
  return `УПД подписан, счёт ${invoice.id} оплачен`;
}

/** The client's payment as the books have it, at the latest now. */
function booked(invoice: Invoice): JournalEntry {
  const { id: inv } = invoice;
  const sum = marked(invoice);
  const [known] = entriesFor(inv);
  if (sum <= 0 && known) return known;
  if (sum <= 0) throw new Hindrance(`Счёт ${inv} не оплачен`);
  unmark(invoice, sum);
  const desc = `Оплата от ${CL.co} по счёту ${inv}`;
  return post({ date: dateStr(0), desc, dt: '51', kt: '62', sum, src: 'Банк', biz: 'retail', inv });
}

export function bookPayment({ inv }: Made): string {
  const { id, sum } = booked(need('invoice', inv));
  return `Проводка ${id} на ${money(sum)}`;
}

export function sendToBooks(): string {
  addPackage({ out: 3, in: 0, dur: 0.9, err: false });
  return 'Пакет обмена загружен в 1С';
}
