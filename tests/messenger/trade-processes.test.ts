/*
 * Takes orderToCash and procureToPay through their steps and checks that orders, sales, invoices,
 * deliveries, stock, payments and journal agree afterwards. Timeouts are faked, so a test decides
 * whether work scheduled by the page happens between two steps or is overtaken by the next one.
 * The helper steps does part of a run and walk a whole one, and both insist that no message
 * appears besides the text a step returns. Many tests change records by hand between steps; the
 * run must then build on that work and not repeat it.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import {
  APPR_LOG,
  APPROVALS,
  B2B,
  BANKS,
  CL,
  COURIERS,
  clDebt,
  DELIVS,
  INVOICES,
  JOURNAL,
  OC_LOG,
  ORDERS,
  PARTY,
  PAYMENTS,
  PO,
  type ProcessRun,
  RCPTS,
  SALES,
  WTASKS,
} from '#data';
import { $, $$, dateStr, parseRu, run as press, spokenDay } from '#kit';
import '#messenger/index.ts';
import { flowPW, type Process } from '#messenger/processes/process.ts';
import { beginRun, flowExec, runById } from '#messenger/processes/runs.ts';
import { orderToCash } from '#messenger/processes/steps/order-to-cash.ts';
import { procureToPay } from '#messenger/processes/steps/procure-to-pay.ts';
import { make } from '#messenger/processes/steps/records.ts';
import '#modules/index.ts';
import { post } from '#record-types/accounting/posting.ts';
import '#record-types/index.ts';
import { undo, xCreate, xGet, xSetStatus, xUpdate } from '#records';
import '#roles/index.ts';
import '#trade/index.ts';
import { words } from '../page/read.ts';
import { act, answer, said } from '../record-types/by-hand.ts';
import { restart } from '../records/restart.ts';
import { expectSaveable } from './saveable.ts';

// Fakes setTimeout alone. The date stays real, so dateStr(0) is today in the tests and in the code
// they call.
beforeEach(() => vi.useFakeTimers({ toFake: ['setTimeout'] }));

const stock = (...articles: string[]): number[] => articles.map((sku) => xGet('sku', sku)!.qty);
/**
 * Throws if a step was refused and returned undefined. Tests that expect a refusal therefore call
 * flowExec directly.
 */
const plain = (text?: string): string => text!.replace(/\s/g, ' ');

/**
 * Removes the messages at once, without waiting for a timeout that would not come while the clock
 * stands still.
 */
const hush = (): void => $$('.toast').forEach((el) => void el.remove());

/** Does so many steps of a run, as quickly as the page can or slowly, and returns what they say. */
function steps(run: ProcessRun, n: number, pause = 0): string[] {
  return Array.from({ length: n }, () => {
    // Clears what earlier work by hand has said, so that the check below concerns this step alone.
    hush();
    const told = flowExec(run);
    // A step says what it has done; nothing else does.
    expect(said()).toEqual([]);
    // Lets timeouts that fall due within the pause fire before the next step. With 0 they stay
    // pending, and the next step has to cope without them.
    if (pause) vi.advanceTimersByTime(pause);
    return plain(told);
  });
}
/** A whole run. Done at once, it has overtaken all that would have happened by itself. */
function walk(process: Process, pause = 0): [ProcessRun, string[]] {
  const run = beginRun(process, 'Новый экземпляр');
  const told = steps(run, process.steps.length, pause);
  hush();
  // Fires what is still pending after the last step. Late work that finds its task already done
  // must not say anything or change the result.
  vi.advanceTimersByTime(10_000);
  expect(said()).toEqual([]);
  return [run, told];
}

test.each([
  ['at once', 0],
  ['slowly', 3000],
])('an order becomes money, done %s: all papers bear one sum, and the goods leave once', (_, pause) => {
  // Taken before the run. Afterwards there must be exactly one more invoice, sale and order, while
  // the debt is as before because the new invoice is paid.
  const before = { debt: clDebt(), invoices: INVOICES.length, sales: SALES.length, orders: ORDERS.length };
  const [run, told] = walk(orderToCash, pause);
  const { b2b, sale, inv } = run.ctx;
  const [order, shipped, invoice] = [xGet('b2b', b2b)!, xGet('sale', sale)!, xGet('invoice', inv)!];
  const [entry, delivery, task] = [JOURNAL[0], DELIVS[0], WTASKS[0]];

  // Order, sale, invoice, payment and journal entry must bear the same sum.
  expect([order.sum, shipped.sum, invoice.sum, invoice.payAmt, entry.sum]).toEqual(Array(5).fill(1_394_600));
  expect([order.st, order.inv, invoice.st, invoice.sale]).toEqual(['done', inv, 'paid', sale]);
  expect([shipped.st, shipped.edo, shipped.inv, shipped.ord]).toEqual(['done', 'sign', inv, b2b]);
  expect([entry.dt, entry.kt, entry.inv, entry.st]).toEqual(['51', '62', inv, 'posted']);
  // Delivery and picking task refer to the warehouse order, whose id is in wo, and not to the
  // client's order itself.
  expect([delivery.st, delivery.ord, task.st, task.ref]).toEqual(['done', order.wo, 'done', order.wo]);
  expect(xGet('order', order.wo)!.st).toBe('done');
  // There are 18 watches, and the client wants 20.
  expect(stock('HM-2290', 'EL-1188')).toEqual([120, 0]);
  expect({ debt: clDebt(), invoices: INVOICES.length - 1, sales: SALES.length - 1, orders: ORDERS.length - 1 }).toEqual(
    before,
  );
  expect([OC_LOG[0].id, OC_LOG[0].out, OC_LOG[0].err, run.st]).toEqual(['П-18453', 3, false, 'done']);
  expect(told).toEqual([
    `Заказ ${b2b} создан в кабинете ${CL.co}`,
    'Лимит: 19,8 млн ₽ из 60 млн ₽, заказ подтверждён',
    `Задание ${task.id} выполнено, точность 100%`,
    `Реализация ${sale} проведена, УПД № ${shipped.esf} отправлен через ЭДО`,
    expect.stringMatching(/^Доставлено в \d\d:\d\d, код подтверждён$/),
    `УПД подписан, счёт ${inv} оплачен`,
    `Проводка ${entry.id} на 1,4 млн ₽`,
    'Пакет обмена загружен в 1С',
    'Выручка обновлена',
  ]);
  expectSaveable();
});

test('the next orders go on although the goods run out: only what is there leaves the stock', () => {
  // One order takes 20 of HM-2290 and leaves 120, so seven orders use up the 140 and the eighth
  // finds none. The stock must stop at 0 and not go below, while each sale keeps its full sum.
  const runs = Array.from({ length: 8 }, () => walk(orderToCash)[0]);
  expect(stock('HM-2290', 'EL-1188')).toEqual([0, 0]);
  expect(runs.map(({ ctx }) => xGet('sale', ctx.sale)!.sum)).toEqual(Array(8).fill(1_394_600));
  // No two sales may share a document number. A sale that has none yet counts with its own id.
  expect(new Set(SALES.map(({ esf, id }) => esf ?? id)).size).toBe(SALES.length);
  expectSaveable();
});

test('the run of an order that waits ships the sale that waits for it', () => {
  const run = runById('ПР-0412')!;
  // The number of sales must stay the same: the run ships the draft РТ-3305 that exists already
  // and makes no second one.
  const { length } = SALES;
  const order = xGet('b2b', 'B2B-2043')!;
  const [told] = steps(run, 1);
  const sale = xGet('sale', 'РТ-3305')!;
  expect(told).toBe(`Реализация РТ-3305 проведена, УПД № ${sale.esf} отправлен через ЭДО`);
  expect([sale.st, sale.sum, order.st, xGet('invoice', order.inv)!.sum]).toEqual([
    'ship',
    4_366_000,
    'pick',
    4_366_000,
  ]);
  expect([stock('EL-1042', 'EL-1420', 'EL-1301'), SALES.length]).toEqual([[0, 940, 276], length]);
  // The next three steps deliver the goods, have the papers signed and paid, and book the payment.
  steps(run, 3);
  expect([order.st, sale.st, xGet('invoice', order.inv)!.st, JOURNAL[0].sum]).toEqual([
    'done',
    'done',
    'paid',
    4_366_000,
  ]);
  expectSaveable();
});

test('what was shipped in parts is signed and paid as a whole', () => {
  // Shipping by hand splits the sale in two, as there are not enough goods for all of it. The
  // parts, 1 812 720 and 2 553 280, add up to the 4 366 000 that is later booked in one entry.
  act('sale', xGet('sale', 'РТ-3305')!, 'Провести и отгрузить');
  answer();
  steps(runById('ПР-0412')!, 4);
  const sales = SALES.filter(({ ord }) => ord === 'B2B-2043');
  expect(sales.map(({ st, sum }) => [st, sum])).toEqual([
    ['done', 1_812_720],
    ['done', 2_553_280],
  ]);
  expect([JOURNAL[0].sum, stock('EL-1042')]).toEqual([4_366_000, [0]]);
});

test('the courier brings back what the client returns, unless that is undone', () => {
  const run = beginRun(orderToCash, '');
  steps(run, 4);
  const { wo } = xGet('b2b', run.ctx.b2b)!;
  // The change goes from the warehouse order to its delivery, which takes over the reason retWhy
  // as fail.
  xSetStatus('order', wo!, 'ret', { skipNeed: true, extra: { retWhy: 'Брак', retSum: 1_394_600 } });
  expect([DELIVS[0].st, DELIVS[0].fail]).toEqual(['return', 'Брак']);
  // One undo must take back the whole chain, so the delivery is assigned again and the client's
  // order is as it was.
  undo();
  expect([DELIVS[0].st, xGet('b2b', run.ctx.b2b)!.st]).toEqual(['assigned', 'pick']);
});

test("a client's order says when its delivery comes, or came", () => {
  const run = beginRun(orderToCash, '');
  steps(run, 4);
  // xGet gives the live row, so the checks below see later changes without fetching the order
  // again.
  const order = xGet('b2b', run.ctx.b2b)!;
  expect([order.date, order.slot]).toEqual([dateStr(2), '09:00–12:00']);
  xUpdate('delivery', DELIVS[0].id, { date: dateStr(3), slot: '18:00–20:00' });
  expect([order.date, order.slot]).toEqual([dateStr(3), '18:00–20:00']);
  expectSaveable();
  // Delivery replaces the planned date by today's. Undoing it must bring back the date that was
  // last planned, three days ahead, and not the first one.
  xSetStatus('delivery', DELIVS[0].id, 'done');
  expect([order.st, order.date]).toEqual(['done', dateStr(0)]);
  undo();
  expect([order.st, order.date]).toEqual(['pick', dateStr(3)]);
});

test('a payment that the accountant has booked before is not booked again', () => {
  const run = beginRun(orderToCash, '');
  steps(run, 5);
  const { inv, sum } = xGet('b2b', run.ctx.b2b)!;
  // The entry names the invoice in inv, which ties it to this order. The step that would book the
  // payment then tells this entry's id and adds none.
  const { id } = post({ date: dateStr(0), desc: 'Оплата', dt: '51', kt: '62', sum, src: 'Банк', biz: 'retail', inv });
  const { length } = JOURNAL;
  expect(steps(run, 2)[1]).toBe(`Проводка ${id} на 1,4 млн ₽`);
  expect([JOURNAL.length, xGet('invoice', inv)!.payAmt]).toEqual([length, sum]);
});

test('a run goes on with what people have ordered by hand meanwhile, and the next one with an order of its own', () => {
  const sales = [beginRun(orderToCash, ''), beginRun(orderToCash, '')];
  // Both runs have begun but made no order yet. The first takes this one, 3 × 2780 = 8340, and the
  // second must make its own with the usual 1 394 600.
  const { id } = make('b2b', { lines: [{ n: 'Кабель USB-C 2 м, оплётка', q: 3, p: 2780 }] });
  hush();
  for (const run of sales) steps(run, 7);
  const orders = sales.map(({ ctx }) => xGet('b2b', ctx.b2b)!);
  expect([orders[0].id, ...orders.map(({ sum }) => sum)]).toEqual([id, 8340, 1_394_600]);

  const purchases = [beginRun(procureToPay, ''), beginRun(procureToPay, '')];
  press('needOrder');
  hush();
  // Counted after the purchase made by hand. Two runs then add one order, because the first run
  // uses the one that is there.
  const { length } = PO;
  for (const one of purchases) steps(one, 6);
  expect([PO.length, ...purchases.map(({ ctx }) => xGet('po', ctx.po)!.st)]).toEqual([length + 1, 'recv', 'recv']);
});

test('the storekeeper gets a confirmed order to pick, and gets it once', () => {
  const run = beginRun(orderToCash, '');
  steps(run, 2);
  const { wo } = xGet('b2b', run.ctx.b2b)!;
  // Asks for picking tasks after the run has confirmed the order. There must still be one task for
  // it, with the picker and not begun.
  press('erpWave');
  const tasks = WTASKS.filter(({ ref }) => ref === wo);
  expect(tasks.map(({ who, st }) => [who, st])).toEqual([[flowPW({ role: 'picker' }), 'new']]);
});

test('what the storekeeper has not found of an order is neither sold nor taken from the stock, but waits', () => {
  const run = beginRun(orderToCash, '');
  steps(run, 2);
  const [{ id, lines }] = WTASKS;
  // Changes the first line alone: f is the number found, and short marks the line as incomplete.
  const found = (f: number) =>
    xUpdate('wtask', id, { st: 'done', lines: lines.map((one, i) => (i ? one : { ...one, f, short: true })) });
  found(15);
  const before = stock('HM-2290')[0];
  // 20 were ordered and 15 found, so 5 are missing. The second of these steps ships what there is.
  expect(steps(run, 2)[0]).toBe(`Задание ${id} выполнено, не хватает 5 шт.`);
  // The draft for the missing goods comes first in the list, before the sale that has left. The
  // sale points to it with rest.
  const [rest, sale] = SALES.filter(({ ord }) => ord === run.ctx.b2b);
  expect([run.ctx.sale, sale.rest, before - stock('HM-2290')[0]]).toEqual([sale.id, rest.id, 15]);
  expect([rest, sale].map((one) => [one.st, one.lines.map(({ q }) => q)])).toEqual([
    ['draft', [5]],
    ['ship', [15, 20]],
  ]);
});

test('what people have done themselves is not done again, and a cancelled order goes no further', () => {
  const run = beginRun(orderToCash, '');
  steps(run, 3);
  const order = xGet('b2b', run.ctx.b2b)!;
  act('wtask', WTASKS[0], 'Выполнить всё');
  // The client has chosen 09:00–12:00.
  expect([DELIVS[0].date, DELIVS[0].slot]).toEqual([order.date, '10:00–12:00']);
  xSetStatus('delivery', DELIVS[0].id, 'done', { extra: { cour: 'K-07' } });
  // Entering a payment of the full sum settles the invoice, so the run has nothing left to
  // collect.
  xUpdate('invoice', order.inv, { payDay: dateStr(0), payNow: order.sum });
  const before = [DELIVS.length, WTASKS.length, INVOICES.length];
  // The six remaining steps find picking, delivery and payment done. They must finish the run
  // without a second delivery, task or invoice.
  steps(run, 6);
  expect([DELIVS.length, WTASKS.length, INVOICES.length]).toEqual(before);
  expect([order.st, xGet('invoice', order.inv)!.payAmt]).toEqual(['done', 1_394_600]);

  const other = beginRun(orderToCash, '');
  steps(other, 1);
  xUpdate('b2b', other.ctx.b2b, { st: 'cancel' });
  // Clears earlier messages, so that the one read below is the reason for the refusal.
  hush();
  // A refused step returns undefined and does not advance the run, so i stays at 1.
  expect([flowExec(other), other.i]).toEqual([undefined, 1]);
  expect(words($('.toast'))).toContain(`Клиент отменил заказ ${other.ctx.b2b}`);
});

test('an order has one invoice, also when the first was annulled after the goods had left', () => {
  // Gives the invoice named by the sale, the sale named by the order's invoice, and the number of
  // invoices not cancelled. The first two must point at each other.
  const bills = (b2b: string | undefined) => {
    const { inv } = xGet('b2b', b2b)!;
    const [sale] = SALES.filter(({ ord }) => ord === b2b);
    return [sale.inv, xGet('invoice', inv)!.sale, INVOICES.filter(({ st }) => st !== 'cancel').length];
  };
  const { length } = INVOICES;
  for (const byHand of [false, true]) {
    const run = beginRun(orderToCash, '');
    steps(run, 5);
    const order = xGet('b2b', run.ctx.b2b)!;
    xUpdate('invoice', order.inv, { st: 'cancel' });
    if (byHand) act('sale', xGet('sale', run.ctx.sale)!, 'Выставить счёт');
    steps(run, 2);
    // Each round adds one valid invoice in place of the annulled one, whether a person or the run
    // makes it. That gives length + 1 after the first round and length + 2 after the second.
    expect(bills(order.id)).toEqual([order.inv, run.ctx.sale, length + (byHand ? 2 : 1)]);
  }
});

test('goods that came back to the warehouse are sent to the client once more', () => {
  const run = beginRun(orderToCash, '');
  steps(run, 4);
  // Keeps the first delivery itself, since the next step puts a new one for the same warehouse
  // order at index 0.
  const [back] = DELIVS;
  xUpdate('delivery', back.id, { st: 'return' });
  steps(run, 1);
  expect([back.st, DELIVS[0].ord, DELIVS[0].st]).toEqual(['return', back.ord, 'done']);
  expect(xGet('b2b', run.ctx.b2b)!.st).toBe('done');
});

test("a client's order goes where the warehouse's goes, and back; it is on its way once a courier has it", () => {
  const run = beginRun(orderToCash, '');
  steps(run, 2);
  const order = xGet('b2b', run.ctx.b2b)!;
  const warehouse = xGet('order', order.wo)!;
  // Acts on the warehouse order and returns the state of the client's order, to show how one
  // follows the other.
  const after = (label: string) => {
    act('order', warehouse, label);
    return order.st;
  };
  // Handing the goods over does not yet count as being on the way. The client's order stays at
  // 'pick' until the delivery has a courier and is on its route.
  expect([after('Передать в сборку'), after('Отгрузить курьеру')]).toEqual(['pick', 'pick']);
  xUpdate('delivery', DELIVS[0].id, { cour: COURIERS[0].id, st: 'route' });
  // The array is evaluated from left to right, so order.st is read as 'ship' before the second
  // item completes the delivery.
  expect([order.st, after('Доставлен')]).toEqual(['ship', 'done']);
  undo();
  expect([warehouse.st, order.st]).toEqual(['ship', 'ship']);
  // Goods that come back before delivery cancel the client's order and give a reason. Completing
  // the warehouse order clears both again, whereas a return after that leaves the client's order
  // done.
  xUpdate('order', warehouse.id, { st: 'ret' });
  expect([order.st, order.why]).toEqual(['cancel', 'Товар вернулся на склад']);
  xUpdate('order', warehouse.id, { st: 'done' });
  expect([order.st, order.why]).toEqual(['done', undefined]);
  xUpdate('order', warehouse.id, { st: 'ret' });
  expect(order.st).toBe('done');
});

test.each([
  ['at once', 0],
  ['slowly', 3000],
])('goods are ordered, paid, taken in once and booked, done %s', (_, pause) => {
  // Copies the number before the run, as the balance in BANKS changes with the payment.
  const [{ bal }] = BANKS;
  const [run, told] = walk(procureToPay, pause);
  const order = xGet('po', run.ctx.po)!;
  const receipt = xGet('rcpt', run.ctx.rcpt)!;
  // 140 pieces at 13 990 make 1 958 600. Half of it, 979 300, is paid in advance, and the bank
  // balance must fall by exactly that.
  expect([order.sup, order.st, order.vconf, order.sum]).toEqual([PARTY.gadgets, 'recv', dateStr(0), 1_958_600]);
  expect([receipt.po, receipt.st, receipt.sum, receipt.mk]).toEqual([
    order.id,
    'done',
    1_958_600,
    'Проверено 140 из 140',
  ]);
  // There were 42, and 140 came in. A second whole run adds another 140 and gives 322, so each
  // receipt counts once.
  expect(stock('EL-1042')).toEqual([182]);
  expect([JOURNAL[0].dt, JOURNAL[0].kt, JOURNAL[0].sum]).toEqual(['41', '60', 1_958_600]);
  expect([PAYMENTS[0].sum, PAYMENTS[0].st, bal - BANKS[0].bal]).toEqual([979_300, 'done', 979_300]);
  // The decision is logged with the payment's id, and the request must be gone from the list of
  // those that wait.
  expect([APPR_LOG[0].dec, APPR_LOG[0].pay, APPROVALS.some(({ pay }) => pay === PAYMENTS[0].id)]).toEqual([
    'ok',
    PAYMENTS[0].id,
    false,
  ]);
  expect(told).toEqual([
    'Предложено: 140 шт. наушников TWS Pro',
    `Заказ ${order.id} на 2 млн ₽`,
    'Согласовано и оплачено: 979 тыс ₽',
    `Поставщик подтвердил отгрузку ${spokenDay(parseRu(dateStr(14))!)}`,
    'Принято 140 шт., остаток обновлён',
    'Документы сверены, поступление в 1С',
  ]);
  expectSaveable();
  expect(xGet('po', walk(procureToPay)[0].ctx.po)!.id).not.toBe(order.id);
  expect(stock('EL-1042')).toEqual([322]);
});

test('a purchase that people have paid themselves is not paid again', () => {
  const run = beginRun(procureToPay, '');
  steps(run, 2);
  // The purpose text names the purchase order, which is how this payment can be told to belong to
  // it. Its sum differs from the usual 979 300, so the step's answer shows which payment was used.
  xCreate('payment', { from: 'bk1', to: PARTY.gadgets, sum: 900_000, purp: `Предоплата по заказу ${run.ctx.po}` });
  // Gives the payment time to go through before the count and the balance are taken. The step must
  // then change neither.
  vi.advanceTimersByTime(3000);
  const before = [PAYMENTS.length, BANKS[0].bal];
  expect(steps(run, 1)).toEqual(['Согласовано и оплачено: 900 тыс ₽']);
  expect([PAYMENTS.length, BANKS[0].bal]).toEqual(before);
});

test('a payment that waits is approved and made with its own sum', () => {
  const run = beginRun(procureToPay, '');
  steps(run, 2);
  xCreate('payment', { from: 'bk1', to: PARTY.gadgets, sum: 90_000, purp: `Предоплата по заказу ${run.ctx.po}` });
  // No time passes here, so the payment still waits. The step approves and makes it with its 90
  // 000 and does not replace the sum with its own.
  expect(steps(run, 1)).toEqual(['Согласовано и оплачено: 90 тыс ₽']);
  expect([APPR_LOG[0].sum, PAYMENTS[0].st]).toEqual([90_000, 'done']);
});

test('the run of a delivery that has come takes in the receipt that waits, and redeems its certificate', async () => {
  const run = runById('ПР-0411')!;
  const [had, { length }] = [stock('CF-5001', 'EL-1042'), RCPTS];
  expect(steps(run, 2)).toEqual(['Принято 780 шт., остаток обновлён', 'Документы сверены, поступление в 1С']);
  const receipt = xGet('rcpt', 'ПТ-2213')!;
  expect([receipt.st, receipt.vsd, PO.find(({ id }) => id === 'ЗП-2206')!.st, RCPTS.length]).toEqual([
    'done',
    'Погашен',
    'recv',
    length,
  ]);
  // The receipt adds 300 of CF-5001 and leaves EL-1042 alone. The journal bears the receipt's own
  // sum.
  expect([stock('CF-5001', 'EL-1042'), JOURNAL[0].sum]).toEqual([[had[0] + 300, had[1]], receipt.sum]);
  expectSaveable();
  // While setTimeout is faked, any wait on it would never end, because nothing moves the clock
  // during the restart.
  vi.useRealTimers();
  await restart();
  expect([runById('ПР-0411')!.st, xGet('rcpt', 'ПТ-2213')!.st, B2B.length]).toEqual(['done', 'done', 4]);
});
