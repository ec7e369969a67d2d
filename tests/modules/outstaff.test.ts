/*
 * Follows shifts to the invoices of clients, the pay of workers and the timesheet. The demo data
 * are made once with the clock set, then reset before each test, and the expected sums rest on
 * them. Tests change records, wait for `drawn` where the table must follow, and read it through
 * `cells` or look at the records themselves.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { INVOICES, OS_SHIFTS, OS_WORKERS } from '#data';
import { $, $$, dateStr, sum, topModal } from '#kit';
import '#kit/styles.css';
import '#modules/outstaff/outstaff.ts';
import '#modules/styles.css';
import '#record-types/crm/company.ts';
import '#record-types/finance/invoice.ts';
import '#record-types/outstaffing/shift.ts';
import '#record-types/outstaffing/worker.ts';
import { DB, XS, xCreate, xMeta, xUpdate } from '#records';
import '#records/styles.css';
import { renewDemo } from '#records/storage/demo.ts';
import { go } from '#shell';
import '#shell/styles.css';
import { drawn } from '../page/drawn.ts';
import { words } from '../page/read.ts';
import { start } from '../page/start.ts';

beforeAll(async () => {
  await DB.init();
  // At noon all of last night's shifts are over.
  vi.setSystemTime(new Date().setHours(12));
  renewDemo();
  // Only the making of the data needs the set clock; the tests run on real time.
  vi.useRealTimers();
});

beforeEach(() => {
  DB.reset();
  start('outstaff');
});

afterEach(() => {
  XS.asRole = null;
});

const cells = () => $$('#view tbody tr').map((row) => $$('td', row).map(words));

test('a client pays for confirmed hours, once, at the rate of each order', async () => {
  // A second order of the same client at another rate. It has no shifts yet, so it adds nothing to
  // the first sums: 16 confirmed hours at 2100 make 33 600.
  const { id: ord } = xCreate('osorder', { cl: 'ТРЦ «Мальва»', rate: 9000, pay: 1000 });
  go('outstaff', 'billing');
  expect(cells()).toEqual([
    ['Tarvik Logistics', '45', '45', '103 500 ₽', '32 тыс ₽', 'Выставить'],
    ['ТРЦ «Мальва»', '32', '16', '33 600 ₽', '10 тыс ₽', 'Выставить'],
  ]);
  $$('[data-a=osBill]')[1].click();
  $('[data-a=xSubmit].pri', topModal()!)!.click();
  await drawn();
  expect(INVOICES[0]).toMatchObject({ cl: 'ТРЦ «Мальва»', biz: 'staff', lines: [{ q: 16, p: 2100 }] });
  // The hours remain in the table, but nothing is left to bill and the button is gone.
  expect(cells()[1].slice(1)).toEqual(['32', '16', '0 ₽', '10 тыс ₽', '']);

  // Confirms the other 16 finished hours. The sum is 33 600 again and not 67 200, because the
  // first 16 are on an invoice already.
  for (const { id } of OS_SHIFTS.filter(({ st, ok }) => st === 'done' && !ok)) xUpdate('osshift', id, { ok: true });
  await drawn();
  expect(cells()[1].slice(1)).toEqual(['32', '32', '33 600 ₽', '21 тыс ₽', 'Выставить']);

  // Two hours at 9000 add 18 000, so 51 600 is due. The fifth column grows by (9000 - 1000) × 2 =
  // 16 000, from 21 to 37 тыс. The invoice keeps one line for each rate.
  const { id } = xCreate('osshift', { ord, who: OS_WORKERS[1].n, date: dateStr(-1), from: '08:00', to: '10:00' });
  xUpdate('osshift', id, { st: 'done', ok: true });
  await drawn();
  expect(cells()[1].slice(1)).toEqual(['34', '34', '51 600 ₽', '37 тыс ₽', 'Выставить']);
  $$('[data-a=osBill]')[1].click();
  $('[data-a=xSubmit].pri', topModal()!)!.click();
  expect(INVOICES[0]).toMatchObject({
    sum: 51_600,
    lines: [
      { q: 2, p: 9000 },
      { q: 16, p: 2100 },
    ],
  });
});

test('all are paid what they were said to get, and only by who may do that', async () => {
  go('outstaff', 'billing');
  const [first, second] = OS_WORKERS;
  const pay = $('[data-a=osPayAll]')!;
  XS.asRole = 3;
  // The button was drawn before the role changed, so the right to pay has to be checked at the
  // click.
  pay.click();
  expect(topModal()).toBeUndefined();
  XS.asRole = null;

  pay.click();
  expect(words(topModal()!)).toContain('11 исполнителей, 2 118 600 ₽ на карты по СБП.');
  // Meanwhile one earns more, and another window pays somebody.
  first.earn += 1000;
  second.earn = 0;
  $('[data-a=confirmOk]')!.click();
  // The first worker got the sum that was named in the question and keeps the 1000 earned since.
  // The second, at zero by now, isn't paid again and gets no entry in the history.
  expect(sum(OS_WORKERS.map(({ earn }) => earn))).toBe(1000);
  expect(xMeta('osworker', first.id).h[0].text?.replace(/\s/g, ' ')).toBe('Выплачено 270 600 ₽');
  expect(xMeta('osworker', second.id).h[0].text).toBeUndefined();
  expect(first.hrs).toBe(164);
});

test('the timesheet shows the first shift of a day and adds up all, and the arrows lead through it', async () => {
  const [{ ord, who, date }] = OS_SHIFTS;
  // The same worker, order and day, two hours more: the cell still shows 9 ч, while the total
  // becomes 9 + 9 + 2 = 20 ч.
  const { id } = xCreate('osshift', { ord, who, date, from: '18:00', to: '20:00' });
  OS_SHIFTS.push(OS_SHIFTS.shift()!);
  xUpdate('osshift', id, { st: 'done' });
  go('outstaff', 'timesheet');
  // Who has come today depends on the time.
  expect(cells().map(([, , first, second, , total]) => [first, second, total])).toEqual([
    ['9 ч', '9 ч', '20 ч'],
    ['9 ч', '9 ч', '18 ч'],
    ['9 ч', 'Невыход', '9 ч'],
    ['8 ч', '8 ч', '16 ч'],
    ['8 ч', '8 ч', '16 ч'],
  ]);
  // Counts from 1, with two columns before the days, so cell 3 is the first day.
  const at = (row: number, cell: number) => $(`tbody tr:nth-child(${row}) td:nth-child(${cell}) button`);
  at(1, 3)!.focus();
  // Right leads to cell 4, the first Down to row 2, and the second to row 4: the focus passes over
  // row 3, where that day is 'Невыход'.
  await userEvent.keyboard('{ArrowRight}{ArrowDown}{ArrowDown}');
  expect(document.activeElement).toBe(at(4, 4));
});
