/*
 * Checks what clients owe in three places that have to agree: the settlement table, the act of
 * reconciliation and the screen. Most tests add invoices for a client of their own with `invoice`
 * and read the one row or act that results. Where a result depends on the calendar, the date is
 * fixed first, and the clock is put back after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { AGREES, AUDIT, INVOICES, type Invoice } from '#data';
import { $$, dateStr, element, html, run } from '#kit';
import '#record-types/index.ts';
import { trCredit } from '#trade/agreements/credit.ts';
import '#trade/index.ts';
import { reconcile } from '#trade/settlements/reconciliation.ts';
import { trSettle } from '#trade/settlements/settle.ts';
import { figures, words } from '../page/read.ts';
import { saved } from '../page/saved.ts';
import { start } from '../page/start.ts';
import { said } from '../record-types/by-hand.ts';
import '../records/anew.ts';

afterEach(() => void vi.useRealTimers());

/**
 * No other invoices are expected under this name, so its row shows just what a test has added.
 */
const CLIENT = 'Новый клиент';
let number = 0;

/** Puts an invoice into the table as it stands after all that has happened to it. */
function invoice(sum: number, due: number, more: Partial<Invoice> = {}): void {
  // An existing invoice supplies the fields that don't matter here. `payAmt` is cleared so that no
  // payment is carried over, and `more` has the last word.
  const [known] = INVOICES;
  const made: Invoice = {
    ...known,
    id: `СЧ-9${number++}`,
    cl: CLIENT,
    sum,
    date: dateStr(due - 10),
    due: dateStr(due),
    st: 'wait',
    payAmt: undefined,
  };
  INVOICES.push({ ...made, ...more });
}
const row = () => trSettle().find(({ cp }) => cp === CLIENT);

// Each open amount is a different power of ten, so every digit of a total tells which invoice is
// in it. Due today is still in time; 1 and 15 days late share the first group (110), 16 days
// starts the second, 60 is in the third and 61 in the last.
test('debts are sorted by how long they are overdue; a part payment leaves the rest', async () => {
  invoice(1, 0);
  invoice(10, -1);
  invoice(100, -15);
  invoice(1000, -16);
  invoice(10_000, -60);
  // Of 300 000, 200 000 are paid, so 100 000 count as late.
  invoice(300_000, -61, { st: 'part', payAmt: 200_000, paid: dateStr(-50) });
  invoice(5_000_000, -70, { st: 'paid', payAmt: 5_000_000, paid: dateStr(-69) });
  expect(row()).toEqual({
    cp: CLIENT,
    debt: 111_111,
    lim: 0,
    inTime: 1,
    over: 111_110,
    late: [110, 1000, 10_000, 100_000],
    block: true,
  });
});

test('a client whose only invoice is a draft or annulled has no row', () => {
  invoice(100, 5, { st: 'draft' });
  invoice(100, 5, { st: 'cancel' });
  expect(row()).toBeUndefined();
});

test('the act of a client agrees with the settlements, also about what is older than this year', () => {
  // Just the date is replaced; timers go on running. Dates without a year are then those of 2026.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-10T12:00') });
  const day = (date: string) => ({ date, due: date });
  // Paid before the year began, so it is in neither the lines nor the opening balance. The next
  // one was paid in January and was therefore still owed on 1 January.
  invoice(100, 0, { ...day('5 ноя 2025'), st: 'paid', payAmt: 100, paid: '20 дек 2025' });
  invoice(1000, 0, { ...day('6 ноя 2025'), st: 'paid', payAmt: 1000, paid: '14 янв' });
  invoice(10_000, 0, { ...day('7 ноя 2025'), st: 'overdue' });
  invoice(50_000, 0, { ...day('1 фев'), st: 'part', payAmt: 20_000, paid: '9 фев' });
  invoice(700_000, 0, { ...day('2 фев'), st: 'draft' });
  invoice(7_000_000, 0, { ...day('3 фев'), st: 'cancel' });
  const { lines, ...sums } = reconcile(CLIENT);
  // The number of the invoice is cut off, and special spaces become plain ones, so that the texts
  // can be compared.
  expect(lines.map(({ n, p }) => [n.replace(/^Счёт \S+ от /, '').replace(/\s/g, ' '), p])).toEqual([
    ['6 ноя 2025, остаток на 1 января (оплачен)', 1000],
    ['7 ноя 2025, остаток на 1 января', 10_000],
    ['1 фев (оплачено 20 000 ₽)', 50_000],
  ]);
  // Opening is 1000 + 10 000. This year adds 50 000 and brings payments of 1000 + 20 000, so 11
  // 000 + 50 000 − 21 000 = 40 000 remain.
  expect(sums).toEqual({ opening: 11_000, debit: 50_000, credit: 21_000, balance: 40_000 });
  for (const { cp } of trSettle()) expect(reconcile(cp).balance, cp).toBe(trCredit(cp).debt);
});

test('an act names the companies that have billed the client', async () => {
  invoice(100, 5);
  invoice(50, 5, { biz: 'logistics' });
  // The action reads the client from the element it is given, as it would from the pressed button.
  const act = await saved(() => run('trRecon', element(html`<i data-cp="${CLIENT}"></i>`)));
  expect(act).toContain('ООО «Тарвик Ритейл Рус», ИНН 7704123450, КПП 770401001; ООО «Тарвик Логистик Рус»');
  expect(act).toContain('Сальдо в пользу Tarvik Retail, Tarvik Logistics');
});

// The months that are over count: nine at the end of October. In January none of the new year is,
// and the act still covers one.
test.each([
  ['2027-01-15', 'Акты сверки за 1 месяц отправлены'],
  ['2026-10-29', 'Акты сверки за 9 месяцев отправлены'],
])('on %s, acts for all clients are made, and only those', (now, message) => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${now}T12:00`) });
  const before = AUDIT.length;
  run('trReconAll');
  // New entries stand at the front of the log, so its growth tells how many to take.
  const entries = AUDIT.slice(0, AUDIT.length - before).filter(({ what }) => what === 'Сформировал акт сверки');
  expect(entries.map(({ obj }) => obj).sort()).toEqual(
    trSettle()
      .map(({ cp }) => cp)
      .sort(),
  );
  expect(said().at(-1)).toBe(`${message} ${entries.length} контрагентам через ЭДО`);
});

test('the screen adds up what the clients owe, and names the blocked ones first', async () => {
  start('trade', { tab: 'settle' });
  await expect.poll(figures).toEqual(['80,1 млн ₽', '51,9 млн ₽', '0 ₽', '22 дн.']);
  const lines = $$('#view tbody tr').map(words);
  // Blocked clients come before larger debts: 7.9 million stands above 18.4. The two blocked ones
  // add up to the 51.9 million in the figures.
  expect(lines.slice(0, 3)).toEqual([
    expect.stringMatching(`^${AGREES[2].cp}.*44 млн.*Просрочка`),
    expect.stringMatching(`^${AGREES[3].cp}.*7,9 млн.*Просрочка`),
    expect.stringMatching(`^${AGREES[0].cp}.*18,4 млн.*В лимите`),
  ]);
});
