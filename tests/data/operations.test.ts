/*
 * Checks the demo tables of daily work: orders, shifts, deliveries, patrols, requests, payments
 * and bookings. Generated rows are pinned by count and by a few chosen rows, while linked tables
 * are compared through the ids, names and sums they share. Dates are expected relative to today
 * through `dateStr` and `earlier`, so the tests hold on any day.
 */
import { describe, expect, test } from 'vitest';
import {
  APPROVALS,
  BANK_STMT,
  BIZ,
  BIZ_BY,
  BOOKINGS,
  bizN,
  CASHOPS,
  COA_N,
  COURIERS,
  DELIVS,
  FASSETS,
  GSHIFTS,
  GUARDS,
  HREV,
  HSTAFF,
  INVOICES,
  JOURNAL,
  LICENSES,
  OPERATIONS,
  ORDERS,
  OS_SHIFTS,
  OS_WORKERS,
  PATROLS,
  PEOPLE,
  PRQS,
  paySlip,
  person,
  REQ_CAT,
  REQ_HEAD,
  REQS,
  RESOURCES,
  SKUS,
  WTASKS,
} from '#data';
import { dateStr, dDiff, earlier, sum } from '#kit';

test('the holding is the sum of its businesses, also of one added later', () => {
  expect([HREV(), HSTAFF(), bizN()]).toEqual([5_060_000_000, 1370, '8 бизнесов']);
  // Adds a copy with 5 staff, so 1370 becomes 1375; the totals have to be worked out at the call,
  // not at load. The row is removed again below.
  BIZ.push({ ...BIZ_BY.staff!, staff: 5 });
  expect([HSTAFF(), bizN()]).toEqual([1375, '9 бизнесов']);
  BIZ.pop();
});

test('vacation days are dealt out in turn', () => {
  expect(PEOPLE.slice(0, 9).map((p) => p.vac)).toEqual([20, 24, 15, 12, 6, 9, 18, 22, 20]);
  // The ninth person repeats the first, so the cycle has eight values. Index 37 leaves 5 when
  // divided by 8, and the sixth value is 9.
  expect(PEOPLE[37].vac).toBe(9);
});

describe('generated tables are the same at every start', () => {
  test('orders', () => {
    expect(ORDERS).toHaveLength(24);
    const first = { id: 'ЗК-48210', ch: 'Сайт', city: 'Екатеринбург', sum: 29_990, items: 4, st: 'new', t: earlier('17:52', '18:00') };
    expect(ORDERS[0]).toMatchObject(first);
    expect(ORDERS.find(({ id }) => id === 'ЗК-48201')?.st).toBe('ship');
    expect([13, 14, 15, 23].map((i) => ORDERS[i].t)).toEqual(['вчера', dateStr(-4), dateStr(-5), dateStr(-6)]);
  });

  test('guard shifts', () => {
    expect(GSHIFTS).toHaveLength(28);
    const today = GSHIFTS.filter(({ day }) => day === 'сегодня');
    expect(today.map(({ who }) => GUARDS.indexOf(who))).toEqual([1, 2, 0, 6, 5, 2, 4]);
    // These two shifts may be in either of two states, so each is matched by a pattern instead of
    // one value.
    const [reception, night] = [expect.stringMatching(/plan|on/), expect.stringMatching(/plan|late/)];
    expect(today.map(({ st }) => st)).toEqual(['on', 'on', reception, night, 'on', 'miss', 'on']);
    expect(GSHIFTS[27]).toMatchObject({ id: 'СМ-928', post: 'ПОСТ-07', who: GUARDS[6], st: 'plan', date: dateStr(2) });
  });

  test('shifts of the staffing business', () => {
    expect(OS_SHIFTS).toHaveLength(29);
    // `toMatchObject` also compares the length of an array, so this proves that there is exactly
    // one such shift.
    expect(OS_SHIFTS.filter(({ st }) => st === 'noshow')).toMatchObject([
      { id: 'ВЫХ-7712', who: OS_WORKERS[5].n, date: dateStr(-1), hrs: 0, chin: '', ok: false },
    ]);
    expect(OS_SHIFTS[28]).toMatchObject({ id: 'ВЫХ-7729', ord: 'АЗ-301', who: OS_WORKERS[3].n, date: dateStr(3) });
    const worked = (order: string) => OS_SHIFTS.filter(({ ord, st }) => ord === order && st === 'done').map(({ hrs }) => hrs);
    expect(worked('АЗ-302')).toEqual(Array(5).fill(9));
    // Last night's shifts end at six in the morning.
    expect(new Set(worked('АЗ-304'))).toEqual(new Set([8]));
  });

  test('deliveries', () => {
    expect(DELIVS).toHaveLength(17);
    const first = { id: 'ДС-7710', ord: 'ЗК-48198', cod: 9000, items: 1, kg: 0.4, ph: '+7 (910) 200-11-30' };
    expect(DELIVS[0]).toMatchObject(first);
    expect([1, 3, 12].map((i) => DELIVS[i].cod)).toEqual([0, 30_900, 96_600]);
    expect(DELIVS.filter(({ cour }) => !cour).map(({ st }) => st)).toEqual(['new', 'new', 'new']);
    // A delivery that names an order must carry its customer, and the two are done together or not
    // at all. Deliveries without an order are passed over.
    for (const { id, ord, cust, st } of DELIVS.filter((r) => r.ord)) {
      const order = ORDERS.find((one) => one.id === ord)!;
      expect([order.cust, order.st === 'done'], id).toEqual([cust, st === 'done']);
    }
  });

  test('the times of a round', () => {
    // A point without a time is shown as `-`. In the second round the hour varies, and `\1`
    // demands that its three times share it. In the third, a skipped point still takes its 8
    // minutes: 13:21 is followed by 13:37.
    expect(PATROLS.map(({ pts }) => pts.map(({ tm }) => tm || '-').join(' '))).toEqual([
      '10:02 10:08 10:14 10:20 10:26 10:32 10:38',
      expect.stringMatching(/^(\d\d):03 \1:10 \1:17( -){4}$/),
      '13:05 13:13 13:21 - 13:37',
      '12:04 12:11 12:18 12:25 12:32 12:39',
      '- - - -',
      '11:05 11:14 11:23 11:32',
      '- - - - -',
    ]);
  });
});

test('figures agree between the tables that share them', () => {
  expect(sum(APPROVALS.map((request) => request.sum))).toBe(44_200_000);
  expect(SKUS.filter(({ qty, min }) => qty < min)).toHaveLength(6);
  // Pairs a cash order with the courier who handed the money in: name and amount must be the same
  // in both tables.
  for (const [order, id] of Object.entries({ 'ПКО-311': 'K-07', 'ПКО-310': 'K-11' })) {
    const { cp, sum: cash } = CASHOPS.find((row) => row.id === order)!;
    expect(COURIERS.find((row) => row.id === id)).toMatchObject({ n: cp.replace('Курьер ', ''), cash });
  }
  // Lines of a counting task repeat the quantity in stock, so a change to one table needs the same
  // change in the other.
  for (const { sku, q } of WTASKS.filter(({ kind }) => kind === 'count').flatMap(({ lines }) => lines)) {
    expect(SKUS.find((item) => item.sku === sku)?.qty, sku).toBe(q);
  }
  expect(PRQS[0].t).toBe(REQS.find(({ id }) => id === PRQS[0].req)?.t);
});

test('money that was booked for an invoice has paid it', () => {
  // Collects text and sum from three tables that name these fields differently. Of the bank
  // statement only matched rows count, since the others are not yet tied to anything.
  const booked = [
    ...OPERATIONS.map((row) => [row.purp, row.sum]),
    ...BANK_STMT.filter(({ st }) => st === 'match').map((row) => [row.purp, row.sum]),
    ...JOURNAL.map((row) => [row.desc, row.sum]),
  ].map(([text, paid]) => [/СЧ-[\d-]+/.exec(String(text))?.[0], paid]);
  const invoices = booked.filter(([id]) => id);
  // Rows without an invoice number were dropped above; the count keeps the loop below from passing
  // with nothing to check.
  expect(invoices).toHaveLength(3);
  for (const [id, paid] of invoices) expect(INVOICES.find((row) => row.id === id), String(id)).toMatchObject({ st: 'paid', payAmt: paid });
});

test('a request has a category of its department, whose head works on it', () => {
  for (const { id, dept, cat, as, rate, st } of REQS) {
    expect(REQ_CAT[dept], id).toContain(cat);
    // One request is handled by a named person instead of the head of its department.
    expect(as, id).toBe(id === 'RQ-1036' ? person('u34').name : REQ_HEAD[dept]);
    // Only a finished request may have a rating, though it need not have one.
    expect(st === 'done' || rate === undefined, id).toBe(true);
  }
});

test('postings use known accounts; tax, contributions and depreciation are worked out', () => {
  for (const { id, dt, kt } of JOURNAL) expect([COA_N[dt], COA_N[kt]], id).not.toContain(undefined);
  const [ndfl, ins] = ['БП-5112', 'БП-5111'].map((id) => JOURNAL.find((entry) => entry.id === id)!.sum);
  // Both are shares of the same payroll of 96.2 million: 13 % is 12 506 000 and 30 % is 28 860
  // 000.
  expect([ndfl / 96_200_000, ins / 96_200_000]).toEqual([expect.closeTo(0.13, 5), expect.closeTo(0.3, 5)]);
  expect(FASSETS[0]).toMatchObject({ dep: 147_917, res: 10_354_167 });
  expect(paySlip(0)).toMatchObject({ gross: 1_500_000, bonus: 180_000, inc: 1_680_000 });
});

test('what is paid for a long time ahead does not read as overdue', () => {
  expect(dDiff(LICENSES.find(({ id }) => id === 'LC-08')!.renew)).toBe(300);
});

test('bookings are of resources that exist, one at a time', () => {
  for (const a of BOOKINGS) {
    expect(RESOURCES.map(({ id }) => id)).toContain(a.res);
    const same = BOOKINGS.filter((b) => b !== a && b.res === a.res && b.date === a.date);
    // Two bookings clash when each starts before the other ends. One that ends at 11:00 and one
    // that starts at 11:00 do not clash, because the comparison is strict.
    expect(same.filter((b) => b.from < a.to && a.from < b.to), a.id).toEqual([]);
  }
});
