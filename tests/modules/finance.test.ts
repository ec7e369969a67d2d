/*
 * Checks the finance screens against the data they are drawn from: tax dates, bank money,
 * invoices, the statement and budgets. A test changes the shared arrays or the records, has the
 * page drawn again by refresh or go, and reads the text back. Those changes outlive a test, so
 * they are undone by hand or by DB.reset. Others pin the date or act in another role for a moment.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { BANKS, BIZ, BUDGETS, INVOICES, PNL, RUL, taxDeadlines } from '#data';
import { $, $$, dateStr, S, spokenDay } from '#kit';
import '#kit/styles.css';
import '#modules/finance/finance.ts';
import { upcoming } from '#modules/finance/overview.ts';
import '#modules/styles.css';
import '#record-types/approvals/approval.ts';
import '#record-types/approvals/decision.ts';
import '#record-types/documents/document.ts';
import '#record-types/finance/bank.ts';
import '#record-types/finance/invoice.ts';
import '#record-types/finance/payment.ts';
import { DB, XS, xUpdate } from '#records';
import '#records/styles.css';
import { go, refresh } from '#shell';
import '#shell/styles.css';
import { words } from '../page/read.ts';
import { start } from '../page/start.ts';

beforeEach(() => start('finance', { cop: false }));

const panel = (title: string): HTMLElement => $$('#view .panel').find((el) => $('h3', el)?.textContent === title)!;

// The counted days end on 26 October, 25 November and 25 January. 25 October 2026 is a Sunday, so
// that term moves to Monday: from the 3rd it is 23 days. 21 days ahead is still mute, 13 is
// already warn.
test.each([
  ['2026-10-03', 'Через 23 дня mute', 'Через 2 дня warn'],
  ['2026-10-05', 'Через 21 день mute', 'Отправлены все 312 ok'],
  ['2026-10-26', 'Сегодня warn', 'Отправлены все 312 ok'],
  ['2026-10-27', 'Через 29 дней mute', 'Отправлены все 312 ok'],
  ['2027-01-12', 'Через 13 дней warn', 'Отправлены все 312 ok'],
])('on %s, the notice of taxes and the papers for clients are: %s, %s', (today, ...states) => {
  // Only Date is faked, so real timers keep running for the page and the test runner.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${today}T10:00`) });
  expect(
    taxDeadlines()
      .slice(3)
      .map(([, , state, tone]) => `${state} ${tone}`),
  ).toEqual(states);
  vi.useRealTimers();
});

// 28 February and 28 March 2027 are both Sundays, so the day shown is the Monday after. On 1 March
// itself the term still stands; a day later the next one takes its place.
test.each([
  ['2027-02-26', '1 марта'],
  ['2027-03-01', '1 марта'],
  ['2027-03-02', '29 марта'],
])('on %s, taxes are to be paid until %s, on every screen', (today, day) => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${today}T10:00`) });
  // Called after the clock is changed, and once more after the real one is back, so that later
  // tests do not go on with the pretended day.
  DB.newDay();
  const payment = upcoming().find(({ name }) => name.startsWith('ЕНП'))!;
  expect([spokenDay(payment.date), taxDeadlines()[2][1]]).toEqual([day, day]);
  vi.useRealTimers();
  DB.newDay();
});

test('the money on the accounts follows the banks, each currency by itself', () => {
  const [sber, , , dollars] = BANKS;
  sber.bal -= 1_000_000_000;
  dollars.bal += 1_000_000;
  refresh();
  for (const biz of ['all', 'tech']) {
    S.biz = biz;
    refresh();
    // Rubles are 1,84 + 2,21 + 1,06 = 5,11 billion, and dollars are summed apart without being
    // converted. Choosing one business must leave this figure alone, hence the loop over two
    // values of S.biz.
    expect(words($('.kpi')!), 'those of all companies').toBe('Деньги на счетах5,11 млрд ₽ и 3,72 млн $');
  }
  go('finance', 'banks');
  expect($$('.cards .value').map(words).slice(0, 4)).toEqual([
    '1 840 000 000 ₽',
    '2 210 000 000 ₽',
    '1 060 000 000 ₽',
    '2 240 000 $',
  ]);
  // The balances are changed in place in BANKS, so the same amounts are given back here.
  sber.bal += 1_000_000_000;
  dollars.bal -= 1_000_000;
});

test('the five largest invoices that still have to be paid are the receivables', () => {
  const clients = () => $$('.hbars > div > span', panel('Дебиторская задолженность')).map(words);
  expect(clients()).toEqual(['Lenorra', 'Velmora Home', 'Severin Park', 'Lugovina Foods']);
  const [first] = INVOICES;
  const more = [5e7, 4e7, 3e7].map((sum, i) => ({ ...first, id: `СЧ-${i}`, cl: `Клиент ${i}`, sum }));
  INVOICES.push(...more);
  refresh();
  // Seven invoices now compete for five places. 50 million comes before Lenorra's 44, then 40 and
  // 30, and the two smallest of the old four drop out.
  expect(clients()).toEqual(['Клиент 0', 'Lenorra', 'Клиент 1', 'Клиент 2', 'Velmora Home']);
  for (const invoice of more) invoice.st = 'cancel';
  refresh();
  expect(clients()).toHaveLength(4);
  // What counts is the rest still to be paid: 50 − 10 = 40 million, which now puts this client
  // below Lenorra's 44.
  Object.assign(more[0], { st: 'part', payAmt: 1e7 });
  refresh();
  expect(words($('.hbars', panel('Дебиторская задолженность'))!)).toMatch(/Lenorra *44 млн ₽ *Клиент 0 *40 млн ₽/);
  INVOICES.splice(-3);
});

test('the statement adds up, whatever businesses there are', () => {
  // A copy of the first business makes the total differ from the usual one, so a sum written out
  // for a fixed set of businesses would fail.
  BIZ.push({ ...BIZ[0], id: 'new' });
  for (const column of ['a', 'b', 'p'] as const) {
    const [revenue, costs, gross, running, ebitda, interest, taxes, net] = PNL().map((line) =>
      Math.round(line[column]),
    );
    // Costs, running expenses, interest and taxes carry their own minus sign, so plain addition
    // leads from line to line. Each line is rounded first, to keep fractions out of the
    // comparison.
    expect([revenue + costs, gross + running, ebitda + interest + taxes]).toEqual([gross, ebitda, net]);
  }
  BIZ.pop();
});

test('an open line of the statement stays open when the screen is brought up to date', async () => {
  const parts = () => $$('.pnl td:first-child').filter((cell) => cell.checkVisibility()).length;
  const before = parts();
  await page.getByRole('button', { name: 'Операционные расходы' }).click();
  refresh();
  expect(parts()).toBe(before + 5);
  // Asking for the expanded button also checks that the open state is told to assistive technology
  // after the refresh. The five lines inside must then be hidden again.
  await page.getByRole('button', { name: 'Операционные расходы', expanded: true }).click();
  expect(parts()).toBe(before);
});

test('a plan is read as people write it; anything else changes nothing and is still to be mended', async () => {
  go('finance', 'budgets');
  // The field is looked up once and used to the end, so the test also relies on refresh keeping
  // this very element in the page.
  const input = $<HTMLInputElement>('[data-d="Маркетинг"]')!;
  const type = async (text: string) => {
    await userEvent.fill(input, text);
    await userEvent.keyboard('{Enter}');
    refresh();
    const share = words($('td:last-child', input.closest('tr')!)!);
    // Any kind of space between the digits becomes a plain one, so the expected strings can be
    // typed normally.
    return [input.value.replace(/\s/g, ' '), share, input.ariaInvalid];
  };
  expect(await type('250 млн')).toEqual(['250 000 000', '95%', null]);
  // The share stays at 95%, that of the last accepted plan of 250 million, while the wrong text
  // remains in the field and is marked invalid.
  for (const wrong of ['abc', '0', '-5', '', '1,5', '999']) expect(await type(wrong)).toEqual([wrong, '95%', 'true']);
  expect(await type('238 000 000 ₽')).toEqual(['238 000 000', '100%', null]);
  DB.reset();
  refresh();
  expect(input.value.replace(/\s/g, ' ')).toBe('240 000 000');
});

// The limits from both sides: 105% still warns and 106% is an error, while 99% already warns and
// 98% is fine.
test.each([
  [106, 'err'],
  [105, 'warn'],
  [99, 'warn'],
  [98, 'ok'],
])('%i%% of a budget', (share, tone) => {
  const [budget] = BUDGETS;
  const { f } = budget;
  // Set before go, since the bar takes its tone when the screen is drawn; the old amount is
  // restored below.
  budget.f = (budget.p * share) / 100;
  go('finance', 'budgets');
  expect($('.budgets .prog')!.className).toContain(tone);
  budget.f = f;
});

test('a company’s invoices are those of its businesses, in the list and in the counts', async () => {
  go('finance', 'invoices');
  const shown = () => [$$('[data-x=invoice]').length, $$('.page .pill > b').map(words).join(' ')];
  expect(shown()).toEqual([10, '2 2 5 0 1 0']);
  await page.getByLabelText('Компания').selectOptions('ООО «Тарвик Логистик Рус»');
  expect(shown()).toEqual([2, '0 2 0 0 0 0']);
  await page.getByLabelText('Компания').selectOptions('ИП Ладынин Роман Игоревич');
  expect(shown()[0]).toBe(0);
  // The company chosen just above is taken out of the list. A filter that points to nothing must
  // fall back to all ten invoices instead of showing an empty list.
  const trader = RUL.pop()!;
  refresh();
  expect(shown(), 'of a company that is gone').toEqual([10, '2 2 5 0 1 0']);
  RUL.push(trader);
  refresh();
  await page.getByLabelText('Компания').selectOptions('Все компании');
  // What is left of an overdue invoice is overdue, too.
  const { id } = INVOICES.find(({ st }) => st === 'overdue')!;
  xUpdate('invoice', id, { payAmt: 1_000_000, paid: dateStr(0) });
  refresh();
  // The counts now add up to 11 for ten invoices: the fourth rises from 0 to 1 and no other falls,
  // because a late invoice paid in part belongs to two groups.
  expect([shown()[1], $('[data-v=over] .cnt')!.textContent]).toEqual(['2 2 5 1 1 0', '2']);
  DB.reset();
});

test('who may not see the finances reads no figure of them; who may only look changes nothing', () => {
  // The role holds just while the tab is drawn. The checks afterwards read what was drawn under
  // it, so nothing may redraw the page in between.
  const look = (role: number, tab: string) => {
    XS.asRole = role;
    go('finance', tab);
    XS.asRole = null;
  };
  for (const tab of ['overview', 'payments', 'invoices', 'budgets', 'banks', 'docs', 'taxes']) {
    look(3, tab);
    expect(words($('#pane')!)).not.toMatch(/\d%|\d ₽|млн|СЧ-/);
    expect($$(':is(.page-head, #pane) .btn:enabled')).toEqual([]);
  }
  // This role does read the plan, but as plain text: no field, and no hint that it can be changed.
  look(4, 'budgets');
  expect(words($('#pane')!)).not.toContain('План можно изменить');
  expect(words($('.budgets')!)).toContain('240 000 000');
  expect($('.budgets input')).toBeNull();
});
