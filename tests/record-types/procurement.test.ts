/*
 * Takes purchase requests through approval, tender, choice of a winner and purchase order, and
 * checks that the linked records keep in step. The status of a request follows its tenders and its
 * order, so the tests create, cancel, delete and restore those and then read the request. Requests
 * beyond the budget also put a question into APPROVALS, which follows the request until it is
 * decided. New records go to the front of their lists, which is why index 0 is read right after an
 * action.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { APPROVALS, type Bid, ME, PO, type PurchaseRequest, RFQS, SUPPLIERS, type Tender } from '#data';
import { $$, closeModal, dateStr, MODALS } from '#kit';
import '#record-types/approvals/approval.ts';
import { apprDone } from '#record-types/approvals/decide.ts';
import { rfqScore } from '#record-types/procurement/bids.ts';
import '#record-types/procurement/purchase-request.ts';
import '#record-types/procurement/tender.ts';
import { tenderAdvice } from '#record-types/procurement/tender-overview.ts';
import { rfqWin } from '#record-types/procurement/winner.ts';
import '#record-types/supply/purchase-order.ts';
import '#record-types/supply/supplier.ts';
import { DB, TRASH, undo, xCreate, xDelete, xDup, xEnter, xGet, xRestore, xSetStatus, xUpdate } from '#records';
import { restart } from '../records/restart.ts';
import { act, answer, offered } from './by-hand.ts';

const request = (values: Partial<PurchaseRequest> = {}): PurchaseRequest =>
  xCreate('prq', {
    t: 'Стеллажи',
    items: 'Стеллаж — 12 шт.',
    sum: 900_000,
    need: dateStr(14),
    dept: 'Склад',
    who: ME.name,
    budget: 'В бюджете',
    biz: 'all',
    ...values,
  });

/**
 * Rating 4 is the default where a test doesn't depend on it.
 */
const bid = (sup: string, price: number, days: number, r = 4): Bid => ({ sup, price, days, r, terms: '' });

/** Presses the button of the latest message. */
const goOn = (): void => $$('.toast button').at(-1)!.click();

beforeAll(() => DB.init());
beforeEach(async () => {
  while (MODALS.length) closeModal(true);
  // goOn presses the last message's button, so messages of an earlier test must be gone.
  for (const el of $$('.toast')) el.remove();
  DB.reset();
  await DB.flush();
});

test('a request is approved, put out to tender and ordered from the winner', async () => {
  // The status given here has no effect: the request still offers to be approved or declined, as a
  // new one does.
  const { id } = request({ st: 'done' });
  expect(offered('prq', xGet('prq', id)!)).toEqual(['Согласовать', 'Отклонить']);
  xSetStatus('prq', id, 'appr');
  act('prq', xGet('prq', id)!, 'Запросить цены');
  // The tender invites the three suppliers with the highest ratings, sorted here in a copy so that
  // the list itself keeps its order.
  const best = SUPPLIERS.toSorted((a, b) => b.r! - a.r!).slice(0, 3);
  const { id: tender } = RFQS[0];
  expect(RFQS[0]).toMatchObject({ prq: id, st: 'open', bids: [], inv: best.map(({ n }) => n) });
  expect(xGet('prq', id)!.st).toBe('rfq');

  for (const [sup, price, days] of [
    ['PackPro', 1_220_000, 7],
    ['BeautyLab', 2_000_000, 7],
    // A supplier who thinks better of it has one offer all the same.
    ['BeautyLab', 1_500_000, 7],
  ]) {
    act('rfq', xGet('rfq', tender)!, 'Добавить предложение');
    answer({ sup, price, days });
  }
  await restart();
  const r = xGet('rfq', tender)!;
  // The later offer of BeautyLab has replaced its first one. The ratings weren't entered but come
  // from the suppliers.
  expect(r.bids.map(({ sup, price, r }) => [sup, price, r])).toEqual([
    ['PackPro', 1_220_000, 4.5],
    ['BeautyLab', 1_500_000, 4.7],
  ]);
  expect(r.st).toBe('eval');

  act('rfq', r, 'Выбрать лучшее');
  expect(r).toMatchObject({ st: 'done', bids: [{ win: true }, { win: false }] });
  // Choosing the winner doesn't order anything yet. The button of the message leads to the order
  // form, and answer() sends it.
  goOn();
  answer();
  // The offer includes VAT while the lines of an order don't: 1 220 000 / 1.22 = 1 000 000.
  expect(PO[0]).toMatchObject({
    sup: 'PackPro',
    lines: [{ n: 'Стеллажи', q: 1, p: 1_000_000 }],
    total: 1_220_000,
    note: `По тендеру ${tender}`,
  });
  expect(xGet('prq', id)).toMatchObject({ st: 'po', po: PO[0].id });
});

test('who sells from abroad is ordered from at the price of the offer', () => {
  const { id } = xCreate('rfq', { t: 'Форма', prq: '', bids: [bid('BeautyLab', 1_220_000, 5)] });
  rfqWin(id, 'BeautyLab');
  goOn();
  answer();
  // The same price from a foreign supplier is taken as it is, with no tax to split off, so sum and
  // total are equal.
  expect(PO[0]).toMatchObject({ sup: 'BeautyLab', sum: 1_220_000, total: 1_220_000 });
});

test('a request loses its order with that, gets it back, and keeps the first one', () => {
  const { id } = request();
  const st = () => xGet('prq', id)!.st;
  xSetStatus('prq', id, 'appr');
  act('prq', xGet('prq', id)!, 'Разместить заказ');
  answer({ sup: 'PackPro', lines: [{ n: 'Стеллаж', q: 12, p: 70_000 }] });
  const [order] = PO;
  expect(order.note).toBe(`По заявке ${id}: Стеллаж — 12 шт.`);
  expect(st()).toBe('po');
  const [tid] = xDelete('po', order.id);
  expect(st()).toBe('appr');
  xRestore(tid);
  expect(st()).toBe('po');

  // The copied id is dropped so that this is a second order for the same request. It must not push
  // the first one out of the link.
  xCreate('po', { ...order, id: undefined, prq: id });
  expect(xGet('prq', id)!.po).toBe(order.id);
  const copy = xDup('prq', id)!;
  expect(copy.st).toBe('new');
  expect(copy.po).toBeUndefined();
});

test('an approved request stands at its tenders as long as one of them runs', () => {
  const { id } = request();
  const st = () => xGet('prq', id)!.st;
  const tender = () => xCreate('rfq', { t: 'Стеллажи', prq: id });
  // A tender alone doesn't move a request that hasn't been approved yet.
  const early = tender();
  expect(st()).toBe('new');
  xSetStatus('prq', id, 'appr');
  const late = tender();
  expect(st()).toBe('rfq');
  // The early tender still runs and holds the request at 'rfq'. Once that is deleted too, the
  // request falls back to 'appr'.
  xSetStatus('rfq', late.id, 'cancel');
  expect(st()).toBe('rfq');
  const [tid] = xDelete('rfq', early.id);
  expect(st()).toBe('appr');
  xSetStatus('rfq', late.id, 'open');
  expect(st()).toBe('rfq');
  undo();
  expect(st()).toBe('appr');
  // The late tender is cancelled again by now, so it is the restored one that brings the request
  // back to 'rfq'.
  xRestore(tid);
  expect(st()).toBe('rfq');
});

test('a tender takes offers until its last day, and again when that is put off', () => {
  vi.useFakeTimers({ now: new Date('2027-03-01T12:00'), toFake: ['Date'] });
  // The clock was moved by hand, so the store has to be told of the new day before dates are
  // worked out.
  DB.newDay();
  const { id } = xCreate('rfq', { t: 'Форма', prq: '', dl: dateStr(1) });
  const now = () => [xGet('rfq', id)!.st, offered('rfq', xGet('rfq', id)!)];
  const goTo = (day: string) => {
    vi.setSystemTime(new Date(`${day}T12:00`));
    DB.newDay();
    return now();
  };
  expect(goTo('2027-03-02')).toEqual(['open', ['Добавить предложение', 'Отменить тендер']]);
  // The deadline was 2 March, and that whole day still counted. On the 3rd no offer can be added.
  expect(goTo('2027-03-03')).toEqual(['eval', ['Отменить тендер']]);
  // Reopening by hand doesn't help while the deadline is past; a later date does, without touching
  // the status.
  xSetStatus('rfq', id, 'open', { byHand: true });
  expect(now()[0]).toBe('eval');
  xEnter('rfq', id, { dl: dateStr(2) }, () => 'Сохранено');
  expect(now()).toEqual(['open', ['Добавить предложение', 'Отменить тендер']]);
  undo();
  expect(now()[0]).toBe('eval');
  // The real date has to be back in the store as well, or later tests would work with March 2027.
  vi.useRealTimers();
  DB.newDay();
});

test('who reopens a tender chooses its winner anew', () => {
  const { id } = xCreate('rfq', { t: 'Форма', prq: '', bids: [bid('PackPro', 100, 5), bid('FitGear', 90, 5)] });
  rfqWin(id, 'PackPro');
  undo();
  expect(xGet('rfq', id)).toMatchObject({ st: 'open', bids: [bid('PackPro', 100, 5), bid('FitGear', 90, 5)] });
  rfqWin(id, 'FitGear');
  // Going back to the evaluation clears the winner's mark, and undo sets it again together with
  // the status.
  xSetStatus('rfq', id, 'eval');
  expect(xGet('rfq', id)!.bids.some(({ win }) => win)).toBe(false);
  undo();
  expect(xGet('rfq', id)!.bids.find(({ win }) => win)?.sup).toBe('FitGear');
});

test('what goes beyond the budget is also asked of the finance director, whose no ends it', () => {
  const before = APPROVALS.length;
  const { id } = request({ budget: 'Сверх бюджета' });
  xSetStatus('prq', id, 'appr');
  // A request for all businesses is put to the director under 'retail', with its items as the
  // reason.
  expect(APPROVALS[0]).toMatchObject({ t: 'Сверх бюджета: Стеллажи', sum: 900_000, biz: 'retail', why: 'Стеллаж — 12 шт.', due: 'завтра' });
  undo();
  expect(APPROVALS.length).toBe(before);

  xSetStatus('prq', id, 'appr');
  const tender = xCreate('rfq', { t: 'Стеллажи', prq: id });
  // The tender has moved the request on, so this is a second approval of the same request. It must
  // not ask the director twice.
  xSetStatus('prq', id, 'appr');
  expect(APPROVALS.length, 'asked once').toBe(before + 1);
  apprDone(APPROVALS[0].id, false, 'Нет бюджета');
  expect(xGet('prq', id)).toMatchObject({ st: 'rej', why: 'Нет бюджета' });
  // The refusal reaches beyond the request and also cancels the tender that ran for it.
  expect(tender.st).toBe('cancel');

  xSetStatus('prq', request().id, 'appr');
  // The refused question has left the list, and a request within the budget adds none, so the
  // count is that of the beginning.
  expect(APPROVALS.length).toBe(before);
});

test('a decision about money holds for the sum that was asked for: the question follows the request, and more is asked anew', () => {
  const { id } = request({ budget: 'Сверх бюджета' });
  // Lists the open questions of this request alone, by sum and reason, as other requests may have
  // theirs.
  const asked = () => APPROVALS.filter(({ about }) => about === id).map(({ sum, why }) => [sum, why]);
  const enter = (values: Partial<PurchaseRequest>) => xEnter('prq', id, values, () => '');
  enter({ sum: 950_000 });
  expect(asked(), 'not yet').toEqual([]);
  xSetStatus('prq', id, 'appr');
  // The question is still undecided, so it takes over the new sum and items instead of a second
  // one being added.
  enter({ sum: 9_000_000, items: 'Стеллаж — 120 шт.' });
  expect(asked()).toEqual([[9_000_000, 'Стеллаж — 120 шт.']]);
  // Within the budget there is nothing to decide, so the question is withdrawn, and undo puts it
  // back.
  enter({ budget: 'В бюджете' });
  expect(asked()).toEqual([]);
  undo();
  expect(asked()).toHaveLength(1);
  apprDone(APPROVALS[0].id, true);
  enter({ sum: 8_000_000 });
  expect(asked(), 'less is approved as well').toEqual([]);
  // 9 000 000 was approved, and this is one rouble more, so the old decision no longer covers it.
  enter({ sum: 9_000_001 });
  expect(asked()).toEqual([[9_000_001, 'Стеллаж — 120 шт.']]);
});

test('an undecided request is asked for again when it comes back from the trash, however full that is', async () => {
  const { id } = request({ budget: 'Сверх бюджета' });
  const isAsked = () => APPROVALS.some(({ about }) => about === id);
  xSetStatus('prq', id, 'appr');
  xDelete('prq', id);
  await restart();
  expect(isAsked()).toBe(false);
  xRestore(TRASH.find(({ r }) => r.id === id)!.tid);
  expect(isAsked()).toBe(true);

  // These fill the trash after the request was restored. Undo must still bring its question back,
  // with two hundred newer entries in there.
  const others = Array.from({ length: 200 }, () => request().id);
  xDelete('prq', others);
  xSetStatus('prq', id, 'new');
  expect(isAsked()).toBe(false);
  undo();
  expect(isAsked()).toBe(true);
});

const OFFERS = [bid('Быстрый', 820_000, 3, 4.9), bid('Дешёвый', 765_000, 10, 4.2), bid('Средний', 799_000, 5, 4.5)];

// Price and days score by their ratio to the best offer, the rating by its part of five. With
// weights 20, 60 and 20 the cheapest gets 20 + 60 × 3/10 + 20 × 4.2/5 = 54.8, rounded to 55.
test.each<[string, Partial<Tender>, number[]]>([
  ['price first', {}, [96, 80, 86]],
  ['time first', { w: { price: 20, days: 60, rating: 20 } }, [98, 55, 73]],
])('offers get points by the weights of their tender: %s', (_, values, points) => {
  expect(OFFERS.map((offer) => rfqScore({ bids: OFFERS, ...values }, offer))).toEqual(points);
});

test('of equal offers the first one leads', () => {
  const r = xCreate('rfq', { t: 'Форма', prq: '', bids: [bid('PackPro', 100, 5), bid('FitGear', 100, 5)] });
  // The advice and the choice must agree on a tie, so both are checked to name the earlier offer.
  expect(tenderAdvice(r)).toMatch(/^по сумме баллов лидирует PackPro/);
  act('rfq', r, 'Выбрать лучшее');
  expect(xGet('rfq', r.id)!.bids.map(({ win }) => win)).toEqual([true, false]);
  xUpdate('rfq', r.id, { bids: r.bids.slice(1) });
  expect(tenderAdvice(r)).toMatch(/минимум 3 предложения/);
});
