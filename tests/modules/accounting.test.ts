/*
 * Works through the pages of accounting as a user does, by the buttons in their rows, and checks
 * that bank lines, journal entries, invoices and the steps of the month's close agree. Matching a
 * bank line books an entry and marks the invoice; undoing, reversing or deleting takes that back
 * along the same links. Records are reset before each test, and the steps are refilled from a
 * copy. Where a day or a delay matters the clock is faked, and DB.newDay() is called after the
 * date has moved.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { ADVREPS, BANK_STMT, CLOSE_STEPS, INVOICES, JOURNAL, TAXCAL } from '#data';
import { $, $$, closeModal, dateStr, refill, topModal } from '#kit';
import '#modules/accounting/accounting.ts';
import '#modules/finance/finance.ts';
import '#record-types/accounting/advance-report.ts';
import '#record-types/accounting/cash-order.ts';
import '#record-types/accounting/fixed-asset.ts';
import '#record-types/accounting/journal-entry.ts';
import '#record-types/accounting/tax-report.ts';
import '#record-types/approvals/approval.ts';
import '#record-types/documents/document.ts';
import '#record-types/finance/bank.ts';
import '#record-types/finance/invoice.ts';
import '#record-types/finance/payment.ts';
import { DB, formOf, runAct, undo, undoByKey, XS, xDelete, xGet, xSet, xSetField, xUpdate } from '#records';
import { go, refresh } from '#shell';
import { words } from '../page/read.ts';
import { start } from '../page/start.ts';
import { restart } from '../records/restart.ts';

/**
 * The tests tick the steps in place, so their first state is copied before any test runs.
 */
const steps = structuredClone(CLOSE_STEPS);

beforeAll(() => DB.init());
beforeEach(async () => {
  DB.reset();
  // The reset is saved before the page starts, so that a later restart finds these records and not
  // those of the test before.
  await DB.flush();
  // Cloned again for each test, or the ticks of one would end up in the copy itself.
  refill(CLOSE_STEPS, structuredClone(steps));
  start('accounting', { cop: false });
});
afterEach(() => {
  // Set back even after a failed test: a stopped clock or a foreign role would upset the next
  // ones.
  vi.useRealTimers();
  XS.asRole = null;
});

const said = () => words($$('.toast p').at(-1));
/**
 * Takes the first row that contains the text, so the text has to tell it from those above.
 */
const row = (text: string) => $$('#view tbody tr').find((el) => words(el).includes(text))!;
const press = (text: string) => $('[data-a]', row(text))!.click();
/**
 * The label must match in full, but the result is the text of the whole tile, label and value run
 * together.
 */
const figure = (label: string) => words($$('.kpi').find((el) => words($('.label', el)) === label));

test('the overview tells what waits, and agrees with the finances', () => {
  const lines = () => $$('#view .panel:first-child .item b').map(words);
  expect(lines()).toEqual([
    '4 операции выписки не разнесены',
    '1 авансовый отчёт на проверке',
    `Ближайший срок: ${TAXCAL[0].form}`,
    '1 черновик проводки',
  ]);
  expect(figure('Дебиторская задолженность')).toBe('Дебиторская задолженность80,1 млн ₽ 2 просрочено');
  expect(figure('Деньги на счетах')).toBe('Деньги на счетах6,11 млрд ₽');
  // Settles the four lines one after another: the report, the bank lines, the advance report and
  // the draft. A deadline remains in any case, now the next one.
  xUpdate('taxrep', 'tx1', { st: 'accepted' });
  for (const line of BANK_STMT) line.st = 'match';
  ADVREPS.find(({ st }) => st === 'check')!.st = 'ok';
  JOURNAL[0].st = 'posted';
  // Some of these changes are made on the data itself, so the page is drawn again by hand.
  refresh();
  expect(lines()).toEqual([`Ближайший срок: ${TAXCAL[1].form}`]);
  go('finance', 'taxes');
  expect(words($$('#view .item')[0])).toMatch(/^Декларация по НДС .*Принята$/);
});

test.each([
  // A part of what the client owes, couriers' cash, and an invoice that the bank reports as paid in full.
  ['Lenorra', '51/62', 'part', '. Счёт СЧ-2026-0907 оплачен частично: осталось 24 000 000 ₽'],
  ['СБП и инкассация', '51/71', undefined, ''],
  ['СЧ-2026-0913', '51/62', 'paid', '. Счёт СЧ-2026-0913 отмечен оплаченным'],
])('the suggestion for %s is booked as %s', async (text, accounts, status, more) => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  // The second import brings the same lines again and must add none: the count stays at 7.
  for (let times = 0; times < 2; times++) {
    $('[data-a=accImport]')!.click();
    vi.advanceTimersByTime(1000);
  }
  expect([BANK_STMT.length, said()]).toEqual([7, 'Новых операций нет']);
  // The text of a case is either the other party or the document of the line. Couriers' cash has
  // no invoice, so no status is found for it.
  const { doc, sum } = BANK_STMT.find(({ cp, doc }) => [cp, doc].includes(text))!;
  press(text);
  const [entry] = JOURNAL;
  expect(entry).toMatchObject({ sum, st: 'posted', src: 'Банк' });
  expect(`${entry.dt}/${entry.kt}`).toBe(accounts);
  expect(INVOICES.find(({ id }) => id === doc)?.st).toBe(status);
  expect(said()).toBe(`Операция разнесена, проводка ${entry.id}${more}`);
  // However often the page is opened, the line is booked once.
  await restart();
  refresh();
  expect(words(row(text))).toContain(doc || entry.id);
  expect($('[data-a]', row(text))).toBeNull();
});

test('a wrong match is taken back at once, or later by reversing its entry: the client owes the money again', () => {
  const invoice = xGet('invoice', 'СЧ-2026-0912')!;
  // Makes the second line a suggestion for exactly this invoice and its full sum, so that the
  // match pays it off.
  BANK_STMT[1] = { ...BANK_STMT[1], doc: invoice.id, sum: invoice.sum, st: 'sugg' };
  go('accounting', 'bank');
  const match = () => press(invoice.id);
  match();
  expect(invoice.st).toBe('paid');
  undoByKey();
  expect([invoice.st, invoice.payAmt]).toEqual(['wait', undefined]);
  match();
  xUpdate('jentry', JOURNAL[0].id, { st: 'storno' });
  expect([invoice.st, invoice.payAmt]).toEqual(['wait', undefined]);
  refresh();
  expect($('[data-a=bsOk]', row(invoice.id))).not.toBeNull();
  xUpdate('invoice', invoice.id, { st: 'cancel' });
  match();
  // The money is counted, but a cancelled invoice doesn't become a paid one by it.
  expect([invoice.st, invoice.payAmt]).toEqual(['cancel', invoice.sum]);
  expect(said()).toContain(`Деньги учтены в счёте ${invoice.id}, его статус: Аннулирован`);
});

test('money that somebody has marked before counts once, and stands in the books from then on', () => {
  go('accounting', 'bank');
  const invoice = xGet('invoice', 'СЧ-2026-0907')!;
  const line = 20_000_000;
  const state = () => [invoice.st, invoice.payAmt];
  // Marks by hand the same 20 000 000 that the bank line brings. The match must recognise it and
  // leave payAmt there, not at 40 000 000.
  xUpdate('invoice', invoice.id, { payDay: dateStr(0), payNow: line });
  press(invoice.cl);
  expect([state(), said()]).toEqual([['part', line], expect.stringContaining('эта оплата уже отмечена')]);
  // A sum below what the entries have brought in is refused: 5 000 000 is less than the 20 000 000
  // booked.
  expect(xSetField('invoice', invoice.id, 'payAmt', 5_000_000)).toContain('По проводкам уже поступило');
  // Takes back the match, not the mark made by hand before it. The row has its button again for
  // the next press.
  undo();
  expect(state()).toEqual(['part', line]);
  press(invoice.cl);
  // Now the money belongs to the entry, so the reversal takes it away, the mark by hand included.
  xUpdate('jentry', JOURNAL[0].id, { st: 'storno' });
  expect(state()).toEqual(['overdue', undefined]);
});

test('a line of which nothing is known is matched once its entry is saved', () => {
  go('accounting', 'bank');
  press('Сбербанк');
  // Closing the form without saving leaves the line as it was. Only a saved entry, even a draft,
  // matches it.
  closeModal(true);
  expect(words(row('Сбербанк'))).toContain('не найден');
  press('Сбербанк');
  $('[data-a=xSubmit].pri', topModal()!)!.click();
  expect(JOURNAL[0]).toMatchObject({ dt: '26', kt: '51', sum: 12_400, src: 'Банк', st: 'draft' });
  expect(words(row('Сбербанк'))).toContain(JOURNAL[0].id);
  xDelete('jentry', JOURNAL[0].id);
  refresh();
  expect(words(row('Сбербанк'))).toContain('не найден');
});

test('the month is closed step by step', () => {
  go('accounting', 'close');
  const tick = (i: number) => $(`#step${i}`)!.click();
  tick(2);
  expect(said()).toBe('Готово. Людмила Прокопчук получит уведомление о шаге «Начислить амортизацию»');
  // Each step is ticked only if still open, since a click on a done one would open it again.
  for (const { i, d } of CLOSE_STEPS) if (!d) tick(i);
  expect([said(), $('#view .prog')!.classList.contains('ok')]).toEqual([
    'Месяц закрыт! ОПиУ и баланс сформированы',
    true,
  ]);
  tick(0);
  expect([said(), $('#view .prog')!.classList.contains('ok')]).toEqual(['Шаг снова открыт', false]);
});

test('ticked steps stay until the next month is closed, and a report that comes after them shows', async () => {
  // Moves the date, tells the records of the new day and opens the page anew. Returns the tick of
  // step 2 and its state, cut out of the row from "Готово" or "На" on.
  const openOn = (day: string) => {
    vi.setSystemTime(`${day}T12:00`);
    DB.newDay();
    go('accounting', 'close');
    return [CLOSE_STEPS[2].d, words($('#step2')!.closest('.item')).replace(/^.*(?=Готово|На)/, '')];
  };
  // Only the date is faked, as the restart needs timers that run.
  vi.useFakeTimers({ toFake: ['Date'] });
  openOn('2026-11-01');
  $('#step2')!.click();
  // The waiting report is settled first, or the step would show it instead of "Готово".
  xUpdate('advrep', ADVREPS.find(({ st }) => st === 'check')!.id, { st: 'ok' });
  await restart();
  expect(openOn('2026-11-10')).toEqual([true, 'Готово']);
  xUpdate('advrep', 'АО-074', { st: 'check' });
  expect(openOn('2026-11-10')).toEqual([true, 'На проверке: 1']);
  // The ticks last through the 10th and are gone on the 11th.
  expect(openOn('2026-11-11')[0]).toBe(false);
});

test('a payment of yesterday is one of yesterday, and comes no second time', async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'], now: new Date('2026-11-01T12:00') });
  DB.newDay();
  const load = () => {
    $('[data-a=accImport]')!.click();
    vi.advanceTimersByTime(1000);
  };
  load();
  press('Lenorra');
  vi.setSystemTime('2026-11-02T12:00');
  DB.newDay();
  // The same lines come again a day later and must be known by more than their distance from
  // today.
  load();
  expect([BANK_STMT.length, said()]).toEqual([7, 'Новых операций нет']);
  for (const text of ['СЧ-2026-0913', 'Lenorra']) expect(words(row(text))).toMatch(/^вчера/i);
  expect($('[data-a]', row('Lenorra'))).toBeNull();
});

test('Mirel names what is missing before the month can be closed', () => {
  // Half past midnight on the first: the month to close is October already, though in UTC it may
  // still be the day before.
  vi.useFakeTimers({ now: new Date('2026-11-01T00:30') });
  go('accounting', 'close');
  const check = () => {
    $('[data-a=accCheck]')!.click();
    vi.advanceTimersByTime(1000);
    return said();
  };
  expect(check()).toBe('Не закрыт 1 авансовый отчёт и не начислена амортизация за октябрь. Остальное готово');
  // With depreciation ticked that part drops out, and a second open report puts the sentence into
  // the plural.
  CLOSE_STEPS[4].d = true;
  xUpdate('advrep', 'АО-074', { st: 'check' });
  expect(check()).toBe('Не закрыты 2 авансовых отчёта. Остальное готово');
});

test('an account has the turnover of its own entries; drafts have none, and a reversal leaves no balance', () => {
  // The first cell must be the number exactly, or 62 could find 62.02. All but the last two
  // columns is cut off: debit and credit, each a sum or a dash.
  const of = (number: string) => {
    go('accounting', 'coa');
    return words($$('#view tbody tr').find((el) => words($('td', el)) === number)).replace(
      /^.*?(?=(—|[\d ]+₽) ?(—|[\d ]+₽)$)/,
      '',
    );
  };
  expect([of('62'), of('62.02')]).toEqual([
    expect.stringMatching(/9 800 000 ₽ ?—$/),
    expect.stringMatching(/— ?12 000 000 ₽$/),
  ]);
  // Once posted, the draft adds its 12 200 000 to the credit of 62.
  xUpdate('jentry', 'БП-5121', { st: 'posted' });
  expect(of('62')).toMatch(/9 800 000 ₽ ?12 200 000 ₽$/);
  runAct('jentry', { ...xGet('jentry', 'БП-5121')! }, 1);
  xSet(formOf(topModal()!)!, 'why', 'Не наш платёж');
  $('[data-a=xAskOk]', topModal()!)!.click();
  // The reversal books the sum on the other side and leaves the first entry in place: 9 800 000 +
  // 12 200 000 = 22 000 000 in debit, credit unchanged.
  expect(of('62')).toMatch(/22 000 000 ₽ ?12 200 000 ₽$/);
  // Nothing reverses an entry that only got the status.
  xUpdate('jentry', 'БП-5117', { st: 'storno' });
  // Here the entry itself stops counting: 22 000 000 less its 9 800 000 is 12 200 000.
  expect(of('62')).toMatch(/12 200 000 ₽ ?12 200 000 ₽$/);
});

test('who may only look changes nothing; who may not, reads nothing', () => {
  for (const tab of ['overview', 'bank', 'cash', 'assets', 'taxes', 'close', 'coa']) {
    // Level 4 may look but finds nothing to press or tick; level 3 finds no sums.
    XS.asRole = 4;
    go('accounting', tab);
    expect($$('#pane :is([data-a=bsOk], [data-a=bsNew], [type=checkbox][id^=step]:enabled)'), tab).toEqual([]);
    XS.asRole = 3;
    go('accounting', tab);
    expect(words($('#pane')), tab).not.toMatch(/\d ₽|млн/);
  }
});
