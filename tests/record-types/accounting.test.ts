/*
 * Checks how accounting records act on one another: cash orders on the journal and the cash
 * balance, journal entries on invoices, advance reports on their entries, and how assets and tax
 * forms change over time. Each test begins with the database reset to its initial data, and open
 * dialogs and messages are cleared afterwards. Changes are made either directly through the record
 * functions or, via act() and answer(), as a person would at the buttons. Several tests undo a
 * step or call restart(), to see that derived values agree with the stored records and not just
 * with what is in memory.
 */
import { afterEach, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { CASHOPS, type CashOrder, cashBal, type Invoice, JOURNAL, type JournalEntry, ME, TAXCAL, taxDeadlines } from '#data';
import { $, $$, closeModal, dateStr, fnum, MODALS, topModal } from '#kit';
import '#record-types/accounting/advance-report.ts';
import '#record-types/accounting/cash-order.ts';
import '#record-types/accounting/fixed-asset.ts';
import '#record-types/accounting/journal-entry.ts';
import '#record-types/accounting/tax-report.ts';
import '#record-types/finance/invoice.ts';
import '#record-types/staff/employee.ts';
import { DB, ENT, type Row, undo, undoByKey, xCheckOne, xCreate, xDelete, xDup, xGet, xLog, xNew, xSetStatus, xUpdate } from '#records';
import { restart } from '../records/restart.ts';
import { act, answer, offered, said } from './by-hand.ts';

beforeAll(() => DB.init());
beforeEach(async () => {
  // Balances and numbers in the tests are absolute, so they hold only if each test starts from the
  // same data.
  DB.reset();
  await DB.flush();
});
afterEach(() => {
  vi.useRealTimers();
  while (MODALS.length) closeModal(true);
  for (const el of $$('.toast')) el.remove();
});

/**
 * Makes an incoming order of 100.50 unless told otherwise. The kopecks are there on purpose, as
 * they would show up a balance that was rounded.
 */
const order = (values: Partial<CashOrder>): CashOrder =>
  xCreate('cashop', { kind: 'in', cp: 'Магазин', sum: 100.5, basis: 'Выручка', ...values }, { silent: true });

// The accounts follow from the kind, the payer and the basis: money from a courier or for cash on
// delivery settles a customer's debt (50/62), other income is revenue (50/90.01), money given on
// account goes to 71, and other expenses to 26.
test.each<[Partial<CashOrder>, string, string]>([
  [{ cp: 'Курьер Азиз Юлдошев' }, '50/62', 'Приход в кассу: Выручка'],
  [{ basis: 'Наложенный платёж, 9 доставок' }, '50/62', 'Приход в кассу: Наложенный платёж, 9 доставок'],
  [{}, '50/90.01', 'Приход в кассу: Выручка'],
  [{ kind: 'out', basis: 'Под отчёт, командировка' }, '71/50', 'Выдача из кассы: Под отчёт, командировка'],
  [{ kind: 'out', basis: 'Хозтовары для офиса' }, '26/50', 'Выдача из кассы: Хозтовары для офиса'],
])('a cash order %o is booked at once as %s', (values, accounts, desc) => {
  const before = cashBal();
  // Only the outgoing rows name a kind, so its mere presence means that the money leaves.
  const now = before + (values.kind ? -100.5 : 100.5);
  const r = order(values);
  const [entry] = JOURNAL;
  expect(entry).toMatchObject({ desc, date: r.date, sum: 100.5, src: 'Касса', biz: 'all', st: 'posted' });
  expect(`${entry.dt}/${entry.kt}`).toBe(accounts);
  expect(cashBal()).toBe(now);
  // Formatted numbers may have special spaces, which are made plain here before comparing.
  const balance = fnum(now, 2).replace(/\s/g, ' ');
  expect(said()[0]).toBe(`Ордер ${r.id} проведён, проводка ${entry.id} сформирована. В кассе ${balance} ₽`);

  xUpdate('cashop', r.id, { sum: 90.25 });
  // The entry follows its order: a corrected sum reaches the entry already made, and no second one
  // is needed.
  expect(entry.sum).toBe(90.25);

  act('cashop', r, 'Аннулировать');
  expect(cashBal()).toBe(before);
  undo();
  expect(xGet('cashop', r.id)!.st).toBe('done');
});

test('whoever keeps the cash desk is named as they are called by then', () => {
  xUpdate('employee', 'u37', { name: 'Елена Ветрова' });
  expect(order({}).who).toBe('Елена Ветрова');
});

test('incoming and outgoing orders are counted apart', () => {
  expect(['in', 'out', 'in'].map((kind) => order({ kind } as Partial<CashOrder>).id)).toEqual(['ПКО-312', 'РКО-209', 'ПКО-313']);
  // Emptied and refilled in place, because the other modules hold this same array. With no
  // incoming order left, their count starts again at 1, whatever the outgoing ones have reached.
  CASHOPS.splice(0, CASHOPS.length, ...CASHOPS.filter(({ kind }) => kind === 'out'));
  expect(order({}).id).toBe('ПКО-1');
});

test('the cash desk gives no more than it has, also by a copy', () => {
  // Submits the form on top and returns the error beneath its sum, if there is one.
  const save = () => {
    const form = topModal()!;
    $('[data-a=xSubmit].pri', form)!.click();
    return $('[data-wrap=sum] .fh', form)?.textContent?.replace(/\s/g, ' ');
  };
  order({ sum: 0.55 });
  xNew('cashop', { kind: 'out', cp: 'Склад', basis: 'Закупка', sum: 3_100_701 });
  // The desk starts with 3 100 700, and the order above adds 0.55, so a request for 3 100 701 is
  // 45 kopecks too much.
  expect(save()).toBe('В кассе только 3 100 700,55 ₽');
  closeModal(true);
  xNew('cashop', { kind: 'out', cp: 'Склад', basis: 'Закупка', sum: 2_000_000 });
  save();
  expect(CASHOPS[0]).toMatchObject({ id: 'РКО-209', sum: 2_000_000 });
  xDup('cashop', 'РКО-209');
  // The first 2 000 000 left 1 100 700.55, so a copy of that order no longer fits. Copying goes
  // through the same check as a new order.
  expect(save()).toBe('В кассе только 1 100 700,55 ₽');
  expect(cashBal()).toBe(1_100_700.55);
});

test('the cash desk never has less than nothing, whatever becomes of its orders', async () => {
  const [income, expense] = [order({ sum: 1_000_000 }), order({ kind: 'out', sum: 4_000_000 })];
  // 3 100 700 + 1 000 000 - 4 000 000.
  const left = 100_700;
  // Tries something forbidden and checks that the balance and both orders are as before and that
  // the message names the limit.
  const refused = (ask: () => unknown, there: string) => {
    ask();
    expect([cashBal(), income.st, expense.sum, said().at(-1)]).toEqual([left, 'done', 4_000_000, `В кассе только ${there} ₽`]);
  };
  const much = xCheckOne('cashop', expense as unknown as Row, ENT.cashop!.F.sum!, 4_100_701);
  // When an expense is edited, its own sum counts as available again: 100 700 + 4 000 000 = 4 100
  // 700.
  expect(much.replace(/\s/g, ' ')).toBe('В кассе только 4 100 700 ₽');
  refused(() => xUpdate('cashop', expense.id, { sum: 4_100_701 }), '4 100 700');
  // Lowering the income by 100 701 would leave the desk one rouble short; voiding or deleting it
  // would take away even more.
  refused(() => xUpdate('cashop', income.id, { sum: 899_299 }), '100 700');
  refused(() => act('cashop', income, 'Аннулировать'), '100 700');
  refused(() => xDelete('cashop', income.id), '100 700');

  xDelete('cashop', expense.id);
  xUpdate('cashop', income.id, { st: 'void' });
  expect(cashBal()).toBe(3_100_700);
  // Undoing must not bring the expense back: the income is void by now, and 3 100 700 can't cover
  // 4 000 000.
  undo();
  expect([cashBal(), xGet('cashop', expense.id)]).toEqual([3_100_700, null]);
  await restart();
  expect(cashBal()).toBe(3_100_700);
  xUpdate('cashop', income.id, { st: 'done' });
  await restart();
  expect(cashBal()).toBe(4_100_700);
});

describe('an invoice is paid by what the books have for it', () => {
  // One table at 1 000 without VAT, so the total is 1 000 and the payments below are easy to add
  // up.
  const invoice = (values: Partial<Invoice> = {}): Invoice =>
    xCreate('invoice', { cl: 'Velmora', vat: '0', lines: [{ n: 'Стол', q: 1, p: 1000 }], due: dateStr(5), st: 'wait', ...values });
  const entry = (inv: string, sum: number, values: Partial<JournalEntry> = {}): JournalEntry =>
    xCreate('jentry', { date: dateStr(-2), dt: '51', kt: '62', desc: 'Оплата', st: 'posted', inv, sum, ...values });
  // Looks the invoice up by id each time, so that the result is that of the current record also
  // after an undo or a restart.
  const state = ({ id }: Invoice) => {
    const { st, payAmt, paid } = xGet('invoice', id)!;
    return [st, payAmt, paid];
  };
  const open = ['wait', undefined, undefined];

  test('whatever becomes of the entries', async () => {
    const r = invoice();
    const first = entry(r.id, 400);
    expect(state(r)).toEqual(['part', 400, dateStr(-2)]);
    const second = entry(r.id, 600, { st: 'draft', date: dateStr(-1) });
    // A draft entry isn't money yet: neither the sum nor the date of payment moves until it is
    // posted.
    expect(state(r)).toEqual(['part', 400, dateStr(-2)]);
    xSetStatus('jentry', second.id, 'posted');
    expect(state(r)).toEqual(['paid', 1000, dateStr(-1)]);
    xUpdate('jentry', second.id, { sum: 500, date: dateStr(0) });
    // 400 + 500 = 900 is less than the total, so an invoice that was paid goes back to being paid
    // in part. The date is that of the latest posted entry.
    expect(state(r)).toEqual(['part', 900, dateStr(0)]);
    xDelete('jentry', second.id);
    expect(state(r)).toEqual(['part', 400, dateStr(-2)]);
    undo();
    await restart();
    expect(state(r)).toEqual(['part', 900, dateStr(0)]);
    for (const { id } of [first, second]) xUpdate('jentry', id, { st: 'storno' });
    // With both entries reversed, the amount and the date are absent again, not zero.
    expect(state(r)).toEqual(open);
  });

  test('beside payments that people enter', () => {
    const r = invoice();
    const booked = entry(r.id, 400);
    xUpdate('invoice', r.id, { payDay: dateStr(0), payNow: 600 });
    expect(state(r)).toEqual(['paid', 1000, dateStr(0)]);
    const check = (amount: number) => xCheckOne('invoice', r as unknown as Row, ENT.invoice!.F.payAmt!, amount);
    // What the journal has booked is the lower limit for the amount that people may enter: 400
    // passes, 399 doesn't.
    expect([check(400), check(399)]).toEqual(['', 'По проводкам уже поступило 400\u00a0₽']);
    xUpdate('jentry', booked.id, { st: 'storno' });
    // Reversing the entry takes away its 400 only; the 600 entered by hand stay.
    expect(state(r).slice(0, 2)).toEqual(['part', 600]);
  });

  test.each(['draft', 'cancel'] as const)('also one that was a %s when the money came', (st) => {
    const r = invoice({ st });
    entry(r.id, 400);
    // The money is recorded, but a draft or cancelled invoice keeps its status. Only when it is
    // made to wait for payment does the 400 turn it into a partly paid one.
    expect(state(r)).toEqual([st, 400, dateStr(-2)]);
    expect(String(ENT.invoice!.overview!(r as unknown as Row))).toContain('По счёту уже поступило 400');
    xUpdate('invoice', r.id, { st: 'draft' });
    xSetStatus('invoice', r.id, 'wait');
    expect(state(r)).toEqual(['part', 400, dateStr(-2)]);
  });

  test('also one that lay in the trash', () => {
    const r = invoice({ due: dateStr(-1) });
    xDelete('invoice', r.id);
    const booked = entry(r.id, 1000);
    undo();
    // The entry was made while the invoice was deleted, and yet it counts as soon as the invoice
    // is restored.
    expect(state(r)).toEqual(['paid', 1000, dateStr(-2)]);
    xDelete('jentry', booked.id);
    // Without the payment the status is worked out from the due date, which was yesterday, so it
    // becomes overdue, not waiting.
    expect(state(r)).toEqual(['overdue', undefined, undefined]);
  });
});

test('a reversed entry stays, beside the one that reverses it', () => {
  const r = xGet('jentry', 'БП-5118')!;
  act('jentry', r, 'Сторнировать');
  answer({ why: 'Ошибка в сумме' });
  expect(r.st).toBe('storno');
  expect(JOURNAL[0]).toMatchObject({
    id: 'БП-5122',
    desc: 'Сторно БП-5118: Ошибка в сумме',
    dt: '51',
    kt: '60',
    sum: 3_400_000,
    biz: 'cafe',
    st: 'posted',
  });
  // An entry can be reversed once; offering it again would book the reversal twice.
  expect(offered('jentry', r)).not.toContain('Сторнировать');
});

test('an approved advance report is booked once, also when undone, or reopened and approved again', async () => {
  const id = 'АО-077';
  const booked = () => JOURNAL.filter(({ desc }) => desc.startsWith('Авансовый отчёт'));
  const report = () => xGet('advrep', id)!;
  const approve = () => act('advrep', report(), 'Утвердить');
  approve();
  // The approval is undone and the data is reloaded before approving again, so a leftover entry
  // would show up as a second one below.
  undoByKey();
  expect(report().st).toBe('check');
  await restart();
  approve();
  expect(offered('advrep', report())).toEqual([]);
  expect(booked()).toMatchObject([{ dt: '26', kt: '71', sum: 162_400, st: 'posted' }]);

  xSetStatus('advrep', id, 'check');
  act('advrep', report(), 'Вернуть на доработку');
  answer({ why: 'Лишний чек' });
  xUpdate('advrep', id, { spent: 150_000 });
  act('advrep', report(), 'Отправить на проверку');
  approve();
  // The list must have exactly one element to match, so this also proves that the second approval
  // reused the entry and corrected its sum.
  expect(booked()).toMatchObject([{ sum: 150_000 }]);

  xUpdate('advrep', id, { spent: 140_000 });
  expect(booked()).toMatchObject([{ sum: 140_000 }]);

  // What was reversed is no longer in the books.
  xUpdate('jentry', booked()[0].id, { st: 'storno' });
  xSetStatus('advrep', id, 'check');
  approve();
  // A reversed entry isn't reused: a new posted one is added in front of it.
  expect(booked().map(({ st }) => st)).toEqual(['posted', 'storno']);
  const copy = xDup('advrep', id)!;
  expect(copy).toMatchObject({ st: 'check' });
  // A copy that kept the link would share the entry of the original, and approving it would change
  // the wrong one.
  expect(copy.entry).toBeUndefined();
});

test.each([
  [162_400, 'Возместить 12 400 ₽'],
  [149_000, 'Вернуть в кассу 1 000 ₽'],
  [150_000, 'Без остатка'],
])('of 150 000 given, %d were spent: %s', (spent, text) => {
  const { diff } = xCreate('advrep', { who: ME.name, issued: 150_000, spent, purp: 'Поездка' }, { silent: true });
  expect(String(ENT.advrep!.F.diff!.fmt!(diff, {})).replace(/\s/g, ' ')).toBe(text);
});

test('an asset loses its value month by month, down to nothing, or all at once', () => {
  const made = () => xCreate('fasset', { n: 'Сервер', loc: 'ЦОД', cost: 9_800_000, life: 60 });
  const r = made();
  // 9 800 000 / 60 months = 163 333.33, cut to whole roubles.
  expect(r).toMatchObject({ dep: 163_333, res: 9_800_000 });
  xUpdate('fasset', r.id, { cost: 400_000, life: 3 });
  // A new cost and life change the monthly amount, 400 000 / 3, but leave the remaining value
  // alone.
  expect(r).toMatchObject({ dep: 133_333, res: 9_800_000 });
  r.res = 200_000;
  // 200 000 - 133 333 = 66 667; the next month would go below zero, so the value stops at 0 and no
  // further depreciation is offered.
  for (const res of [66_667, 0]) {
    act('fasset', r, 'Начислить амортизацию');
    expect(r.res).toBe(res);
  }
  expect(offered('fasset', r)).toEqual(['Списать']);

  const lost = made();
  act('fasset', lost, 'Списать');
  answer({ why: 'Утрата' });
  expect(lost).toMatchObject({ st: 'off', res: 0 });
  expect(offered('fasset', lost)).toEqual([]);
});

test('a form is checked, sent and accepted; what comes late changes only what still waits for it', () => {
  vi.useFakeTimers();
  const [vat, wages] = ['tx1', 'tx2'].map((id) => xGet('taxrep', id)!);
  const [check, send] = ['Проверить с Mirel', 'Подписать УКЭП и отправить'];
  Object.assign(vat, { st: 'draft' });
  Object.assign(wages, { st: 'ready' });
  expect(offered('taxrep', vat)).not.toContain(send);
  act('taxrep', vat, check);
  act('taxrep', wages, check);
  act('taxrep', wages, send);
  vi.advanceTimersByTime(1000);
  // Both checks were still running when the wages form was sent. The late result makes the draft
  // ready, but must not set the sent form back to ready.
  expect([vat.st, wages.st]).toEqual(['ready', 'sent']);
  // Two checks were begun, yet only one reports: the other found its form already sent.
  expect(said().filter((text) => /расхождение 412 000 ₽|Ошибок не найдено/.test(text))).toHaveLength(1);
  undo();
  vi.advanceTimersByTime(5000);
  // Sending was undone, so the acceptance that was on its way finds nothing waiting for it.
  expect(wages.st).toBe('ready');
  act('taxrep', wages, send);
  vi.advanceTimersByTime(5000);
  expect([wages.st, offered('taxrep', wages)]).toEqual(['accepted', ['Скачать XML']]);
});

test('what is done with a form holds for its deadline; for the next one it begins anew', async () => {
  const on = async (day: string) => {
    // The clock is set before newDay(), which has to see the new date, and the flush waits until
    // its changes are stored.
    vi.setSystemTime(new Date(`${day}T10:00`));
    DB.newDay();
    await DB.flush();
  };
  // Only Date is faked, since storing and restarting need timers that run.
  vi.useFakeTimers({ toFake: ['Date'] });
  await on('2026-10-16');
  xUpdate('taxrep', 'tx1', { st: 'accepted', due: '20 окт' });
  await on('2026-10-19');
  await restart();
  // Although accepted, the form stays with its period until the deadline of 20 October has passed.
  expect(TAXCAL[0]).toMatchObject({ period: '3 квартал 2026', due: '20 окт', st: 'accepted' });
  await on('2026-10-27');
  expect(TAXCAL[0]).toMatchObject({ period: '4 квартал 2026', due: '25 янв 2027', st: 'draft' });
  expect(taxDeadlines()[1].slice(0, 2)).toEqual(['РСВ за год (6-НДФЛ до 25 февраля)', '25 января']);
  // What still has to be sent is overdue, and isn't taken for the next one.
  xUpdate('taxrep', 'tx1', { sum: 1_000_000, st: 'ready' });
  await on('2027-01-26');
  await restart();
  expect(TAXCAL[0]).toMatchObject({ period: '4 квартал 2026', st: 'ready', sum: 1_000_000 });
  // The general list of deadlines moves on by the calendar, even while the form itself is still
  // stuck in the overdue quarter.
  expect(taxDeadlines()[0]).toEqual(['Декларация по НДС за 1 квартал', '26 апреля', 'Готовится', expect.anything()]);
  expect(taxDeadlines()[1].slice(0, 2)).toEqual(['6-НДФЛ за год', '25 февраля']);
  xUpdate('taxrep', 'tx1', { st: 'accepted' });
  await on('2027-01-27');
  xLog('taxrep', 'tx1', 'Ждём сверку');
  DB.save('taxrep', 'tx1');
  expect(TAXCAL[0]).toMatchObject({ period: '1 квартал 2027', st: 'draft' });
  await on('2027-04-27');
  await restart();
  // A comment alone is no work on the form: the untouched draft moves on to the next quarter,
  // unlike the one that was ready and stayed.
  expect(TAXCAL[0].period, 'after a mere comment').toBe('2 квартал 2027');
});

test('the file of a form holds its texts, whatever characters they have', async () => {
  let file: Blob | undefined;
  // Catches the file where it would be offered for download, so that its contents can be read.
  vi.spyOn(URL, 'createObjectURL').mockImplementation((blob) => {
    file = blob as Blob;
    return '#';
  });
  const r = xCreate('taxrep', { form: 'НДС "уточнённая" <2>', period: "3 & 4 кв. '26", biz: 'Ёж & Ко', sum: 10.6 });
  act('taxrep', r, 'Скачать XML');
  // The file need not exist yet when the action returns, so this waits for it.
  await expect.poll(() => file).toBeDefined();
  // Reading it with a real XML parser shows whether quotes, angle brackets and ampersands were
  // escaped: unescaped, they would break the document or change the texts. The sum of 10.6 comes
  // out as 11, in whole roubles.
  const root = new DOMParser().parseFromString(await file!.text(), 'application/xml').documentElement;
  expect([root.getAttribute('form'), root.getAttribute('period'), ...[...root.children].map((el) => el.textContent)]).toEqual([
    r.form,
    r.period,
    'Ёж & Ко',
    '11',
  ]);
});
