/*
 * Moves a faked clock from 29 January 2027 over the following days and the end of the month, and
 * checks what each new day does to shifts, deliveries, patrols, tasks and the totals of couriers
 * and workers. goTo() changes the moment, in an open page or after a restart. figures() reads the
 * totals kept on people, while documents() adds them up from the records, and the long random test
 * holds the two against each other. Rows are mostly looked up again by id or condition after a
 * move, since a new day brings other rows.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import {
  CASHOPS,
  COURIERS,
  type Courier,
  DELIVS,
  GSHIFTS,
  OS_ORDERS,
  OS_SHIFTS,
  OS_WORKERS,
  PATROLS,
  VISITORS,
  WH_STAFF,
  WTASKS,
} from '#data';
import { $, $$, dateStr, dDiff, parseRu, rnd, store, sum, topModal } from '#kit';
import '#record-types/index.ts';
import '#record-types/departments.ts';
import { acceptCash } from '#record-types/delivery/courier-cash.ts';
import { shiftsOf, unbilled } from '#record-types/outstaffing/hours.ts';
import { payOut } from '#record-types/outstaffing/payout.ts';
import { osPick } from '#record-types/outstaffing/pick.ts';
import { takeShifts } from '#record-types/outstaffing/planning.ts';
import {
  cmPush,
  DB,
  TRASH,
  undo,
  xCreate,
  xDelete,
  xEnter,
  xGet,
  xLog,
  xMeta,
  xPurge,
  xRestore,
  xSetField,
  xSetStatus,
  xUpdate,
} from '#records';
import { LIVE_HOOKS } from '#shell';
import { restart } from '../records/restart.ts';

/** Figures by courier or worker. */
type Figures = Record<string, Record<string, number>>;

/**
 * Couriers and workers share one map by id; the names of their figures differ, which later tells
 * them apart.
 */
const figures = (): Figures => ({
  ...Object.fromEntries(COURIERS.map(({ id, done, cash }) => [id, { done, cash }])),
  ...Object.fromEntries(OS_WORKERS.map(({ id, hrs, accrued, earn }) => [id, { hrs, accrued, earn }])),
});

/** What the documents come to, as far as they are of today or of this month where a figure is. */
function documents(): Figures {
  // Starts with a zero for each figure that exists now, so people created during a test are
  // included.
  const all: Figures = Object.fromEntries(
    Object.entries(figures()).map(([id, r]) => [id, Object.fromEntries(Object.keys(r).map((k) => [k, 0]))]),
  );
  for (const { st, cour, cod, date } of DELIVS) {
    // A delivery without a known courier counts for nobody.
    if (st !== 'done' || !all[cour]) continue;
    // Cash adds up over all days until it is handed in, but the number of deliveries done is of
    // today only.
    all[cour].cash += cod;
    if (date === dateStr(0)) all[cour].done++;
  }
  // Only a cash operation that is done lowers what the courier holds. After 5,000 collected and
  // 5,000 handed in, 0 is left; annulling the operation makes it 5,000 again.
  for (const { st, cour, sum } of CASHOPS) if (cour && st === 'done') all[cour].cash -= sum;
  // Shifts name their worker instead of holding an id. Their state isn't looked at, so a shift
  // that wasn't worked must carry zero hours and earnings.
  for (const { who, hrs, earned, date } of OS_SHIFTS) {
    const worker = all[OS_WORKERS.find(({ n }) => n === who)!.id];
    worker.earn += earned;
    // What is earned stays owed across months, while hours and accruals belong to the current
    // month.
    if (parseRu(date)!.getMonth() !== new Date().getMonth()) continue;
    worker.hrs += hrs;
    worker.accrued += earned;
  }
  return all;
}

/** It is that moment, in a page that was left open, or in one that is opened then. */
async function goTo(moment: string, isOpen = false): Promise<void> {
  // Pending changes are written first, so that a restart finds them.
  await DB.flush();
  vi.setSystemTime(new Date(moment));
  DB.newDay();
  if (!isOpen)
    await restart(() => {
      vi.clearAllTimers();
      vi.setSystemTime(new Date(moment));
    });
  // The hooks are called by hand in both cases, so their work is done before goTo() resolves.
  for (const hook of LIVE_HOOKS) hook();
}

beforeAll(async () => {
  // The clock is set before the data is first made, since that data is dated relative to today.
  // From the 29th, a new month is three days away.
  vi.useFakeTimers({ now: new Date('2027-01-29T10:00') });
  await DB.init();
});
// The test before may have ended in February. The clock goes back first, then the data is made for
// that day and stored for the next restart.
beforeEach(async () => {
  vi.setSystemTime(new Date('2027-01-29T10:00'));
  DB.newDay();
  DB.reset();
  await DB.flush();
});

test('people work for an order from its first day on, and are free after its last one, with their hours still to be billed', async () => {
  const { id, n } = xCreate('osworker', { n: 'Анна Первая', pos: 'Повар', ph: '+7 916 204-81-35' });
  const order = { cl: 'Tarvik Café', obj: 'Тверская, 5', pos: 'Повар', qty: 2, from: dateStr(1), to: dateStr(2), rate: 2600, pay: 1800 };
  const ord = xCreate('osorder', order).id;
  const state = () => [xGet('osorder', ord)!.st, xGet('osworker', id)!.st, unbilled(shiftsOf(xGet('osorder', ord)!)).length];
  osPick(xGet('osorder', ord)!);
  // Ticks the new worker alone, so only one of the two places is filled. The order becomes active
  // on its first day nevertheless.
  for (const box of $$<HTMLInputElement>('input', topModal()!)) box.checked = box.value === id;
  $('[data-a=osPickOk]', topModal()!)!.click();
  expect(state()).toEqual(['search', 'busy', 0]);
  await goTo('2027-01-30T08:00');
  expect(state()).toEqual(['active', 'busy', 0]);
  xSetStatus('osshift', OS_SHIFTS.find(({ who }) => who === n)!.id, 'done');
  await goTo('2027-01-31T23:00');
  expect(state()).toEqual(['active', 'busy', 1]);
  await goTo('2027-02-01T00:01', true);
  // One minute after the last day the order is closed and the worker free, but the shift that was
  // worked is still unbilled.
  expect(state()).toEqual(['closed', 'free', 1]);
});

test.each([true, false])('a comment on everything changes no figure, not on later days either (page left open: %s)', async (isOpen) => {
  const before = figures();
  const comment = () => {
    for (const [type, rows] of Object.entries({ delivery: DELIVS, osshift: OS_SHIFTS, courier: COURIERS, osworker: OS_WORKERS }))
      for (const { id } of rows) xLog(type, id, 'Проверено');
  };
  // The days cross the end of the month and leave out 2 February, so a page that skipped a day is
  // covered too.
  for (const day of ['2027-01-30', '2027-01-31', '2027-02-01', '2027-02-03']) {
    comment();
    await goTo(`${day}T05:00`, isOpen);
    expect(figures(), day).toEqual(before);
    comment();
    await goTo(`${day}T23:00`, isOpen);
    expect(figures(), day).toEqual(before);
  }
});

test('a worker who has taken a shift elsewhere isn’t planned for the usual one of that day', async () => {
  const [worker] = OS_WORKERS;
  const days = () => OS_SHIFTS.filter(({ who }) => who === worker.n).map(({ ord, date }) => [ord, dDiff(date)]);
  // Three days on is 1 February, a day on which this worker would usually be planned for АЗ-302.
  takeShifts(xGet('osorder', 'АЗ-303')!, worker, [dateStr(3)]);
  const before = figures();
  await goTo('2027-01-30T10:00');
  // On 30 January the taken shift is two days ahead, and the usual ones reach only as far as
  // tomorrow.
  expect(days()).toEqual([['АЗ-303', 2], ...[-2, -1, 0, 1].map((day) => ['АЗ-302', day])]);
  await goTo('2027-02-01T07:00', true);
  expect(days().filter(([, day]) => day === 0)).toEqual([['АЗ-303', 0]]);
  await goTo('2027-02-02T07:00');
  // The usual order is back the day after, so only the one day was given up.
  expect(days().filter(([, day]) => day === 0)).toEqual([['АЗ-302', 0]]);
  expect(figures()).toEqual(before);
});

test('who was paid for the month is owed what the next one brings', async () => {
  const [worker] = OS_WORKERS;
  const { id, earn } = worker;
  // Pays out all that is owed, which also brings the accrued amount to zero.
  payOut(worker, earn);
  await goTo('2027-01-31T10:00');
  expect(xGet('osworker', id)).toMatchObject({ accrued: 0, earn: 0 });
  await goTo('2027-02-01T11:00');
  // The new month accrues the same amount afresh, and it is owed in full. A day later it must not
  // have been added again.
  expect(xGet('osworker', id)).toMatchObject({ accrued: earn, earn });
  await goTo('2027-02-02T10:00');
  expect(xGet('osworker', id)).toMatchObject({ accrued: earn, earn });
});

test('a courier who has handed all in has the cash of the next day’s deliveries, which can be deleted', async () => {
  // Looks for today's delivery at each call, so after the move it finds the one of the new day,
  // which brings the same cash.
  const brought = () => DELIVS.find((r) => r.st === 'done' && r.cod && r.date === dateStr(0))!;
  const { cour, cod } = brought();
  acceptCash(xGet('courier', cour)!);
  expect(xGet('courier', cour)!.cash).toBe(0);
  await goTo('2027-01-30T11:00');
  expect(xGet('courier', cour)!.cash).toBe(cod);
  expect(xDelete('delivery', brought().id)).toHaveLength(1);
  expect(xGet('courier', cour)!.cash).toBe(0);
});

test('what a deleted delivery has brought stays away, also when nobody can restore it any more', async () => {
  const { id, cour, cod } = DELIVS.find((r) => r.st === 'done' && r.cod)!;
  const before = xGet('courier', cour)!.cash;
  xDelete('delivery', id);
  await goTo('2027-01-30T10:00');
  // Once purged, the delivery is gone from the trash as well, and its cash must not come back with
  // the next day.
  xPurge(TRASH[0].tid);
  await goTo('2027-01-31T10:00');
  expect(xGet('courier', cour)!.cash).toBe(before - cod);
});

test('what people write about a shift or delivery stays there, and the day goes on without them', async () => {
  const types = { gshift: GSHIFTS, visitor: VISITORS, patrol: PATROLS, delivery: DELIVS, osshift: OS_SHIFTS };
  const days = ['2027-01-30T11:00', '2027-01-31T11:00', '2027-02-03T11:00'];
  const state = () => ({
    posts: GSHIFTS.filter((r) => dDiff(r.date) === 0).map(({ post, who, st }) => [post, who, st]),
    waiting: DELIVS.filter(({ st }) => st === 'new').length,
    hours: sum(unbilled(OS_SHIFTS).map(({ hrs }) => hrs)),
    blamed: Object.entries(types).flatMap(([type, rows]) => (type === 'gshift' ? [] : rows.filter(({ st }) => st === 'miss'))).length,
  });
  // The first pass records how the days go when nobody touches anything. The second starts again
  // from 29 January with a comment on each record and must come to the same.
  const usual: unknown[] = [];
  for (const day of days) {
    await goTo(day);
    usual.push(state());
  }
  // The clock goes back here, so the comments are written on the records of the first day.
  await goTo('2027-01-29T10:00');
  const written = Object.entries(types).flatMap(([type, rows]) => rows.map(({ id }) => [type, id] as const));
  xUpdate('gshift', GSHIFTS.find((r) => dDiff(r.date) === 1)!.id, { note: 'Новенький' });
  for (const [type, id] of written) xLog(type, id, 'Проверено');
  for (const [i, day] of days.entries()) {
    await goTo(day);
    expect(state(), day).toEqual(usual[i]);
    // The newest entry of the history comes first. It must still be the comment, so what the
    // passing days do to a record may not be logged above it.
    for (const [type, id] of written) expect(xMeta(type, id).h[0]?.text, `${type} ${id} ${day}`).toBe('Проверено');
  }
  // The shift planned for tomorrow keeps its note, is finished in time, and exists only once.
  expect(GSHIFTS.filter(({ note }) => note === 'Новенький').map(({ st }) => st)).toEqual(['done']);
});

test('a day keeps its numbers, also when the browser has cleared the small storage', async () => {
  await goTo('2027-01-30T10:00');
  const ids = GSHIFTS.map(({ id }) => id);
  xLog('gshift', ids[0], 'Проверено');
  // While the page is closed, the remembered first day is lost and the date jumps to the 31st and
  // back. The shifts of the 30th must still get the same numbers, as a comment is tied to one of
  // them.
  await restart(() => {
    store.forget('firstDay');
    DB.newDay();
    vi.setSystemTime(new Date('2027-01-31T10:00'));
    DB.newDay();
    vi.setSystemTime(new Date('2027-01-30T10:00'));
    DB.newDay();
  });
  expect(GSHIFTS.map(({ id }) => id)).toEqual(ids);
});

test('what people have done with a shift, or put off, stays so when its day goes on', async () => {
  const of = <R extends { date: string; st: string }>(rows: R[], day: number, st: string) =>
    rows.find((r) => dDiff(r.date) === day && r.st === st)!;
  const [missed, later, guard] = [of(OS_SHIFTS, 0, 'confirmed'), of(OS_SHIFTS, 1, 'confirmed'), of(GSHIFTS, 1, 'plan')].map(({ id }) => id);
  const round = PATROLS.find(({ st }) => st === 'run')!;
  xUpdate('osshift', missed, { st: 'noshow' });
  // Three days on is 1 February, so on 30 and 31 January these two shifts are still to come and
  // must stay unworked, though their first date has passed.
  xUpdate('osshift', later, { date: dateStr(3) });
  xUpdate('gshift', guard, { date: dateStr(3) });
  // Ticks only the first four points of the round, so it ends as partial.
  xUpdate('patrol', round.id, { pts: round.pts.map((point, i) => ({ ...point, ok: i < 4 })) });
  const state = () => [
    [xGet('osshift', missed)!.st, xGet('osshift', missed)!.hrs, xGet('osshift', missed)!.chin],
    [xGet('osshift', later)!.st, xGet('osshift', later)!.hrs],
    xGet('gshift', guard)!.st,
    xGet('patrol', round.id)!.st,
  ];
  for (const day of ['2027-01-30T11:00', '2027-01-31T11:00']) {
    await goTo(day);
    expect(state(), day).toEqual([['noshow', 0, ''], ['confirmed', 0], 'plan', 'partial']);
  }
});

test('an order that is closed keeps what was worked, and nobody comes on the next days', async () => {
  const dates = () => OS_SHIFTS.filter(({ ord }) => ord === 'АЗ-302').map(({ date }) => dDiff(date)!);
  const before = figures();
  xSetStatus('osorder', 'АЗ-302', 'closed');
  // Closing the order removes the shifts after today at once.
  expect(Math.max(...dates())).toBe(0);
  await goTo('2027-02-05T10:00');
  // Seen from 5 February, the days -9 to -7 are 27 to 29 January: the nine shifts up to the
  // closing remain and none was added.
  expect([Math.min(...dates()), Math.max(...dates()), dates().length]).toEqual([-9, -7, 9]);
  expect(figures()).toEqual(before);
  // Reading the stored data once more must not add anything to the totals a second time.
  await DB.read();
  expect(figures()).toEqual(before);
});

test('every day has its deliveries, but for orders that were seen to before', async () => {
  const here = () => DELIVS.filter(({ date }) => date === dateStr(0));
  const ids = here().map(({ id }) => id);
  const orders = here().map(({ ord }) => ord);
  // One delivery is brought, one is only commented on, and the order of the third is returned. In
  // each case the order has been dealt with and may not come up again the next day.
  const [brought, failed, returned] = ['route', 'assigned', 'done'].map((st) => here().find((r) => r.st === st)!);
  xSetStatus('delivery', brought.id, 'done');
  xLog('delivery', failed.id, 'Клиент просит перенести');
  xUpdate('order', returned.ord, { st: 'ret' });
  await goTo('2027-01-30T10:00');
  expect(here()).toHaveLength(ids.length);
  expect(here().filter(({ id }) => ids.includes(id))).toEqual([]);
  const seenTo = [brought, failed, returned].map(({ ord }) => ord);
  // The new day has as many deliveries in the same sequence, but those whose orders were seen to
  // carry no order.
  expect(here().map(({ ord }) => ord)).toEqual(orders.map((ord) => (seenTo.includes(ord) ? '' : ord)));
  // The two deliveries that people touched are still there with their orders, beside the new ones.
  expect([brought, failed].map(({ id }) => xGet('delivery', id)?.ord)).toEqual(seenTo.slice(0, 2));
});

test('a day changes what begins anew with it, and all else is what the documents make of it', async () => {
  // The same seed gives the same run. To repeat another one, set VITE_SEED.
  const next = rnd(Number(import.meta.env.VITE_SEED ?? 2027));
  // Gives undefined for an empty list despite its type, so deeds that may find nothing to choose
  // check for that.
  const any = <T>(list: readonly T[]): T => list[Math.floor(next() * list.length)];
  // A whole number from 1 to the given one: with 9, a draw of 0.99 gives 1 + 8 = 9.
  const some = (most: number) => 1 + Math.floor(next() * most);
  const quiet = { silent: true };
  const past = () => OS_SHIFTS.filter(({ date }) => dDiff(date)! <= 0);

  xCreate('courier', { n: 'Новый Курьер', tr: 'Авто', zone: 'Z2', st: 'online' }, quiet);
  xCreate('osworker', { n: 'Новый Исполнитель', pos: 'Повар', ph: '+7 916 204-81-35' }, quiet);
  // Two separate copies: "first" stays as it is and says what a day or month begins with, while
  // "due" is carried along as the expected state.
  const first = figures();
  const due = figures();
  let paid: Record<string, number> = {};
  const settled = new Set<string>();

  const deeds: Record<string, () => unknown> = {
    delivery: () =>
      xCreate(
        'delivery',
        { cust: 'Имя', ph: '+7 916 204-81-35', addr: 'Дом', zone: 'Z2', cour: any(COURIERS).id, cod: some(9) * 1000 },
        quiet,
      ),
    deliver: () => xSetStatus('delivery', any(DELIVS).id, 'done'),
    correctDelivery: () => xSetField('delivery', any(DELIVS).id, 'cod', some(9) * 1000),
    otherCourier: () => xSetField('delivery', any(DELIVS).id, 'cour', any(COURIERS).id),
    handIn() {
      const courier = any(COURIERS.filter(({ cash }) => cash > 0));
      if (courier) acceptCash(courier);
    },
    annul: () => xEnter('cashop', any(CASHOPS.filter(({ cour }) => cour))?.id, { st: 'void' }, () => ''),
    // The shift lies one to three days back, so it can be worked right away.
    shift: () =>
      xCreate('osshift', { ord: any(OS_ORDERS).id, who: any(OS_WORKERS).n, date: dateStr(-some(3)), from: '08:00', to: '20:00' }, quiet),
    work: () => xSetStatus('osshift', any(past()).id, any(['done', 'confirmed'])),
    correctHours: () => xSetField('osshift', any(past().filter(({ st }) => st === 'done')).id, 'hrs', some(12)),
    pay() {
      const worker = any(OS_WORKERS.filter(({ earn }) => earn > 0));
      if (!worker) return;
      const sum = next() < 0.5 ? worker.earn : some(worker.earn);
      payOut(worker, sum);
      // A payout isn't among the records that documents() reads, so the expected figures are
      // changed here. With 9,000 owed, 6,000 of it accrued, paying 5,000 leaves 4,000 owed and
      // lowers the accrued amount to 4,000 too.
      const figure = due[worker.id];
      figure.earn -= sum;
      paid[worker.id] = (paid[worker.id] ?? 0) + sum;
      figure.accrued = Math.min(figure.accrued, figure.earn);
    },
    comment: () => any([() => xLog('delivery', any(DELIVS).id, 'Да'), () => xLog('osshift', any(OS_SHIFTS).id, 'Да')])(),
    commentWhose: () => any([() => xLog('courier', any(COURIERS).id, 'Да'), () => xLog('osworker', any(OS_WORKERS).id, 'Да')])(),
    remove: () => any([() => xDelete('delivery', any(DELIVS).id), () => xDelete('osshift', any(OS_SHIFTS).id)])(),
    restore: () => TRASH.length && xRestore(any(TRASH).tid, true),
    closeOrder: () => xSetStatus('osorder', any(OS_ORDERS).id, any(['active', 'closed'])),
    undo,
  };

  const done: string[] = [];
  // Days beyond 31 run on into February, as Date carries them over: 32 is the 1st and 36 the 5th.
  for (let day = 29; day <= 36; day++) {
    for (let step = 0; step < 60; step++) {
      // Lets queued microtasks run between two deeds.
      await Promise.resolve();
      const before = documents();
      const deed = any(Object.keys(deeds));
      done.push(deed);
      deeds[deed]();
      const after = documents();
      // Only the difference is carried over, because the totals may hold more than the documents
      // show. If a courier's documents go from 3,000 to 8,000, an expected 12,000 becomes 17,000.
      for (const id in due) for (const k in due[id]) due[id][k] += after[id][k] - before[id][k];
      expect(figures(), `${day} янв, ${done.slice(-4)}`).toEqual(due);
    }
    // What a day brings comes with another minute.
    const night = new Date(2027, 0, day + 1, 4 + some(18), day);
    // An order that was annulled on the next day and came back later counts then.
    const isNew = ({ id, banked }: Courier) => CASHOPS.some((r) => r.id === banked && r.st === 'done' && !settled.has(id + r.date));
    // Worked out before the night, while the hand-ins are still as people left them. The key of
    // courier and date lets each day's hand-in count only once.
    const handedIn = COURIERS.filter(isNew);
    for (const { id, banked } of handedIn) settled.add(id + xGet('cashop', banked)!.date);
    await goTo(night.toString(), next() < 0.5);
    // Who has no money of the day before has that of the new one.
    for (const { id } of handedIn)
      for (const { st, cour, date, cod } of DELIVS) if (st === 'done' && cour === id && date === dateStr(0)) due[id].cash += cod;
    // Deliveries done begin anew each day, hours and accruals only on the first of a month. The
    // check for the key skips figures that a person doesn't have.
    for (const id in due)
      for (const k of ['done', ...(night.getDate() === 1 ? ['hrs', 'accrued'] : [])]) if (k in due[id]) due[id][k] = first[id][k];
    // What is accrued anew is owed, also to those who were paid.
    if (night.getDate() === 1) {
      // Of the new accrual, only as much is owed again as was paid out before. With 3,000 accrued
      // anew, 5,000 paid adds 3,000, but 2,000 paid adds just 2,000.
      for (const id in paid) due[id].earn += Math.min(paid[id], first[id].accrued);
      paid = {};
    }
    expect(figures(), `${day + 1} янв, ${done.slice(-4)}`).toEqual(due);
  }
});

test('the storekeeper has work every morning, whatever was done the day before, and counts what is there by then', async () => {
  const storekeeper = WH_STAFF()[0];
  const open = () => WTASKS.filter(({ who, st }) => who === storekeeper && st !== 'done');
  for (const day of ['30', '31']) {
    // open() returns a new list, so finishing tasks during the loop skips none.
    for (const { id } of open()) xSetStatus('wtask', id, 'done');
    // The quantity changes each day before the night, so the count task shows whether it takes the
    // stock of that moment. Its found amount is still null.
    xUpdate('sku', 'HM-2245', { qty: Number(day) });
    await goTo(`2027-01-${day}T08:00`);
    expect(open().map(({ kind }) => kind)).toEqual(['pick', 'recv', 'count']);
    expect(open()[2].lines[0]).toMatchObject({ sku: 'HM-2245', q: Number(day), f: null });
  }
  // What was begun or written about is there the next day, beside the new work.
  const [picking, receipt] = open();
  xSetStatus('wtask', picking.id, 'work');
  cmPush('wtask', receipt.id, 'Рампа 3');
  await goTo('2027-02-01T08:00');
  // The new work comes first. The picking that was begun and the receipt with a comment are kept,
  // but the untouched count of the day before is gone.
  expect(open().map(({ kind, st }) => `${kind} ${st}`)).toEqual(['pick new', 'recv new', 'count new', 'pick work', 'recv new']);
  expect(xMeta('wtask', receipt.id).c.map(({ text }) => text)).toContain('Рампа 3');
});
