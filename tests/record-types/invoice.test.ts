/*
 * Checks the money side of invoices: how the sum follows from lines and VAT, how payments move the
 * status, when an invoice is overdue, and what the transfer document locks. Most tests build an
 * invoice of 122 roubles with the invoice helper, pay it with pay, and read the record, its
 * history, the list views or the printed paper. Records stay in the shared INVOICES and DOCS lists
 * from test to test, while the clock is faked for each one. Undo is part of many scenarios,
 * because a payment changes several fields that have to return together.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CO, DOCS, INVOICES, type Invoice, isOverdue, type LineItem, owed } from '#data';
import { $, $$, addDays, closeModal, dateStr, S, today0 } from '#kit';
import '#record-types/crm/company.ts';
import '#record-types/documents/document.ts';
import '#record-types/finance/bank.ts';
import '#record-types/finance/invoice.ts';
import { xEsf } from '#record-types/finance/transfer-document.ts';
import { invoicePaper } from '#record-types/printing/invoice.ts';
import { invBankReq, invSeller } from '#record-types/printing/requisites.ts';
import { ENT, type FormState, type Row, undo, xCreate, xDelete, xDup, xEnter, xForm, xMeta, xRead, xSetStatus, xUpdate } from '#records';
import { LIVE_HOOKS } from '#shell';
import { said } from './by-hand.ts';

beforeEach(() => void vi.useFakeTimers());
// Real timers come back first, then open forms and the toast container are removed, so said and
// the selectors of the next test find nothing old.
afterEach(() => {
  vi.useRealTimers();
  while ($('.modal')) closeModal(true);
  $('.toasts')?.remove();
});

/**
 * Two pieces at 50 make 100, so 22% VAT on top gives the 122 that most expectations below rest on.
 */
const PAIR: LineItem[] = [{ n: 'Стол', q: 2, p: 50 }];
/**
 * Dated 30 days ago but due in five days, so the default invoice is waiting and not overdue. Tests
 * override just the fields they are about.
 */
const invoice = (values: Partial<Invoice> = {}): Invoice =>
  xCreate('invoice', { cl: CO[0].n, biz: 'retail', vat: '22', lines: PAIR, date: dateStr(-30), due: dateStr(5), st: 'wait', ...values });
/**
 * The amount in payNow is that of this one payment, not the total so far. By default it is the
 * whole sum, so on an invoice that is already partly paid a plain call would pay too much.
 */
const pay = (r: Invoice, payNow = r.sum, payDay = dateStr(0)) =>
  xSetStatus('invoice', r.id, 'paid', { skipNeed: true, extra: { payDay, payNow } });

// Rounding happens once, at the end. 2.5 × 33.33 is 83.325, and with 22% it is 101.6565, so
// 101.66. Three lines of 0.11 make 0.33 and 0.4026 with VAT, so 0.40; taxing each line would give
// 0.13 three times, which is 0.39.
test.each<[string, Partial<Invoice>, number]>([
  ['VAT comes on top', {}, 122],
  ['or is in the prices', { incl: true }, 100],
  ['or there is none', { vat: '0' }, 100],
  ['kopecks count', { lines: [{ n: 'Кабель, м', q: 2.5, p: 33.33 }] }, 101.66],
  ['the sum is taxed, not each line', { lines: Array(3).fill({ n: 'Болт', q: 1, p: 0.11 }) }, 0.4],
])('what has to be paid: %s', (_, values, sum) => {
  expect(invoice(values).sum).toBe(sum);
});

test('another rate or other lines give another sum; who keeps the prices with VAT pays the same', () => {
  const [r, incl] = [invoice(), invoice({ incl: true })];
  // With VAT on top 100 becomes 110, while prices that include it stay at 100 and just contain a
  // different share of tax. Doubling the lines then gives 200 plus 10%, which is 220.
  for (const { id } of [r, incl]) xUpdate('invoice', id, { vat: '10' });
  expect([r.sum, incl.sum]).toEqual([110, 100]);
  xUpdate('invoice', r.id, { lines: [...PAIR, ...PAIR] });
  expect(r.sum).toBe(220);
});

test('whoever is chosen to sell brings their VAT rate', () => {
  const form = xForm('invoice')!;
  const rates = ['Logistics', 'Café', 'Retail'].map((name) => {
    // The seller is picked through the real popup, since it is the choice in the form that has to
    // change the rate, before anything is saved.
    $('[data-fk=biz] .pick', form.root)!.click();
    $$('.pop [role=option]')
      .find((el) => el.textContent.includes(name))!
      .click();
    return xRead(form).vat;
  });
  expect(rates).toEqual(['0', '5', '22']);
});

test('an invoice is overdue from the day after its last one', () => {
  // The status is read after creation: a waiting invoice whose last day was yesterday is already
  // stored as overdue, one due today still waits, and a draft is left alone.
  const after = (days: number, st: Invoice['st'] = 'wait') => invoice({ due: dateStr(days), st }).st;
  expect([after(-1), after(0), after(-1, 'draft')]).toEqual(['overdue', 'wait', 'draft']);
  const late = invoice({ due: dateStr(-1), st: 'draft' });
  const sent = () => said().filter((text) => text.startsWith('Счёт отправлен')).length;
  // Sending a draft that is already late leads straight to 'overdue', but the message about
  // sending must still appear. A longer term then returns it to 'wait' without announcing it a
  // second time.
  xSetStatus('invoice', late.id, 'wait', { byHand: true });
  expect([late.st, sent()]).toEqual(['overdue', 1]);
  xEnter('invoice', late.id, { due: dateStr(3) }, () => 'Сохранено');
  expect([late.st, sent()], 'with a longer term').toEqual(['wait', 1]);

  // Nobody has to touch it: the day comes while the page is open.
  const [open, part] = [invoice({ due: dateStr(1) }), invoice({ due: dateStr(1) })];
  pay(part, 22);
  // Reads the filter of the 'over' view directly, because a part payment can be late without
  // having the status 'overdue'.
  const listed = () => [open, part].map((r) => ENT.invoice!.views.find(({ id }) => id === 'over')!.f!(r as unknown as Row));
  expect([open.st, listed()]).toEqual(['wait', [false, false]]);
  // Both invoices were due tomorrow, so two days on they are late. The hooks are run by hand here.
  // The untouched one changes its status, whereas the part payment keeps 'part' and is found
  // through the view alone.
  vi.setSystemTime(addDays(today0(), 2));
  for (const hook of LIVE_HOOKS) hook();
  expect([open.st, part.st, listed()]).toEqual(['overdue', 'part', [true, true]]);
});

test('the last day to pay isn’t before the invoice', () => {
  // The same day is allowed, and an empty object means that there are no errors.
  const check = (due: string) => ENT.invoice!.check!({ date: '10 мая 2026', due }, {} as FormState);
  expect([check('9 мая 2026'), check('10 мая 2026')]).toEqual([{ due: 'Срок оплаты раньше даты счёта' }, {}]);
});

test('numbers go on from the largest one', () => {
  // The number is the third part of the id and is compared as a number, as 9999 has to be followed
  // by 10000, which is five digits long and would sort before it as text.
  const largest = Math.max(...INVOICES.map(({ id }) => Number(id.split('-')[2])));
  expect(invoice().id).toBe(`СЧ-2026-${String(largest + 1).padStart(4, '0')}`);
  invoice({ id: 'СЧ-2026-9999' });
  expect(invoice().id).toBe('СЧ-2026-10000');
  INVOICES.splice(0, 2);
});

// The invoice is 122. A payment of 121 still counts as paid in full, 120 leaves it partly paid
// with 2 open, and 124 is paid with 2 too many. The last column is what the overview of the record
// keeps showing, empty when the difference is too small to mention.
test.each([
  [1, 'paid', 'Выставить УПД по счёту?', ''],
  [2, 'part', 'Оплачено частично: осталось 2 ₽', 'Оплачено 120 ₽, осталось 2 ₽'],
  [-2, 'paid', 'Оплачено больше счёта: лишние 2 ₽', 'Оплачено 124 ₽, лишние 2 ₽'],
])('a payment that lacks %i ₽', (lack, st, answer, lasting) => {
  const r = invoice();
  pay(r, r.sum - lack);
  vi.advanceTimersByTime(1000);
  expect(r.st).toBe(st);
  expect(said().slice(-2)).toContain(answer);
  const about = String(ENT.invoice!.overview!(r as unknown as Row)).replace(/\s/g, ' ');
  // Takes the text from the word up to the next tag, or an empty string when the overview has no
  // such phrase.
  expect(/Оплачено [^<]*/.exec(about)?.[0] ?? '').toBe(lasting);
  expect(S.events[0]).toMatchObject({ t: `Оплачен счёт ${r.id}`, ch: 'fin' });
});

test('a paid invoice gets one transfer document, with a number of its own', () => {
  // With a fixed random value both documents would draw the same number, so a different one has to
  // be found for the second. The known entry in third place shows that calling xEsf twice for an
  // invoice added just one document each time.
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
  const [first, second] = [invoice(), invoice()];
  for (const r of [first, second]) {
    pay(r);
    xEsf(r);
    xEsf(r);
  }
  vi.restoreAllMocks();
  expect(DOCS.slice(0, 3).map(({ id }) => id)).toEqual([second.esf, first.esf, 'ДГ-118']);
  expect(first.esf).not.toBe(second.esf);
  expect(DOCS[1]).toMatchObject({ cp: first.cl, type: 'УПД', st: 'sent', sum: 122, date: dateStr(0) });
});

test.each<[string, (r: Invoice) => unknown]>([
  ['whose payment is taken back', () => undo()],
  ['that is deleted', (r) => xDelete('invoice', r.id)],
])('an invoice %s gets no transfer document, though it was offered', (_, change) => {
  const documents = DOCS.length;
  const r = invoice();
  pay(r);
  // The offer appears after a delay. Its button outlives the change to the invoice, so pressing it
  // must look at the state of that moment and not at the one in which it was offered.
  vi.advanceTimersByTime(700);
  const accept = $('.toast:last-child button')!;
  expect(accept.textContent).toBe('Выставить');
  change(r);
  accept.click();
  expect([r.esf, DOCS.length]).toEqual([undefined, documents]);
});

test('what was said of a payment or a cancellation goes with it', () => {
  const r = invoice();
  pay(r, 50);
  undo();
  expect(r).toMatchObject({ st: 'wait' });
  xSetStatus('invoice', r.id, 'cancel', { skipNeed: true, extra: { cancelWhy: 'Клиент отказался' } });
  expect(r.cancelWhy).toBe('Клиент отказался');
  // Going back to a draft clears the reason for the cancellation, just as undo cleared the payment
  // day and amount before.
  xSetStatus('invoice', r.id, 'draft');
  expect([r.paid, r.payAmt, r.cancelWhy]).toEqual([undefined, undefined, undefined]);
});

test('what a part payment has left is still owed, and late after the last day', () => {
  const r = invoice({ due: dateStr(-1) });
  pay(r, 22);
  const state = () => [owed(r), isOverdue(r), ENT.invoice!.views.find(({ id }) => id === 'part')!.f!(r as unknown as Row)];
  // Finds the latest change of a field, as the newest entries of the history come first.
  const told = (field: string) => xMeta('invoice', r.id).h.find(({ f }) => f === field)!.to;
  expect(state()).toEqual([100, true, true]);
  expect([told('payAmt'), told('st')]).toEqual([expect.stringMatching(/^22/), 'Оплачен частично']);
  // Tags and all kinds of white space become single spaces, so a sentence spread over several
  // elements can be compared as one.
  const plain = (text: unknown) =>
    String(text)
      .replace(/<[^>]*>|\s/g, ' ')
      .replace(/ +/g, ' ');
  expect(plain(ENT.invoice!.overview!(r as unknown as Row))).toContain('К оплате 100 ₽');
  expect(plain(ENT.invoice!.sub!(r as unknown as Row))).toContain('осталось 100 ₽');
  expect(plain(invoicePaper(r))).toContain('Всего: 122 ₽ Оплачено: 22 ₽ Осталось оплатить: 100 ₽');
  // Correcting the amount to the full 122 also moves the status, without a separate status change.
  // Nothing is owed then, and the invoice leaves both views though its last day is past.
  xUpdate('invoice', r.id, { payAmt: 122 });
  expect(state()).toEqual([0, false, false]);
  expect(told('st')).toBe('Оплачен');
});

test('payments add up until all is paid, and each is taken back alone', () => {
  const r = invoice({ lines: [{ n: 'Стеллажи', q: 1, p: 9_800_000 }], vat: '0' });
  const state = () => [r.st, r.paid, r.payAmt];
  // The state after the first payment, to which each later undo has to return: day, amount and
  // status together.
  const first = ['part', dateStr(-3), 5_000_000];
  pay(r, 5_000_000, dateStr(-3));
  expect(state()).toEqual(first);
  xSetStatus('invoice', r.id, 'paid');
  // The form proposes what is left, 9,800,000 − 5,000,000 = 4,800,000. Accepting it stores the
  // total of both payments, not the last one.
  expect($<HTMLInputElement>('.modal [data-fk=payNow] input')!.value.replace(/\D/g, ''), 'what is still owed').toBe('4800000');
  $('.modal [data-a=xAskOk]')!.click();
  expect(state()).toEqual(['paid', dateStr(0), 9_800_000]);
  undo();
  expect(state()).toEqual(first);
  pay(r, 1_000_000);
  expect(state()).toEqual(['part', dateStr(0), 6_000_000]);
  // A further part payment leaves the status at 'part', so the newest history entry must be about
  // something else than a status change.
  expect(xMeta('invoice', r.id).h[0], 'the status is the same').not.toMatchObject({ f: 'st' });
  undo();
  expect(state()).toEqual(first);
});

test('with its transfer document, an invoice keeps its parties, goods and payment', () => {
  const r = invoice();
  pay(r);
  xEsf(r);
  // After the transfer document the payment can't be undone any more, and a message says so.
  // Deleting is blocked for the same reason, and the fields that the document repeats are locked
  // while a note can still be edited.
  undo();
  expect(r).toMatchObject({ st: 'paid', paid: dateStr(0) });
  expect(said().at(-1)).toBe('Уже не вернуть: Оплачен');
  expect((ENT.invoice!.noDelete as (r: Row) => boolean)(r as unknown as Row)).toBe(true);
  xForm('invoice', r.id);
  const open = $$('.modal [data-fk]:enabled').map(({ dataset }) => dataset.fk);
  expect(open).toEqual(expect.not.arrayContaining(['cl', 'biz', 'lines', 'vat']));
  expect(open).toContain('note');
});

test('no payment is dated in the future', () => {
  // The first field asked for when an invoice is paid is the day. Its check returns undefined for
  // today and a message for tomorrow.
  const [day] = ENT.invoice!.status!.need!.paid!.fields;
  const check = (days: number) => day.check!(dateStr(days) as never, {}, {} as FormState);
  expect([check(0), check(1)]).toEqual([undefined, 'Этот день ещё не наступил']);
});

test('a copy is a new draft over the same amount', () => {
  const r = invoice({ incl: true, vat: '10' });
  pay(r);
  xEsf(r);
  const copy = xDup('invoice', r.id) as unknown as Invoice;
  // The sum of 100 at 10% shows that the copy keeps prices with VAT included, or it would be 110.
  // The dates start from today, with ten days to pay.
  expect(copy).toMatchObject({ cl: r.cl, lines: PAIR, vat: '10', sum: 100, st: 'draft', date: dateStr(0), due: dateStr(10) });
  expect([copy.paid, copy.payAmt, copy.esf]).toEqual([undefined, undefined, undefined]);
});

test('the paper names the seller, its bank, the buyer and the sum', () => {
  const text = invoicePaper(invoice()).replace(/\s/g, ' ');
  for (const part of ['ООО «Тарвик Ритейл Рус»', '7704123450 / 770401001', '40702 810 4 3800 0123456', CO[0].n, 'Всего к оплате: 122 ₽'])
    expect(text).toContain(part);
});

test('each business sells as its own legal entity, or as the head company', () => {
  expect(invSeller('tech').slice(0, 2)).toEqual([
    ['Поставщик', 'ООО «Тарвик Ритейл Рус»'],
    ['ИНН / КПП', '7704123450 / 770401001'],
  ]);
  // Skips the name and the fourth-from-last entry's neighbours by position: the second entry holds
  // the tax numbers, the third is passed over and the rest is the bank.
  const [, numbers, , ...bank] = invSeller('logistics');
  expect(numbers).toEqual(['ИНН / КПП', '7726305189 / 772601001']);
  expect(bank).toEqual([
    ['Банк', 'АО «Т-Банк»'],
    ['БИК', '044525974'],
    ['Расчётный счёт', '40702 810 1 1000 0987654'],
  ]);
  expect(invBankReq('Банк ВТБ'), 'without an account there').toEqual([
    ['Банк', 'Банк ВТБ'],
    ['БИК', '044525187'],
  ]);
});
