/*
 * Follows staff orders, workers and shifts through picking, check-in, closing, payout, billing and
 * deletion. The three kinds of record depend on each other: a shift takes up a place in its order,
 * makes its worker busy, and once done adds hours and pay to that worker. Most tests therefore
 * read a small tuple of fields from several records, change one record, and compare the tuple
 * again, often after undo() or a restart. The imports without names load the record types that the
 * tests create and act on.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { INVOICES, OS_SHIFTS, type StaffOrder, type StaffShift, type StaffWorker } from '#data';
import { $, $$, closeModal, dateStr, topModal } from '#kit';
import '#record-types/crm/company.ts';
import '#record-types/finance/invoice.ts';
import { shiftsOf, workedHours } from '#record-types/outstaffing/hours.ts';
import '#record-types/outstaffing/order.ts';
import { osPick } from '#record-types/outstaffing/pick.ts';
import { takeShifts } from '#record-types/outstaffing/planning.ts';
import '#record-types/outstaffing/shift.ts';
import '#record-types/outstaffing/worker.ts';
import { DB, TRASH, undo, xCreate, xDelete, xDup, xEnter, xGet, xRestore, xSetStatus, xUpdate } from '#records';
import { restart } from '../records/restart.ts';
import { act, answer, offered } from './by-hand.ts';

beforeAll(() => DB.init());
beforeEach(() => DB.reset());
// A failed test may leave a faked clock or several stacked dialogs, so both are cleared whatever
// the outcome.
afterEach(() => {
  vi.useRealTimers();
  while (topModal()) closeModal(true);
});

/**
 * The defaults describe two cooks for six days, today included, in shifts of twelve hours. The
 * client is billed 2600 an hour and the worker gets 1800, which is where the sums below come from.
 * Overrides are spread last and win.
 */
const order = (values: Partial<StaffOrder> = {}): StaffOrder =>
  xCreate('osorder', {
    cl: 'Кофейни «Зерно»',
    obj: 'Тверская, 5',
    pos: 'Повар',
    qty: 2,
    from: dateStr(0),
    to: dateStr(5),
    shift: '08:00–20:00',
    rate: 2600,
    pay: 1800,
    ...values,
  });
const worker = (n: string, values: Partial<StaffWorker> = {}): StaffWorker => xCreate('osworker', { n, pos: 'Повар', ...values });
/**
 * Shifts refer to their worker by name, so names must differ within a test. The first match is
 * returned, and undefined in spite of the type when there is none, which one test relies on.
 */
const shiftOf = ({ n }: StaffWorker): StaffShift => OS_SHIFTS.find(({ who }) => who === n)!;
const press = (selector: string) => $(selector, topModal()!)!.click();

/** Picks those who are proposed. */
function pick(r: StaffOrder): void {
  osPick(r);
  press('[data-a=osPickOk]');
}

/** An order whose only worker has done a shift of twelve hours. */
function worked() {
  // With qty 1 this worker fills the order. The shift is then closed from a check-in at 08:00,
  // which gives 12 hours and 12 × 1800 = 21 600 of pay.
  const [who, r] = [worker('Игнат Печкин'), order({ qty: 1 })];
  pick(r);
  const shift = shiftOf(who);
  xUpdate('osshift', shift.id, { st: 'checkin', chin: '08:00' });
  xSetStatus('osshift', shift.id, 'done');
  return { who, r, shift };
}

// Time is counted from the later of start and arrival, in half hours: from 08:37 to 20:00 is 11 h
// 23 min, which becomes 11.5. An end at or before the start lies on the next day, so 08:00 to
// 08:00 is 24 hours. At night 00:30 is a late arrival, but 12:00 an early one. A start that can't
// be read as a time gives 8.
test.each([
  ['22:00', '06:00', '22:00', 8],
  ['08:00', '20:00', '08:37', 11.5],
  ['08:00', '20:00', '', 12],
  // Who comes early is paid for the shift.
  ['08:00', '20:00', '06:30', 12],
  ['22:00', '06:00', '12:00', 8],
  // Too late, and after midnight.
  ['08:00', '20:00', '20:30', 0],
  ['22:00', '06:00', '00:30', 5.5],
  ['08:00', '08:00', '08:00', 24],
  ['утром', '20:00', '08:00', 8],
])('from %s to %s, there since %s: %d hours', (from, to, chin, hours) => {
  expect(workedHours({ from, to, chin } as StaffShift)).toBe(hours);
});

test('who suits an order best is proposed, gets a shift, and is no longer free', () => {
  const [r, good, better, other] = [
    order({ qty: 3, from: dateStr(-4) }),
    worker('Анна Первая', { r: 4 }),
    worker('Анна Вторая', { r: 4.5 }),
    worker('Анна Третья', { pos: 'Кассир' }),
  ];
  osPick(r);
  // The higher rating comes first, and the cashier is left out because the order wants a cook.
  expect($$<HTMLInputElement>(':checked', topModal()!).map(({ value }) => value)).toEqual([better.id, good.id]);
  // With every box unticked, confirming must leave the dialog open and the order empty.
  for (const box of $$(':checked', topModal()!)) box.click();
  press('[data-a=osPickOk]');
  expect([!!topModal(), r.filled]).toEqual([true, 0]);
  closeModal(true);

  // Two of three places are taken, so the order goes on searching until the fourth Anna fills the
  // last one.
  pick(r);
  expect([r.filled, r.st, good.st, good.cl, other.st]).toEqual([2, 'search', 'busy', r.cl, 'free']);
  // The order has begun some days ago, and nobody can come then.
  expect(shiftOf(good)).toMatchObject({ ord: r.id, cl: r.cl, obj: r.obj, date: dateStr(0), from: '08:00', to: '20:00' });
  worker('Анна Четвёртая');
  pick(r);
  expect([r.filled, r.st]).toEqual([3, 'filled']);
});

test('whom another window has sent elsewhere meanwhile is not sent twice', () => {
  const [r, who] = [order(), worker('Анна Первая')];
  osPick(r);
  // The dialog already lists her as free. Confirming has to look at the worker's present status,
  // not at the one from when the list was drawn.
  xUpdate('osworker', who.id, { st: 'busy' });
  press('[data-a=osPickOk]');
  expect([r.filled, r.st, shiftOf(who)]).toEqual([0, 'new', undefined]);
});

test('a picked worker who does not come is free again, and the order looks for another', () => {
  const [r, who] = [order({ qty: 1 }), worker('Анна Первая', { r: 1.2 })];
  pick(r);
  const shift = shiftOf(who);
  const state = () => [r.filled, r.st, who.st, who.cl, who.r];
  const before = state();
  // Expected when the worker doesn't come: the place is empty, the order searches, the worker is
  // free without a client, and the rating falls from 1.2 to 1. Deleting the shift gives the same
  // result but leaves the rating alone.
  const missed = [0, 'search', 'free', '', 1];
  xSetStatus('osshift', shift.id, 'noshow');
  expect(state()).toEqual(missed);
  undo();
  expect(state()).toEqual(before);

  xDelete('osshift', shift.id);
  expect(state()).toEqual([...missed.slice(0, 4), 1.2]);
  undo();
  expect(state()).toEqual(before);

  // With another shift there, the place is still taken.
  xCreate('osshift', { ord: r.id, who: who.n, date: dateStr(1) });
  // The rating still falls, but the worker keeps the place and stays busy on account of the second
  // shift.
  xSetStatus('osshift', shift.id, 'noshow');
  expect(state()).toEqual([1, 'filled', 'busy', r.cl, 1]);
  // Closing lets the worker go, while filled keeps telling how many places were taken.
  xSetStatus('osorder', r.id, 'closed');
  expect([who.st, r.filled]).toEqual(['free', 1]);
});

test('who takes shifts besides other work has one place in each order, and leaves them one by one', () => {
  const [first, second, who] = [order({ qty: 1 }), order({ qty: 1 }), worker('Анна Первая')];
  const state = () => [first.filled, second.filled, who.st, who.cl];
  // Shifts are deleted one at a time to pass through the states in between. The ids of their trash
  // entries are returned, for restoring them later.
  const giveUp = (r: StaffOrder) => shiftsOf(r).map(({ id }) => xDelete('osshift', id, { quiet: true })[0]);
  // Each order counts the worker once, however many dates are taken, and the client shown for the
  // worker stays that of the first order.
  takeShifts(first, who, [dateStr(1)]);
  takeShifts(second, who, [dateStr(2), dateStr(3)]);
  expect(state()).toEqual([1, 1, 'busy', first.cl]);
  const [, last] = giveUp(second);
  expect(state()).toEqual([1, 0, 'busy', first.cl]);

  // Somebody else has the place by now, and keeps it.
  takeShifts(second, worker('Анна Вторая'), [dateStr(2)]);
  // The restored shift comes back to an order whose single place is taken. Deleting it again must
  // not free the place, which now belongs to the other worker.
  const { id } = xRestore(last, true)!;
  xDelete('osshift', id);
  expect(state()).toEqual([1, 1, 'busy', first.cl]);
  giveUp(first);
  expect(state()).toEqual([0, 1, 'free', '']);

  // A shift created directly and one taken through takeShifts belong to the same worker, so they
  // make one place, not two.
  xCreate('osshift', { ord: first.id, who: who.n, date: dateStr(1) });
  takeShifts(first, who, [dateStr(2)]);
  expect(first.filled).toBe(1);
  giveUp(first);
  expect(state()).toEqual([0, 1, 'free', '']);
});

test('whoever is taken away from a client leaves the place to somebody else', () => {
  const [r, who] = [order({ qty: 1 }), worker('Анна Первая')];
  pick(r);
  const state = () => [r.filled, r.st, who.cl];
  const before = state();
  xEnter('osworker', who.id, { st: 'blocked' }, () => '');
  expect(state()).toEqual([0, 'search', '']);
  undo();
  expect(state()).toEqual(before);

  xDelete('osworker', who.id);
  expect(r.filled).toBe(0);
  worker('Анна Вторая');
  pick(r);
  // The worker comes back but the place doesn't: somebody else has filled it, so the order stays
  // at 1 instead of going to 2.
  undo();
  expect([r.filled, who.st]).toEqual([1, 'free']);
});

test('hours and pay reach the worker once, however often the shift is closed', () => {
  const { who, shift } = worked();
  const account = () => [shift.hrs, who.hrs, who.earn];
  const full = [12, 12, 21_600];
  expect(account()).toEqual(full);
  undo();
  expect(account()).toEqual([0, 0, 0]);
  // Closing, reopening and closing again must not add the hours twice. The account has to equal
  // that of a single closing.
  xSetStatus('osshift', shift.id, 'done');
  xSetStatus('osshift', shift.id, 'checkin');
  xSetStatus('osshift', shift.id, 'done');
  expect(account()).toEqual(full);
  xDelete('osshift', shift.id);
  expect([who.hrs, who.earn]).toEqual([0, 0]);
  undo();
  // Corrected hours replace the old ones in the worker's account: 10 × 1800 = 18 000, not 12 hours
  // plus 10.
  xUpdate('osshift', shift.id, { hrs: 10 });
  expect(account()).toEqual([10, 10, 18_000]);

  // The name is all that a shift knows of its worker.
  xUpdate('osworker', who.id, { n: 'Игнат Почтальонов' });
  // The rename must have reached the shift, or these two hours would find no worker to go to.
  xUpdate('osshift', shift.id, { hrs: 12 });
  expect([shift.who, ...account()]).toEqual(['Игнат Почтальонов', ...full]);
});

test('hours and pay go with the shift to another worker', () => {
  const { who, shift } = worked();
  const other = worker('Анна Первая');
  // What was credited to the first worker is taken away in full and credited to the second.
  xUpdate('osshift', shift.id, { who: other.n });
  expect([who.hrs, who.earn, other.hrs, other.earn]).toEqual([0, 0, 12, 21_600]);
  // The order pays more from now on, which changes nothing of what was earned.
  xUpdate('osorder', shift.ord, { pay: 2000 });
  // Saving a field that has nothing to do with hours must not price the shift anew. A change of
  // hours does, at the new rate: 10 × 2000 = 20 000.
  xUpdate('osshift', shift.id, { ok: true });
  expect(other.earn).toBe(21_600);
  xUpdate('osshift', shift.id, { hrs: 10 });
  expect([other.hrs, other.earn]).toEqual([10, 20_000]);
});

test('a shift, an order and what they bring come back from the trash after a restart, once', async () => {
  const { who, r, shift } = worked();
  act('osworker', who, 'Выплатить за месяц');
  answer({ sum: 20_000 });
  // The records are looked up by id each time, so that the state after a restart is read and not
  // that of objects held from before. The order may be in the trash, hence the optional access.
  const state = () => {
    const [worker, order] = [xGet('osworker', who.id)!, xGet('osorder', r.id)];
    return [worker.hrs, worker.earn, worker.st, worker.cl, order?.filled];
  };
  // 21 600 earned less 20 000 paid out leaves 1600; a payout doesn't touch the hours.
  const before = [12, 1600, 'busy', r.cl, 1];
  expect(state()).toEqual(before);
  await restart();
  expect(state()).toEqual(before);
  const stored = JSON.stringify(xGet('osshift', shift.id));

  xDelete('osshift', shift.id, { quiet: true });
  // The worker has been paid for hours that weren't worked.
  const without = [0, -20_000, 'free', '', 0];
  // Taking back 21 600 from the remaining 1600 gives -20 000: the balance may go below zero, so
  // that a restore arrives at the same 1600.
  expect(state()).toEqual(without);
  await restart();
  expect(state()).toEqual(without);
  xRestore(TRASH[0].tid, true);
  expect(state()).toEqual(before);
  expect(JSON.stringify(xGet('osshift', shift.id))).toBe(stored);

  xDelete('osorder', r.id, { quiet: true });
  await restart();
  // Deleting the order frees the worker but keeps the hours and pay, as the work was done.
  expect(state()).toEqual([12, 1600, 'free', '', undefined]);
  xRestore(TRASH[0].tid, true);
  await restart();
  expect(state()).toEqual(before);
});

test('a payout of a part leaves the rest owed, and nobody gets more than that', () => {
  const { who } = worked();
  // The last value tells whether the form is still open, that is, whether the payout was refused.
  // 1600 is owed after the first one, so 1601 is one too many.
  const pay = (sum: number) => {
    act('osworker', who, 'Выплатить за месяц');
    answer({ sum });
    return [who.earn, who.hrs, !!topModal()];
  };
  expect(pay(20_000)).toEqual([1600, 12, false]);
  expect(pay(1601)).toEqual([1600, 12, true]);
});

test('the same hours are billed once, until their invoice is cancelled', () => {
  const { r, shift } = worked();
  const bill = 'Выставить счёт клиенту';
  const isOffered = () => offered('osorder', r).includes(bill);
  // New invoices are put first, so the old head of the list is kept to prove that one was really
  // added.
  const [first] = INVOICES;
  act('osorder', r, bill);
  answer();
  const [invoice] = INVOICES;
  expect(invoice).not.toBe(first);
  expect(invoice.lines).toEqual([{ n: `Предоставление персонала: Повар, 12 ч по ${r.id}`, q: 12, p: 2600 }]);
  expect(isOffered()).toBe(false);
  xUpdate('invoice', invoice.id, { st: 'cancel' });
  expect(isOffered()).toBe(true);
  // A shift that nobody came to has no hours, so nothing is left to bill even though the invoice
  // is cancelled.
  xUpdate('osshift', shift.id, { st: 'noshow' });
  expect(isOffered()).toBe(false);
});

test('the time of arrival says who is late', () => {
  const [r, who] = [order({ qty: 1 }), worker('Анна Первая')];
  const now = new Date();
  vi.useFakeTimers({ toFake: ['Date'], now });
  pick(r);
  const shift = shiftOf(who);
  // Ten minutes after the start still count as on time, the eleventh is late. The undo at the end
  // brings back a shift without arrival for the next round.
  for (const [minute, st] of [
    [10, 'checkin'],
    [11, 'late'],
  ] as const) {
    vi.setSystemTime(new Date(now).setHours(8, minute));
    act('osshift', shift, 'Отметить приход');
    expect([shift.st, shift.chin]).toEqual([st, `08:${minute}`]);
    undo();
    expect([shift.st, shift.chin]).toEqual(['confirmed', '']);
  }
});

// Check-in is open from long before the start, as at 00:10 for 08:00, and ends at the very minute
// the shift does. For a night shift 06:30 is refused although the shift of that date begins in the
// evening.
test.each([
  ['08:00–20:00', '00:10', true],
  ['08:00–20:00', '19:50', true],
  ['08:00–20:00', '20:00', false],
  ['22:00–06:00', '06:30', false],
  ['22:00–06:00', '21:30', true],
])('whether a worker can check in to a shift %s at %s: %s', (shift, time, can) => {
  // The clock is set before anything is created, because dateStr(0) must mean this day.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(`2026-10-14T${time}`) });
  const who = worker('Анна Первая');
  takeShifts(order({ shift }), who, [dateStr(0)]);
  expect(offered('osshift', shiftOf(who)).includes('Отметить приход')).toBe(can);
});

test('nobody comes any more to an order that is closed or deleted, unless that is taken back', () => {
  const [r, who] = [order({ qty: 1 }), worker('Анна Первая')];
  takeShifts(r, who, [0, 1, 2].map(dateStr));
  const state = () => [
    shiftsOf(r)
      .map(({ date }) => date)
      .sort(),
    who.st,
  ];
  const before = state();
  // Both ways to end an order drop the shifts of the coming days and keep today's. Each is undone
  // before the next, so both start from the same three shifts.
  for (const end of [() => xSetStatus('osorder', r.id, 'closed'), () => xDelete('osorder', r.id)]) {
    end();
    expect(state()).toEqual([[dateStr(0)], 'free']);
    undo();
    expect([...state(), r.filled]).toEqual([...before, 1]);
  }
});

test('shifts and workers follow the client of an order', () => {
  const { who, r, shift } = worked();
  xUpdate('osorder', r.id, { cl: 'Tarvik Café' });
  expect([shift.cl, who.cl]).toEqual(['Tarvik Café', 'Tarvik Café']);
});

test('copies begin anew', () => {
  const { r, shift } = worked();
  xUpdate('osshift', shift.id, { ok: true });
  // The margin is calculated for the copy too: (2600 − 1800) / 2600 is 30.8 %. The copied order
  // starts in three days, the copied shift tomorrow.
  expect(xDup('osorder', r.id)).toMatchObject({ filled: 0, st: 'new', mrg: 30.8, from: dateStr(3) });
  expect(xDup('osshift', shift.id)).toMatchObject({ st: 'confirmed', chin: '', hrs: 0, earned: 0, ok: false, date: dateStr(1) });
  expect(xGet('osshift', shift.id)!.hrs).toBe(12);
});
