/*
 * Follows the orders of a business client: the form is sent, the manager's confirmation comes
 * after a delay, and it brings an invoice and an order for the warehouse, which later changes and
 * cancellation have to keep in step. The data is reset before each test, so fixed numbers such as
 * B2B-2044 hold in any of them. ME is the client's contact meanwhile. `order` sends the form,
 * `confirmed` also waits for the manager, and `cancel` goes through the dialog as a person would.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { AGREES, AUDIT, B2B, B2B_PAY, CL, clDebt, clInvoices, INVOICES, ME, NOTIFS, ORDERS, PEOPLE, setMe, TICKETS } from '#data';
import { $, closeModal, dateStr, html, MODALS, topModal } from '#kit';
import '#record-types/index.ts';
import { DB, ENT, type FormState, isKept, type Row, undo, xCheck, xGet, xMeta, xNew, xSetStatus, xUpdate } from '#records';
import { restart } from '../records/restart.ts';
import { act, answer, offered } from './by-hand.ts';

const WATCH = 'Смарт-часы Fit 5';
const DEFERRED = B2B_PAY[0];

beforeAll(() => DB.init());
beforeEach(async () => {
  DB.reset();
  // Awaited before setTimeout is faked, since saving that waits for a timer would otherwise never
  // finish.
  await DB.flush();
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  // A copy under another name, so the entry in PEOPLE stays as it is and can be put back
  // afterwards.
  setMe({ ...PEOPLE[0], name: CL.contact });
});
afterEach(() => {
  vi.useRealTimers();
  setMe(PEOPLE[0]);
  while (MODALS.length) closeModal(true);
});

/** Sends the form of a new order, and returns what has come of it. */
function order(values: Row = {}) {
  // A refused form adds no order, and the length tells that apart from success. Without this, the
  // newest older order would pass for the new one.
  const before = B2B.length;
  // The values come last and can replace the lines. A caller that gives none gets two watches,
  // priced at 1 on purpose.
  xNew('b2b', { lines: [{ n: WATCH, q: 2, p: 1 }], ...values });
  answer();
  return B2B.length > before ? B2B[0] : undefined;
}
const confirmed = (values?: Row) => {
  const r = order(values)!;
  // The confirmation comes between 2500 and 2600 ms after the order.
  vi.advanceTimersByTime(2600);
  return r;
};
const cancel = (id: string) => {
  xSetStatus('b2b', id, 'cancel', { byHand: true });
  // Accepts the reason that the dialog suggests, «Изменились планы», which later checks expect.
  answer();
};

test('the demo orders come to their sums at the prices of the contract', () => {
  expect(B2B.map(({ id, sum }) => [id, sum])).toEqual([
    ['B2B-2043', 4_366_000],
    ['B2B-2042', 2_882_000],
    ['B2B-2039', 1_417_700],
    ['B2B-2036', 2_783_500],
  ]);
});

test("invoices, debt and tickets stay the client's when the company is renamed", () => {
  const own = () => [clDebt(), clInvoices().length, TICKETS.filter(({ cust }) => cust === CL.co).length];
  // Counted afresh at each call, with the client's name as it is then. Records that kept the old
  // name would drop out of the second count.
  const before = own();
  xUpdate('company', 'co201', { n: 'Velmora Casa' });
  expect([CL.legal, own()]).toEqual(['ООО «Velmora Casa»', before]);
  // Makes sure that it wasn't nothing compared with nothing.
  expect(before).toEqual([18_400_000, 3, 1]);
});

test('an order costs what the catalogue says, whatever was typed', () => {
  xNew('b2b', { lines: [{ n: WATCH, q: 2, p: 1 }] });
  const price = $<HTMLInputElement>('[data-part=p]', topModal())!;
  expect([price.value.replace(/\s/g, ' '), price.readOnly]).toEqual(['37 190', true]);
  answer();
  // The typed 1 gives way to 37,190 from the catalogue, and two of them make 74,380.
  expect(B2B[0]).toMatchObject({ id: 'B2B-2044', st: 'new', sum: 74_380, lines: [{ n: WATCH, q: 2, p: 37_190 }] });
});

test.each([
  ['what nobody sells', { lines: [{ n: 'Яхта', q: 1, p: 1 }] }, 'Строка 1: выберите товар из каталога'],
  [
    'what has no valid declaration',
    { lines: [{ n: 'Увлажнитель воздуха Aura', q: 1, p: 1 }] },
    'Увлажнитель воздуха Aura: нет действующей декларации',
  ],
  ['half a watch', { lines: [{ n: WATCH, q: 0.5, p: 1 }] }, 'Количество — целое число'],
  ['a delivery today', { date: dateStr(0) }, 'Ближайшая доставка — завтра'],
])('nobody can order %s', (_, values, message) => {
  expect(order(values)).toBeUndefined();
  expect(topModal()!.textContent).toContain(message);
});

test('later payment ends at the credit limit; other ways to pay do not', () => {
  // 100 × 37,190 = 3,719,000, which is just what the limit leaves beyond the present debt.
  const lines = [{ n: WATCH, q: 100, p: 37_190 }];
  const wrong = (pay: string) => xCheck(ENT.b2b!.F.pay!, pay, { lines }, { t: 'b2b', mode: 'create' } as FormState);
  const terms = AGREES.find(({ cp }) => cp === CL.co)!;
  const { limit } = terms;
  terms.limit = clDebt() + 3_719_000;
  expect(wrong(DEFERRED)).toBe('');
  // One less and the same order is too much, but only for deferred payment.
  terms.limit--;
  expect([wrong(DEFERRED), wrong(B2B_PAY[1])]).toEqual([expect.stringContaining('Превышен кредитный лимит'), '']);
  // Zero stands for no limit, not for no credit.
  terms.limit = 0;
  expect(wrong(DEFERRED)).toBe('');
  // The agreement is the shared record itself, so the limit has to be put back.
  terms.limit = limit;
});

test.each([
  [DEFERRED, 30, 'Безнал по счёту'],
  [B2B_PAY[1], 3, 'Безнал по счёту'],
  [B2B_PAY[2], 3, 'СБП'],
])('the manager confirms an order with "%s": an invoice for %i days, and work for the warehouse', (pay, days, way) => {
  const r = order({ pay, cmt: 'Ворота 3' })!;
  // Still unconfirmed at 2500 ms; the next 100 bring the manager's answer.
  vi.advanceTimersByTime(2500);
  expect(r.st).toBe('new');
  vi.advanceTimersByTime(100);
  expect(r).toMatchObject({ st: 'conf', inv: 'СЧ-2026-0915' });
  expect(INVOICES[0]).toMatchObject({ id: r.inv, cl: CL.co, biz: 'retail', sum: r.sum, incl: true, st: 'wait', due: dateStr(days) });
  const { ch, st, city, note } = ORDERS[0];
  expect([ORDERS[0].id, ORDERS[0].pay, ch, st, city, note]).toEqual([r.wo, way, 'B2B-кабинет', 'new', 'Москва', 'Ворота 3']);

  // The client was at the screen, but it wasn't the client who did that.
  const { h, c } = xMeta('b2b', r.id);
  // The history and the comment of the order, the history of the invoice and the audit log must
  // all name the manager, although the client is signed in. ME is checked as well, because signing
  // for the manager must not leave the client replaced.
  const authors = [h[0].who, c[0].who, xMeta('invoice', r.inv).h[0].who, AUDIT[0].who];
  expect([authors, ME.name]).toEqual([Array(4).fill(CL.mgr), CL.contact]);
});

test('a confirmed order stays as it is; all that is left is to cancel it', () => {
  const r = confirmed();
  const row = r as unknown as Row;
  expect([isKept('b2b', row), offered('b2b', r)]).toEqual([true, ['Отменить заказ']]);
  // A second order gets the next invoice number, not the same one.
  expect(confirmed().inv).toBe('СЧ-2026-0916');
  xUpdate('b2b', r.id, { st: 'ship' });
  // Once shipped, an order can't be cancelled by hand: no dialog opens and the status stays.
  xSetStatus('b2b', r.id, 'cancel', { byHand: true });
  expect([topModal(), r.st]).toEqual([undefined, 'ship']);
  expect(offered('b2b', r)).toEqual(['Отследить', 'Скачать накладную']);
});

test('a cancelled order needs neither money nor goods; taken back, it does again', () => {
  const r = confirmed();
  const debt = clDebt();
  cancel(r.id);
  // The invoice stays on file as cancelled, while the order for the warehouse is gone.
  expect([r.st, r.why, xGet('invoice', r.inv)!.st, xGet('order', r.wo)]).toEqual(['cancel', 'Изменились планы', 'cancel', null]);
  expect([clDebt(), NOTIFS[0].t, NOTIFS[0].d]).toEqual([debt - r.sum, `${CL.co} отменил заказ ${r.id}`, 'Изменились планы']);
  // One step brings back all that the cancellation has changed: both statuses, the warehouse order
  // and the debt.
  undo();
  expect([r.st, xGet('invoice', r.inv)!.st, xGet('order', r.wo)!.st, clDebt()]).toEqual(['conf', 'wait', 'new', debt]);
});

test('the manager hears of money that has to go back', () => {
  const r = confirmed();
  xUpdate('invoice', r.inv, { st: 'paid', payNow: r.sum, payDay: dateStr(0) });
  cancel(r.id);
  // A paid invoice isn't cancelled with its order, as the money has really come in. The notice
  // names the sum to return instead, 2 × 37,190 = 74,380.
  expect(xGet('invoice', r.inv)!.st).toBe('paid');
  expect(NOTIFS[0].d.replace(/\s/g, ' ')).toBe(`Изменились планы; счёт ${r.inv} оплачен, верните 74 380 ₽`);
});

test('an order that was cancelled at once brings nothing along, until that is taken back', () => {
  const [invoices, orders] = [INVOICES.length, ORDERS.length];
  const r = order()!;
  cancel(r.id);
  // The time for the confirmation passes, but it finds the order cancelled and makes neither
  // invoice nor warehouse order.
  vi.advanceTimersByTime(5000);
  expect([r.st, INVOICES.length, ORDERS.length]).toEqual(['cancel', invoices, orders]);
  undo();
  // The confirmation is due again after the undo, and brings one of each.
  vi.advanceTimersByTime(2600);
  expect([r.st, INVOICES.length, ORDERS.length]).toEqual(['conf', invoices + 1, orders + 1]);
});

test('an order is confirmed although the window was closed meanwhile', async () => {
  const { id } = order()!;
  // Drops the faked timer that was waiting, so the confirmation can only come from what the
  // restart picks up.
  vi.useRealTimers();
  await restart();
  // Asks again and again until the order matches, as the delay runs on the real clock here.
  await expect.poll(() => xGet('b2b', id)).toMatchObject({ st: 'conf', inv: 'СЧ-2026-0915' });
});

test('the client reads of the manager alone, whoever picks and brings the goods', () => {
  const r = confirmed();
  // Somebody other than the manager moves the warehouse order on. The client's order has to
  // follow, without that person's name in its history or comments.
  setMe(PEOPLE.find(({ name }) => name !== CL.mgr)!);
  xUpdate('order', r.wo, { st: 'pick' });
  const told = B2B.flatMap(({ id }) => [...xMeta('b2b', id).h, ...xMeta('b2b', id).c].map(({ who }) => who));
  expect(r.st).toBe('pick');
  // The whole set is compared, so one more name among any of the orders fails.
  expect(new Set(told)).toEqual(new Set([CL.mgr, CL.contact, 'Mirel']));
});

test('an order is repeated without what may not be sold any more', () => {
  act('b2b', xGet('b2b', 'B2B-2039')!, 'Повторить заказ');
  // The repeated order opens as a form with the lines that may still be sold, and is sent as it
  // stands.
  answer();
  expect(B2B[0].lines.map(({ n }) => n)).toEqual(['Набор посуды, 12 предметов']);
});

test('an order is repeated for the same place, at the prices of today', () => {
  // The new catalogue price of 10,000 becomes 9300 in the order, that is, less 7%. An order
  // repeated at its old prices wouldn't show this.
  xUpdate('sku', 'EL-1420', { price: 10_000 });
  act('b2b', xGet('b2b', 'B2B-2036')!, 'Повторить заказ');
  answer();
  const [{ addr, date, pay, lines }] = B2B;
  // The address comes from the old order, but the date doesn't: delivery is set for two days from
  // now.
  expect([addr, date, pay, lines.map(({ p }) => p)]).toEqual([CL.addrs[3], dateStr(2), DEFERRED, [9300, 9290]]);
  expect(html`${ENT.b2b!.overview!(B2B[0] as unknown as Row)}`.text).toContain('Отправлен');
  expect($('.modal')).toBeNull();
});
