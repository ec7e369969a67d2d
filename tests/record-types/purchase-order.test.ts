/*
 * Takes purchase orders through draft, approval, sending, transit and receipt, and checks what
 * each step does elsewhere: requests to the finance department in APPROVALS, quantities in SKUS, a
 * warehouse task, and the names copied from a supplier. Orders are changed in three ways, by
 * direct status calls, through their form and through an imported table, and the same rules are
 * expected of them. The newest approval request is read at APPROVALS[0], so it must be looked at
 * before another one is made. Stored data is reset before each test, since the tests change shared
 * lists.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { APPROVALS, PO, type PurchaseOrder, poVat, SKUS, SUPPLIERS, supCountry, TAX, WTASKS } from '#data';
import { $, closeModal, dateStr, MODALS, sum } from '#kit';
import '#record-types/approvals/approval.ts';
import { apprDone } from '#record-types/approvals/decide.ts';
import '#record-types/stock/stock-item.ts';
import '#record-types/supply/purchase-order.ts';
import '#record-types/supply/supplier.ts';
import { DB, ENT, undo, xCreate, xDelete, xDup, xEnter, xForm, xGet, xMeta, xNew, xSet, xSetStatus, xUpdate } from '#records';
import { readRows } from '#records/exchange/import/read-rows.ts';
import { importRows } from '#records/exchange/import/run.ts';
import { restart } from '../records/restart.ts';
import { act, offered } from './by-hand.ts';

const CABLE = 'Кабель USB-C 2 м, оплётка';
const MUG = 'Стакан 350 мл, крафт (уп. 1000)';

const order = (values: Partial<PurchaseOrder> = {}): PurchaseOrder =>
  xCreate('po', { sup: 'PackPro', wh: 'Москва', st: 'draft', lines: [{ n: CABLE, q: 10, p: 100 }], ...values });
/**
 * Adds up the rows of that name whatever their warehouse, so a test needn't know which of them
 * receives the goods.
 */
const stockOf = (name: string) => sum(SKUS.filter(({ n }) => n === name).map(({ qty }) => qty));
/**
 * Sets one status after another without byHand, so the checks made for a person's own choice are
 * not what is tested here.
 */
const go = (r: { id: string }, ...way: string[]) => {
  for (const to of way) xSetStatus('po', r.id, to);
};

beforeAll(() => DB.init());
beforeEach(async () => {
  DB.reset();
  // The reset has to be written out before the test starts, or a later restart could meet data
  // from the test before.
  await DB.flush();
});

test('a large order is approved, sent and received; its goods arrive once, also after an undo and a restart', async () => {
  const [cables, mugs] = [stockOf(CABLE), stockOf(MUG)];
  const lines = [
    { n: CABLE, q: 50_000, p: 100 },
    // The warehouse in Saint Petersburg is the only one that keeps these.
    { n: MUG, q: 5, p: 1000 },
    { n: 'Вывеска', q: 1, p: 900 },
  ];
  const { id } = order({ lines, eta: dateStr(-3) });
  go({ id }, 'appr');
  // The lines come to 5,000,000 + 5,000 + 900 = 5,005,900, and with 22% VAT to 6,107,198. The
  // request carries the sum with VAT.
  expect(APPROVALS[0]).toMatchObject({ t: `Заказ поставщику ${id}: PackPro`, sum: 6_107_198, biz: 'retail' });
  apprDone(APPROVALS[0].id, true);
  go({ id }, 'sent', 'transit');
  // Sending and transit leave the stock alone; only the receipt below changes it.
  expect([stockOf(CABLE), stockOf(MUG)]).toEqual([cables, mugs]);

  const arrived = [cables + 50_000, mugs + 5];
  go({ id }, 'recv');
  expect([stockOf(CABLE), stockOf(MUG)]).toEqual(arrived);
  const sku = SKUS.find(({ n }) => n === CABLE)!.sku;
  // Number formatting may separate thousands with a non-breaking space, so any white space is made
  // a plain one before comparing.
  expect(xMeta('sku', sku).h[0].text?.replace(/\s/g, ' ')).toBe(`Поступление по ${id}: +50 000 шт.`);

  // Undo takes the goods out again together with the status. The receipt after the restart must
  // then add them once more, and not be skipped as already done or counted twice.
  undo();
  expect(xGet('po', id)?.st).toBe('transit');
  expect([stockOf(CABLE), stockOf(MUG)]).toEqual([cables, mugs]);
  await restart();
  go({ id }, 'recv');
  expect([stockOf(CABLE), stockOf(MUG)]).toEqual(arrived);

  const copy = xDup('po', id)!;
  // The original was due three days ago; its copy gets a date three weeks from today instead of
  // the old one.
  expect(copy.eta).toBe(dateStr(21));
  // No decision is given for the copy, yet it gets through, because go doesn't set byHand. The
  // next test shows the same step held back when a person takes it.
  go(copy as unknown as PurchaseOrder, 'appr', 'sent', 'transit', 'recv');
  expect(stockOf(CABLE)).toBe(cables + 100_000);
});

test('an order that needs the finance department is sent only after it has agreed', () => {
  const { id } = order({ lines: [{ n: CABLE, q: 50_000, p: 100 }] });
  const acts = () => offered('po', xGet('po', id)!).filter((label) => /отправить|решение/.test(label));
  go({ id }, 'appr');
  xSetStatus('po', id, 'sent', { byHand: true });
  expect([xGet('po', id)?.st, acts()]).toEqual(['appr', []]);
  // A refusal leaves the order in appr but offers to ask again. While a request is open, neither
  // asking nor sending is offered.
  apprDone(APPROVALS[0].id, false, 'Нет бюджета');
  expect(acts()).toEqual(['Запросить решение финансов']);
  act('po', xGet('po', id)!, 'Запросить решение финансов');
  apprDone(APPROVALS[0].id, true);
  expect(acts()).toEqual(['Согласовать и отправить']);
  // As a draft, it may become another order.
  go({ id }, 'draft', 'appr');
  expect(acts()).toEqual([]);
});

test('a table leads an order no further than its form does', () => {
  // Reading and importing are generators that yield along the way. This runs one to its end, drops
  // what it yields and hands over its return value.
  const result = <T>(steps: Generator<unknown, T>): T => {
    let step = steps.next();
    while (!step.done) step = steps.next();
    return step.value;
  };
  const columns = ['id', 'sup', 'wh', 'st'];
  // Reads one row of cells, imports it, and returns what was found wrong with it, or an empty
  // string. An empty id stands for a new order.
  const bring = (...cells: string[]) => {
    const [row] = result(readRows(ENT.po!, columns, [{ at: 2, cells }], columns, 'update'));
    result(importRows('po', [row], 'update'));
    return row.wrong.join();
  };
  const [late, undecided, here] = ['ЗП-2209', 'ЗП-2203', 'ЗП-2204'].map((id) => xGet('po', id)!);
  expect(bring(undecided.id, undecided.sup, undecided.wh, 'Отправлен')).toContain('нельзя перейти');
  expect(bring(here.id, here.sup, 'Казань', 'Получен')).toContain('уже нельзя изменить');
  expect(bring('', 'PackPro', 'Москва', 'Получен')).toContain('новая запись так не начинается');
  expect(bring(late.id, late.sup, late.wh, 'В пути')).toBe('');
  // The refused rows have left their orders as they were. The accepted one is in transit and has
  // put a warehouse task that refers to it at the top.
  expect([undecided.st, here.wh, late.st, WTASKS[0].ref]).toEqual(['appr', 'Санкт-Петербург', 'transit', late.id]);
});

test('goods also arrive when the form of the order says so, or that of a new one', () => {
  const before = stockOf(CABLE);
  const { id } = order({ st: 'transit' });
  const form = xForm('po', id)!;
  xSet(form, 'st', 'recv');
  $('footer .pri', form.root)!.click();
  // Saving a received order again, here with just a note, must not bring its goods a second time:
  // the stock stays at +10. The new order below starts as received and adds its 5.
  xEnter('po', id, { note: 'Принято без расхождений' }, () => '');
  expect(stockOf(CABLE)).toBe(before + 10);

  const made = xNew('po', { sup: 'PackPro', st: 'recv', lines: [{ n: CABLE, q: 5, p: 100 }] })!;
  $('footer .pri', made.root)!.click();
  expect(stockOf(CABLE)).toBe(before + 15);
});

// The limit is 5,000,000 and is itself included. BeautyLab sells from abroad without VAT, so its
// price counts as it is; PackPro's 4,100,000 becomes 5,002,000 with 22% VAT.
test.each([
  ['BeautyLab', 5_000_000, 1],
  ['BeautyLab', 4_999_999.99, 0],
  // With VAT it comes to more.
  ['PackPro', 4_100_000, 1],
])('an order to %s for %d asks for %i approvals', (sup, p, requests) => {
  const before = APPROVALS.length;
  const r = order({ sup, lines: [{ n: CABLE, q: 1, p }] });
  go(r, 'appr');
  expect(APPROVALS.length - before).toBe(requests);
  go(r, 'draft');
  // Three times the price is over the limit in each row. The count must still be one, so an order
  // that has already asked doesn't leave a second request behind.
  xUpdate('po', r.id, { lines: [{ n: CABLE, q: 1, p: p * 3 }] });
  go(r, 'appr');
  expect(APPROVALS.length - before, 'the same request, with the present sum').toBe(1);
  expect(APPROVALS[0].sum).toBe(r.total);
});

test('nobody is asked for the money of an order that is a draft again or deleted, until that is taken back', () => {
  const { id } = order({ lines: [{ n: CABLE, q: 1, p: 9_000_000 }] });
  const isAsked = () => APPROVALS.some(({ about }) => about === id);
  go({ id }, 'appr');
  undo();
  expect(isAsked()).toBe(false);
  go({ id }, 'appr', 'draft');
  expect(isAsked()).toBe(false);
  undo();
  expect(isAsked()).toBe(true);
  xDelete('po', id);
  expect(isAsked()).toBe(false);
  undo();
  expect(isAsked()).toBe(true);
});

/** Enters another quantity in the form of an order. Returns what is wrong with it, if the form offers the lines at all. */
function reorder({ id, lines: [line] }: PurchaseOrder, q: number): string | undefined {
  const form = xForm('po', id)!;
  // A disabled fieldset means that the form shows the lines but doesn't let them be changed.
  const isFixed = $<HTMLFieldSetElement>('[data-fk=lines]', form.root)!.disabled;
  if (!isFixed) {
    xSet(form, 'lines', [{ ...line, q }]);
    $('footer .pri', form.root)!.click();
  }
  // Without an error under the lines this is undefined, which the test below takes as saved.
  const wrong = isFixed ? 'fixed' : $('[data-wrap=lines].err .fh', form.root)?.textContent?.replace(/\s/g, ' ');
  while (MODALS.length) closeModal(true);
  return wrong;
}

test('an order never comes to more than was agreed; what is missing on arrival is corrected before', () => {
  const r = order({ sup: 'BeautyLab', lines: [{ n: CABLE, q: 10, p: 400_000 }] });
  const before = APPROVALS.length;
  go(r, 'appr');
  expect(reorder(r, 20)).toBe('fixed');
  go(r, 'draft');
  expect(reorder(r, 20)).toBeUndefined();
  go(r, 'appr');
  // Ten pieces cost 4,000,000 and needed no approval; the 20 of the changed draft cost 8,000,000
  // and ask for one.
  expect(APPROVALS.length - before).toBe(1);

  go(r, 'sent');
  // 21 pieces would cost 8,400,000, more than the agreed 8,000,000.
  expect(reorder(r, 21)).toContain('Согласовано 8 000 000 ₽');
  go(r, 'transit');
  expect(reorder(r, 2)).toBeUndefined();
  // After a cut to 2 the order may go back up to 20: the limit is the agreed sum, not the last one
  // saved.
  expect(reorder(r, 20)).toBeUndefined();
  expect(reorder(r, 19)).toBeUndefined();
  go(r, 'recv');
  expect(reorder(r, 1)).toBe('fixed');
  expect(r).toMatchObject({ lines: [{ q: 19 }], sum: 7_600_000 });
});

// Quotes, spaces and the legal form around a known name don't matter. KZ counts as a word of its
// own, as in «Снаб KZ», but not as the beginning of «KZSnab».
test.each([
  ['PackPro', 'Россия'],
  [' ООО «PackPro» ', 'Россия'],
  ['BeautyLab', 'Корея'],
  ['ТОО «Алатау Снаб»', 'Казахстан'],
  ['Снаб KZ', 'Казахстан'],
  ['KZSnab', ''],
  ['Неизвестный', ''],
  ['', ''],
])('the supplier "%s" sells from "%s", and charges Russian VAT unless that is abroad', (sup, country) => {
  expect(supCountry(sup)).toBe(country);
  // An unknown country is charged VAT like Russia. Abroad gives undefined, which is not the same
  // as a rate of 0.
  expect(poVat({ sup })).toBe(['Россия', ''].includes(country) ? TAX.docVat() : undefined);
});

test('goods and orders follow the new name of their supplier', () => {
  const [{ id, n }] = SUPPLIERS;
  // The name is read anew at each call, so the second count looks for the new name and matches
  // only if the rows were renamed too.
  const count = () => [SKUS, PO].map((rows) => rows.filter(({ sup }) => sup === SUPPLIERS[0].n).length);
  const before = count();
  xUpdate('supplier', id, { n: `${n} Group` });
  expect(count()).toEqual(before);
});
