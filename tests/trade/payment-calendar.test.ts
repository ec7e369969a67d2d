/*
 * Checks the forecast of money coming in and going out day by day, and what the finance pages say
 * on its basis. Dates are faked, so that invoices, salaries and taxes fall on known days. The
 * tests create invoices, orders, requests and payments and look up their entries by a piece of
 * text, mostly the id. The later ones check the running balance and the advice drawn from it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import { APPROVALS, BANKS, balance, PO } from '#data';
import { $, addDays, dateStr, isoDay, money, run, sum, today0 } from '#kit';
import { upcoming } from '#modules/finance/overview.ts';
import { askFor } from '#record-types/approvals/ask.ts';
import { DB, xCreate, xUpdate } from '#records';
import { forecast } from '#trade/payment-calendar/forecast.ts';
import { figures, words } from '../page/read.ts';
import { start } from '../page/start.ts';

/**
 * Only Date is faked, so timers go on working for the page. The database is told of the new day
 * after the clock has moved; in the other order it would still see the old date.
 */
const at = (day: string) => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${day}T10:00`) });
  DB.newDay();
};
beforeEach(() => {
  at('2027-01-11');
  DB.reset();
});
afterEach(() => {
  vi.useRealTimers();
  DB.newDay();
});

/** What is planned that has the text in it: the day, counted from today, and the sum. */
const planned = (part: string) =>
  forecast().flatMap(({ income, costs }, i) =>
    [...income, ...costs].filter(({ text }) => text.includes(part)).map((one) => [i, one.sum]),
  );

test('an invoice is expected on its day with what is still owed, a late one at half of that, a paid one never', () => {
  const invoice = (days: number) =>
    xCreate('invoice', {
      cl: 'Новый клиент',
      due: dateStr(days),
      st: 'wait',
      lines: [{ n: 'Услуги', q: 1, p: 1000 }],
      incl: true,
    });
  // The late invoice was due two days ago. It is expected on day 3 with 500 of its 1000.
  const [today, soon, late] = [0, 5, -2].map(invoice);
  expect([today, soon, late].map(({ id }) => planned(id))).toEqual([[[0, 1000]], [[5, 1000]], [[3, 500]]]);
  // Of 1000, 400 have been paid, so 600 stay in the plan on the same day.
  xUpdate('invoice', soon.id, { st: 'part', payAmt: 400 });
  xUpdate('invoice', today.id, { st: 'paid', payAmt: 1000 });
  expect([today, soon].map(({ id }) => planned(id))).toEqual([[], [[5, 600]]]);
});

test('an order to a supplier counts once, whether somebody decides about it or not', () => {
  // The demo request asks for just half of this order.
  const demo = PO.find(({ id }) => id === 'ЗП-2203')!;
  expect(demo.total / 2).toBe(28_600_000);
  // After the supplier has a new name, the request must still be recognised as the one for this
  // order, or both would be in the plan.
  xUpdate('supplier', 'sp301', { n: 'Vorael Electronics' });
  expect(demo.sup).toBe('Vorael Electronics');
  expect([planned('ЗП-2203'), planned('Оплата поставщику')]).toEqual([[], [[0, 28_600_000]]]);

  const { id } = xCreate('po', {
    sup: 'FitGear',
    wh: 'Москва',
    st: 'appr',
    lines: [{ n: 'Гантели', q: 1, p: 7_000_000 }],
  });
  // Without a request, half of the order is planned for the next day.
  expect(planned(id)).toEqual([[1, 3_500_000]]);
  askFor(id, {
    t: `Заказ поставщику ${id}`,
    type: 'Платёж',
    who: '',
    sum: 7_000_000,
    biz: 'retail',
    why: '',
    due: 'завтра',
  });
  // The request for the full sum takes the place of the half; the two are not added up.
  expect(planned(id)).toEqual([[0, 7_000_000]]);
});

test('a prepayment that has left the account is not expected any more', () => {
  const { id, sup } = xCreate('po', {
    sup: 'FitGear',
    wh: 'Москва',
    st: 'appr',
    lines: [{ n: 'Гантели', q: 1, p: 900 }],
  });
  expect(planned(id)).toEqual([[1, 450]]);
  // The purpose names the order. This payment takes the 450 out of the plan, and its rejection
  // below puts them back.
  const payment = xCreate('payment', { from: 'bk1', to: sup, sum: 450, purp: `Предоплата 50% ${id}` });
  expect(planned(id)).toEqual([]);
  xUpdate('payment', payment.id, { st: 'rej' });
  expect(planned(id)).toEqual([[1, 450]]);
});

test('neither a shipment beyond the credit limit nor salaries are a payment of today', () => {
  // A forecast of a single day is enough here, as only today's costs are compared.
  const today = () => forecast(1)[0].paid;
  const before = today();
  const button = document.createElement('button');
  for (const id of [undefined, 'РТ-3304']) {
    // In the first round no id is set at all, and the request is about the client; in the second
    // it is about the shipment.
    Object.assign(button.dataset, { cp: 'Lenorra', ...(id && { id }) });
    run('trExc', button);
  }
  askFor('payroll 2027-01-25', {
    t: 'Зарплата',
    type: 'Платёж',
    who: '',
    sum: 5_000_000,
    biz: 'retail',
    why: '',
    due: 'завтра',
  });
  // Makes sure that the three requests really exist, newest first. Otherwise an unchanged sum
  // below would prove nothing.
  expect(APPROVALS.slice(0, 3).map(({ about }) => about)).toEqual(['payroll 2027-01-25', 'РТ-3304', 'co216']);
  expect(today()).toBe(before);
});

// The days found are the 10th and the 25th: from 2 January it is 8 days to the 10th, from 12
// February 13 days to the 25th. From 11 January the 25th is 14 days away, just past the last
// index, 13.
test.each([
  ['2027-01-02', [8]],
  ['2027-01-11', []],
  ['2027-02-10', [0]],
  ['2027-02-12', [13]],
])('from %s on, salaries are paid after so many days: %j', (day, days) => {
  at(day);
  expect(planned('Зарплата').map(([i]) => i)).toEqual(days);
});

test('the money goes on from day to day, and a day keeps its usual sums as it comes nearer', () => {
  const usual = () =>
    forecast().map(({ date, income }) => [
      isoDay(date),
      sum(income.filter(({ text }) => /^(Выплаты|Эквайринг)/.test(text)).map((one) => one.sum)),
    ]);
  const days = forecast();
  // The last balance must equal the opening one plus all that comes in and less all that goes out.
  // It is compared loosely because of fractions in the sums.
  expect(days.at(-1)!.left).toBeCloseTo(balance('RUB') + sum(days.map(({ got, paid }) => got - paid)), 1);
  // No marketplace pays on Sundays.
  expect(
    days
      .filter(({ income }) => !income.some(({ text }) => text.startsWith('Выплаты')))
      .map(({ date }) => date.getDay()),
  ).toEqual([0, 0]);
  const before = usual();
  at(isoDay(addDays(today0(), 1)));
  // A day later, index 0 is what index 1 was before, so the first 13 days must match the old list
  // without its first day. Sums that depended on the distance from today would differ.
  expect(usual().slice(0, 13)).toEqual(before.slice(1));
});

test('what the overview says of the next payments is in the calendar', () => {
  at('2027-02-25');
  const days = forecast();
  for (const { date, sum: amount } of upcoming()) {
    const { costs } = days.find((day) => isoDay(day.date) === isoDay(date))!;
    const taxes = costs.filter(({ mark }) => mark === 'tax');
    // The overview may show the taxes of a day as one sum while the calendar lists them apart, so
    // their total is allowed as well as each single cost.
    expect([...costs, { sum: sum(taxes.map((one) => one.sum)) }].map((one) => one.sum)).toContain(amount);
  }
});

test('below the reserve, the advice names the day, and the supplier who can wait', () => {
  start('finance', { tab: 'calendar' });
  const advice = () => words($('#view .note'));
  expect(advice()).toContain('кассового разрыва нет. Свободные');
  // The replacement turns the spaces that money puts between digits into plain ones, as they are
  // in the text read from the page.
  expect(figures()[0]).toBe(money(balance('RUB')).replace(/\s/g, ' '));
  // The balance is changed directly in the data, so the page has to be started again to show it.
  BANKS[0].bal -= 2e9;
  start('finance', { tab: 'calendar' });
  expect(advice()).toMatch(
    /^Mirel: \d+ янв остаток опустится до 4,\d+ млрд ₽, ниже резерва 4,5 млрд ₽\. Перенесите предоплату Shenzhen Vorael на 3 дня/,
  );
  start('finance');
  expect(words($('#view .kpi:last-child'))).toContain('Прогноз на 31 января');
  expect(words($('#view .kpi:last-child'))).toContain('ниже резерва');
});
