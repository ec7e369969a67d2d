/*
 * Follows deliveries from waiting to hand-over, together with the order, the courier's count and
 * cash, and the cash desk. A delivery's status is tied to its courier, and cash on delivery
 * becomes a debt of the courier until a cash order takes it in. The tests make a change, undo,
 * correct, delete or restart, and check that each amount stands in one place: with the courier or
 * in the desk. Once the money is in the desk, the delivery's side is locked until the cash order
 * is void. Most amounts are compared with a balance read beforehand, so they don't depend on the
 * sample data.
 */
import { expect, test, vi } from 'vitest';
import { CASHOPS, COURIERS, cashBal, DELIVS, type Delivery, JOURNAL, ORDERS } from '#data';
import { $, dateStr, inFull, topModal } from '#kit';
import '#record-types/accounting/cash-order.ts';
import '#record-types/accounting/journal-entry.ts';
import { nearestFree } from '#record-types/delivery/assignment.ts';
import '#record-types/delivery/courier.ts';
import '#record-types/delivery/delivery.ts';
import { deliveryHint } from '#record-types/delivery/delivery-overview.ts';
import '#record-types/supply/order.ts';
import { ENT, type Row, undo, undoByKey, xAskDelete, xCheckOne, xCreate, xDelete, xDup, xGet, xSetStatus, xUpdate } from '#records';
import '../records/anew.ts';
import { restart } from '../records/restart.ts';
import { act, answer, said } from './by-hand.ts';

/**
 * Looks the courier up at each call, so a check after a restart doesn't read an object from before
 * it.
 */
const courier = (id: string) => xGet('courier', id)!;
const inState = (st: Delivery['st']) => DELIVS.find((r) => r.st === st)!;

/** A delivery on its way to the door, with an order that isn't finished. */
function onTheWay(cod = 5000): Delivery {
  // A shipped order is chosen because the hand-over is expected to finish it.
  const ord = ORDERS.find(({ st }) => st === 'ship')!.id;
  const r = xCreate('delivery', { ord, cust: 'Анна', zone: 'Z2', slot: '16:00–18:00', cour: 'K-18', cod });
  // Creation sets the status by the courier, so being on the way needs a second step.
  xUpdate('delivery', r.id, { st: 'route' });
  return r;
}

test('whether a delivery waits depends on its courier alone', () => {
  // The given status is ignored: without a courier the new delivery waits, and with one it is
  // assigned.
  const waiting = xCreate('delivery', { cust: 'Анна', zone: 'Z5', st: 'done' });
  expect(waiting).toMatchObject({ id: 'ДС-7727', st: 'new' });
  expect([waiting.x > 0.14 && waiting.x < 0.42, waiting.y > 0.06 && waiting.y < 0.4]).toEqual([true, true]);
  expect(xCreate('delivery', { cust: 'Анна', cour: 'K-07' }).st).toBe('assigned');

  xUpdate('delivery', waiting.id, { cour: 'K-11' });
  expect(waiting.st).toBe('assigned');
  // Waiting and having a courier exclude each other, so this step also takes the courier away, and
  // undo brings both back.
  xSetStatus('delivery', waiting.id, 'new');
  expect(waiting).toMatchObject({ st: 'new', cour: '' });
  undo();
  expect(waiting).toMatchObject({ st: 'assigned', cour: 'K-11' });

  const late = inState('route');
  // Another courier on the way doesn't throw the delivery back to an earlier status.
  xUpdate('delivery', late.id, { cour: 'K-18' });
  expect(late.st).toBe('route');
});

test('taking back who was chosen for a delivery lets it wait again, without a courier', () => {
  const r = inState('new');
  xSetStatus('delivery', r.id, 'assigned');
  // Confirming without a choice is refused, and the form stays open for the next answer.
  answer();
  expect(r.st).toBe('new');
  answer({ cour: 'K-18' });
  expect(r).toMatchObject({ st: 'assigned', cour: 'K-18' });
  undo();
  expect(r).toMatchObject({ st: 'new', cour: '' });
});

test('the nearest free courier has done the least in the zone; the first of two equal ones', () => {
  // A copy is changed here, so the real delivery keeps its zone and slot.
  const r = { ...inState('new'), zone: 'Z3', slot: '18:00–20:00' };
  expect(nearestFree(r)?.id).toBe('K-11');
  courier('K-15').done = 7;
  expect(nearestFree(r)?.id).toBe('K-11');
  expect(deliveryHint(r)).toContain('в зоне «Тверской» — Егор Лапшенков (мото), успеет к 20:00.');
  // With the whole zone offline, the hint suggests another zone or another time instead of a name.
  for (const { id, zone } of COURIERS) if (zone === 'Z3') courier(id).st = 'offline';
  expect(deliveryHint(r)).toBe('в зоне нет свободных курьеров, предложите соседнюю зону или перенос.');

  const waiting = inState('new');
  // Who has a break gets nothing, either.
  for (const one of COURIERS) one.st = one.id === 'K-12' ? 'break' : 'offline';
  act('delivery', waiting, 'Mirel: назначить ближайшего');
  expect(waiting.st).toBe('new');
  // Once somebody is online, the same action that did nothing before assigns the delivery.
  courier('K-23').st = 'online';
  act('delivery', waiting, 'Mirel: назначить ближайшего');
  expect(waiting).toMatchObject({ st: 'assigned', cour: 'K-23' });
});

test('a hand-over counts once, however often it is taken back and done again', async () => {
  const r = onTheWay();
  // The courier's numbers are copied before the hand-over, because the record itself changes.
  const [{ done, cash }, order] = [{ ...courier('K-18') }, xGet('order', r.ord)!];
  // The first round is taken back and the second one stays, so the total is one more delivery and
  // 5000 more cash, not two and 10,000.
  for (let i = 0; i < 2; i++) {
    xSetStatus('delivery', r.id, 'done');
    expect([r.pod, order.st]).toEqual(['Код из SMS', 'done']);
    expect(courier('K-18')).toMatchObject({ done: done + 1, cash: cash + 5000 });
    if (i) break;
    undo();
    expect([r.st, r.pod, order.st]).toEqual(['route', undefined, 'ship']);
    expect(courier('K-18')).toMatchObject({ done, cash });
  }
  // Loading the saved records must not count the hand-over again.
  await restart();
  expect(courier('K-18')).toMatchObject({ done: done + 1, cash: cash + 5000 });
  expect(xGet('delivery', r.id)!.st).toBe('done');
});

test('a delivery that is corrected, deleted or restored corrects what its courier owes', async () => {
  const r = onTheWay();
  const before = ['K-18', 'K-12'].map((id) => courier(id).cash);
  // Gives each courier's change since the start, so debts from other deliveries cancel out.
  const owe = () => ['K-18', 'K-12'].map((id, i) => courier(id).cash - before[i]);
  xSetStatus('delivery', r.id, 'done');
  // The correction replaces the first 5000: the courier owes 4000.5, not the sum of both.
  xUpdate('delivery', r.id, { cod: 4000.5 });
  expect(owe()).toEqual([4000.5, 0]);
  // The whole debt moves to the new courier, and the former one is back at the start.
  xUpdate('delivery', r.id, { cour: 'K-12' });
  expect(owe()).toEqual([0, 4000.5]);
  await restart();
  expect(owe()).toEqual([0, 4000.5]);
  // Deleting takes the debt away, and restoring the delivery brings it back with it.
  xDelete('delivery', r.id);
  expect(owe()).toEqual([0, 0]);
  undo();
  expect(owe()).toEqual([0, 4000.5]);
});

test('a delivery whose money lies in the cash desk stays until its cash order is void', () => {
  const r = onTheWay();
  const { cash } = courier('K-18');
  xSetStatus('delivery', r.id, 'done');
  // The undo button of the hand-over is kept, to be pressed after the money has gone to the desk.
  const button = $('.toast button')!;
  act('courier', courier('K-18'), 'Принять наличные');
  expect(CASHOPS[0]).toMatchObject({ kind: 'in', cp: 'Курьер Нурлан Абишев', sum: cash + 5000, date: dateStr(0) });
  expect(courier('K-18').cash).toBe(0);
  const [{ id }] = CASHOPS;
  // Undoing now would cancel a debt that has already been paid, so it is refused and the message
  // names the order to void first.
  button.click();
  expect([r.st, courier('K-18').cash, said().at(-1)]).toEqual(['done', 0, `Наличные уже в кассе: сначала аннулируйте ордер ${id}`]);
  // The amount and the courier decide who owes what, so both fields are locked.
  for (const key of ['cod', 'cour'])
    expect(xCheckOne('delivery', r as unknown as Row, ENT.delivery!.F[key]!, '')).toContain(`аннулируйте ордер ${id}`);
  xAskDelete('delivery', r.id);
  expect([topModal(), said().at(-1)]).toEqual([undefined, 'Наличные за доставку уже в кассе: сначала аннулируйте кассовый ордер']);

  // Voiding gives the 5000 back to the courier, and the correction to 3000 then leaves the earlier
  // debt plus 3000. The order can't be made valid again after that, since its sum is higher than
  // what the courier holds.
  xUpdate('cashop', id, { st: 'void' });
  xUpdate('delivery', r.id, { cod: 3000 });
  expect(courier('K-18').cash).toBe(cash + 3000);
  // The courier hasn't got as much as that order says any more.
  xUpdate('cashop', id, { st: 'done' });
  expect([xGet('cashop', id)!.st, said().at(-1)]).toEqual(['void', expect.stringMatching(/^Нурлан Абишев: на руках только/)]);
});

test('cash that the cash desk has paid out by then is not given back to the courier', () => {
  const balance = cashBal();
  act('courier', courier('K-18'), 'Принять наличные');
  const [{ id }] = CASHOPS;
  // After this expense the desk holds one rouble less than the courier brought, so the acceptance
  // can't be undone. It is made silently, so that undo still reaches the acceptance.
  const expense = xCreate('cashop', { kind: 'out', cp: 'Склад', basis: 'Закупка', sum: balance + 1 }, { silent: true });
  undo();
  expect([xGet('cashop', id)?.st, courier('K-18').cash]).toEqual(['done', 0]);
  // Spaces of other kinds in the formatted amount are turned into plain ones before comparing.
  expect(said().at(-1)).toBe(`В кассе только ${inFull(cashBal()).replace(/\s/g, ' ')}`);
  xDelete('cashop', expense.id);
  expect(cashBal()).toBeGreaterThan(balance);
});

test('what the cash desk has not got after all, the courier still owes', () => {
  const { cash } = courier('K-18');
  const balance = cashBal();
  // What leaves one side must appear on the other: the two numbers add up to the courier's former
  // cash at each step.
  const owes = () => [courier('K-18').cash, cashBal() - balance];
  act('courier', courier('K-18'), 'Принять наличные');
  expect(owes()).toEqual([0, cash]);
  undoByKey();
  expect(owes()).toEqual([cash, 0]);
  // The undo has to remove the journal entry along with the cash order.
  expect(JOURNAL.some(({ desc }) => desc.includes('Наложенный платёж'))).toBe(false);

  act('courier', courier('K-18'), 'Принять наличные');
  const [{ id }] = CASHOPS;
  // Lowering the order by 500.5 puts just that part back on the courier.
  xUpdate('cashop', id, { sum: cash - 500.5 });
  expect(owes()).toEqual([500.5, cash - 500.5]);
  xUpdate('cashop', id, { st: 'void' });
  expect(owes()).toEqual([cash, 0]);
  // The void order has already returned its money, so deleting it moves nothing.
  xDelete('cashop', id);
  expect(owes()).toEqual([cash, 0]);
});

test('a hand-over without a courier, or of a returned order, changes nothing beside it', () => {
  const r = onTheWay(0);
  xUpdate('order', r.ord, { st: 'ret' });
  // No courier has this number, so there is nobody to credit, and the hand-over must still
  // succeed.
  xUpdate('delivery', r.id, { cour: 'K-99' });
  xSetStatus('delivery', r.id, 'done');
  expect([r.st, xGet('order', r.ord)!.st]).toEqual(['done', 'ret']);
  xUpdate('delivery', r.id, { st: 'return' });
  // The delivery has moved on to being returned, so the earlier hand-over can't be undone any
  // more.
  undo();
  expect([r.st, said().at(-1)]).toEqual(['return', 'Уже не вернуть: Возврат на склад']);
});

test('a courier who sets out says when to expect him; another attempt forgets that and the failure', () => {
  // The late hour makes the expected time pass midnight: 23:40 and 35 minutes give 00:15.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-06-10T23:40') });
  const r = onTheWay();
  // The delivery is already on its way, so it goes back one step to set out anew.
  xUpdate('delivery', r.id, { st: 'picked' });
  xSetStatus('delivery', r.id, 'route');
  expect(r.eta).toBe('00:15');
  vi.useRealTimers();

  xSetStatus('delivery', r.id, 'fail');
  answer();
  expect(r).toMatchObject({ st: 'fail', fail: 'Клиент не открыл дверь, телефон недоступен' });
  act('delivery', r, 'Повторная доставка');
  // The form is confirmed as it stands, so the new slot is the one it suggests.
  answer();
  expect(r).toMatchObject({ st: 'assigned', slot: '18:00–20:00', fail: '', eta: '' });
});

test('a copy is a new delivery, of no order and no courier; a new courier begins with nothing', () => {
  const copy = xDup('delivery', inState('done').id) as unknown as Delivery;
  expect(copy).toMatchObject({ st: 'new', cust: inState('done').cust });
  // The proof of hand-over stays with the original as well, since the copy hasn't been delivered.
  expect([copy.ord || '', copy.cour, copy.pod]).toEqual(['', '', undefined]);
  expect(xDup('courier', 'K-07')).toMatchObject({ id: 'K-24', rating: 5, done: 0, cash: 0 });
});
