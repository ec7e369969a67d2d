/*
 * Checks how payments move from creation through approval to execution, and which requisites,
 * accounts and payees are accepted. All timers are faked, because the bank's answers come after a
 * delay: a test creates a payment, advances the clock and then reads its status and the balance.
 * Large payments also put a request at the head of APPROVALS, and apprDone or settle decides it.
 * The rest calls the checks of the record definitions in ENT directly, without a form.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { APPROVALS, type Approval, BANKS, PAYMENTS, type Payment } from '#data';
import { $, $$, closeModal } from '#kit';
import '#record-types/approvals/approval.ts';
import { apprDone, settle } from '#record-types/approvals/decide.ts';
import '#record-types/finance/bank.ts';
import { payIsBank, payTo } from '#record-types/finance/payee.ts';
import '#record-types/finance/payment.ts';
import { paymentPaper } from '#record-types/printing/payment.ts';
import { ENT, type FormState, type Row, undo, xCheck, xCheckOne, xCreate, xDelete, xExtract, xForm } from '#records';
import { LIVE_HOOKS } from '#shell';
import { act, answer } from './by-hand.ts';

beforeEach(() => void vi.useFakeTimers());
// Dialogs stay in the page between tests and would be found by the next one's selectors, so they
// are closed here.
afterEach(() => {
  vi.useRealTimers();
  while ($('.modal')) closeModal(true);
});

const PAYEE = { to: 'ООО «Балтийский маяк»', bin: '7804125370', kpp: '780401001', iban: '40702810855000012847', bik: '044030653' };
/**
 * The default sum is one rouble below the million from which approval is needed, so a plain
 * payment() goes straight to the bank.
 */
const payment = (values: Partial<Payment> = {}): Payment =>
  xCreate('payment', { ...PAYEE, from: 'bk1', sum: 999_999, knp: '710', purp: 'Оплата по счёту № 7', ...values });
/**
 * The balance is read anew on each call, so a value taken earlier stays as it was for comparison.
 */
const money = (id = 'bk1') => BANKS.find((bank) => bank.id === id)!.bal;

test('a small payment leaves the account once the bank has executed it', () => {
  const before = money();
  const r = payment({ sum: 10.55 });
  // Being sent is not being paid: the balance stays untouched until the status becomes 'done'.
  vi.advanceTimersByTime(2500);
  expect([r.st, money()]).toEqual(['sent', before]);
  vi.advanceTimersByTime(60_000);
  expect([r.st, money()]).toEqual(['done', before - 10.55]);
});

test('a bank says how long ago its statement came', () => {
  const [bank] = BANKS;
  act('bank', bank, 'Обновить выписку');
  expect(bank.sync).toBe('только что');
  vi.advanceTimersByTime(7 * 60_000);
  // The hooks are run by hand to bring the label up to date with the clock, seven minutes on.
  for (const hook of LIVE_HOOKS) hook();
  expect(bank.sync).toBe('7 мин назад');
});

test('from a million on, a payment waits for its approval', () => {
  const before = money();
  // New requests go to the front, so the payment created last is the first in APPROVALS.
  const [good, bad] = [payment({ sum: 1_000_000 }), payment({ sum: 1_000_000 })];
  expect(APPROVALS.slice(0, 2).map(({ pay }) => pay)).toEqual([bad.id, good.id]);
  vi.advanceTimersByTime(5000);
  expect([good.st, bad.st, money()]).toEqual(['appr', 'appr', before]);
  // A decided request leaves the list, so index 0 means the bad payment here and the good one in
  // the next call. Swapping the two lines would swap the results.
  apprDone(APPROVALS[0].id, false);
  apprDone(APPROVALS[0].id, true);
  vi.advanceTimersByTime(5000);
  expect([good.st, bad.st, money()]).toEqual(['done', 'rej', before - 1_000_000]);
});

test('what is asked about a payment is its own: only the payment says how much, to whom and for which company', () => {
  const r = payment({ sum: 5_000_000 });
  const [request] = APPROVALS;
  xForm('approval', request.id);
  expect($$('.modal [data-fk]:enabled').map(({ dataset }) => dataset.fk)).toEqual(['due', 'why']);
  closeModal(true);
  // Gives the message for one field as if the value had been entered, or an empty string when it
  // is accepted. The request itself isn't changed.
  const wrong = (key: keyof Approval, value: unknown) => xCheckOne('approval', request as unknown as Row, ENT.approval!.F[key]!, value);
  expect([wrong('sum', 5000), wrong('type', 'Расход'), wrong('due', 'завтра')]).toEqual([
    'Это поле уже нельзя изменить',
    'Это поле уже нельзя изменить',
    '',
  ]);
  expect(request.sum).toBe(r.sum);
});

test('only a payment that never reaches the bank can be deleted', () => {
  // noDelete says what forbids deletion, so its answer is turned round.
  const canGo = (r: Payment) => !(ENT.payment!.noDelete as (r: Row) => boolean)(r as unknown as Row);
  const [small, large] = [payment(), payment({ sum: 1_000_000 })];
  expect([small, large].map(canGo)).toEqual([false, false]);
  // The large payment is refused and never leaves, so it may go. The small one is executed in the
  // meantime and has to stay.
  apprDone(APPROVALS[0].id, false);
  vi.advanceTimersByTime(5000);
  expect([small, large].map((r) => [r.st, canGo(r)])).toEqual([
    ['done', false],
    ['rej', true],
  ]);
});

test('a payment is executed although its account is gone, which comes back without that money', () => {
  const bank = xCreate('bank', { n: 'Точка', acc: '40702810855000012847', cur: 'RUB', sync: 'онлайн', bal: 1_000_000 });
  const r = payment({ from: bank.id, sum: 600_000.5 });
  // The account is deleted while the payment is still under way. Undo must not bring back the old
  // balance of 1 000 000 but the one less 600 000.5.
  xDelete('bank', bank.id);
  vi.advanceTimersByTime(5000);
  expect(r.st).toBe('done');
  undo();
  expect(money(bank.id)).toBe(399_999.5);
  // Half a rouble more than the account holds, so the bank refuses it and the balance stays.
  const second = payment({ from: bank.id, sum: 400_000 });
  vi.advanceTimersByTime(5000);
  expect([second.st, money(bank.id)], 'more than there is').toEqual(['rej', 399_999.5]);
});

test('what was sent stays: the purpose can be put right until the bank has executed it', () => {
  const { id } = payment();
  const open = () => {
    xForm('payment', id);
    // A form opened over another is the last child, so fields of dialogs beneath it aren't
    // counted.
    return $$('.modal:last-child [data-fk]:enabled').map(({ dataset }) => dataset.fk);
  };
  expect(open()).toEqual(['purp']);
  closeModal(true);
  vi.advanceTimersByTime(5000);
  expect(open()).toEqual([]);
});

test('an account pays no more than it holds, and nothing twice', () => {
  // Sums are formatted with spaces of another kind, which are made plain so that the messages can
  // be compared.
  const check = (sum?: number) => ENT.payment!.check!({ from: 'bk3', sum }, { mode: 'create' } as FormState)!.sum?.replace(/\s/g, ' ');
  // An empty sum is no matter for this check, and the exact balance may be spent.
  for (const sum of [undefined, money('bk3')]) expect(check(sum)).toBeUndefined();
  expect(check(money('bk3') + 0.01)).toBe('Недостаточно средств: на счёте 1 060 000 000 ₽');
  // Payments under way reserve their money: 1 060 000 000 − 1 000 000 000 − 500 000 leaves 59 500
  // 000. The message also changes, from what the account holds to what is free.
  for (const sum of [1_000_000_000, 500_000]) payment({ from: 'bk3', sum });
  expect(check(59_500_000)).toBeUndefined();
  expect(check(59_500_001)).toBe('Недостаточно средств: на счёте свободно 59 500 000 ₽, остальное ждёт других платежей');
  // The single request here is for the billion, as half a million needs none. Its refusal frees
  // that money, and only the 500 000 stays reserved.
  apprDone(APPROVALS[0].id, false);
  expect(check(1_059_500_000)).toBeUndefined();
});

test('a payment whose decision was handed on says who decides, and can be put into the queue again', () => {
  const r = payment({ sum: 2_000_000 });
  const about = () => String(ENT.payment!.overview!(r as unknown as Row));
  const again = ENT.payment!.acts!.find(({ l }) => l === 'Запросить решение снова')!;
  const isOffered = () => again.when!(r as unknown as Row);
  // Asking again makes sense only when no request is open, so the action appears once the decision
  // is handed on and goes when a new request is made.
  expect(isOffered()).toBe(false);
  settle(APPROVALS[0], 'del', 'Передано: Марина Горлицкая');
  expect(about()).toContain('Передано: Марина Горлицкая');
  expect(isOffered()).toBe(true);
  again.run!(r as unknown as Row);
  expect(isOffered()).toBe(false);
  apprDone(APPROVALS[0].id, true);
  vi.advanceTimersByTime(5000);
  expect(r.st).toBe('done');
});

// The currency code is the sixth to eighth digit, and spaces don't matter: 40702 810 means RUB, so
// USD is refused. A code can be refused without naming its currency, as with 826. The account that
// starts with letters has no such code and passes.
test.each([
  ['40702810855000012847', 'USD', 'В номере счёта код валюты 810, это RUB'],
  ['40702 643 8 5500 0012847', 'RUB', undefined],
  ['40702 840 2 0200 0112233', 'USD', undefined],
  ['40702 826 2 0200 0112233', 'EUR', 'В номере счёта код валюты 826'],
  ['IE07 IBKR 9310 0112 3456 78', 'USD', undefined],
])('account %s in %s', (acc, cur, message) => {
  expect(ENT.bank!.check!({ acc, cur }, {} as FormState)!.cur).toBe(message);
});

const TREASURY = '03100643000000018500';

// One field at a time is spoiled or replaced in requisites that otherwise fit together. The
// treasury account shows that the purpose code matters as well: it is refused under 710 and
// accepted under 911. Without a BIK the foreign account isn't checked against one.
test.each<[string, keyof Payment, Partial<Payment>, string]>([
  ['an account of another bank', 'iban', { bik: '044525225' }, 'не сходится с БИК'],
  ['a wrong BIK', 'bik', { bik: '054030653' }, 'БИК — 9 цифр'],
  ['a wrong КПП', 'kpp', { kpp: '78040100' }, 'КПП — 9 знаков'],
  ['a КПП in small letters', 'kpp', { kpp: '7804ab001' }, ''],
  ['the treasury for goods', 'iban', { iban: TREASURY }, 'только для налогов'],
  ['the treasury for taxes', 'iban', { iban: TREASURY, knp: '911' }, ''],
  ['an account abroad', 'iban', { iban: 'KZ86125KZT5004100100', bik: undefined }, ''],
])('requisites: %s', (_, key, values, message) => {
  const r = { ...PAYEE, knp: '710', ...values } as unknown as Row;
  const f = ENT.payment!.F[key]!;
  // An empty string would match any message, so the cases without an error are compared with a
  // pattern for nothing at all.
  expect(f.check!(r[key], r, {} as FormState) ?? '').toMatch(message || /^$/);
});

test('taxes are paid under their budget code', () => {
  const paper = (knp: string) => paymentPaper({ ...payment(), knp });
  expect(paper('911')).toContain('18201061201010000510');
  expect(paper('710')).not.toContain('КБК');
});

test('a payment is repeated in a form, and goes nowhere before that is sent', () => {
  const r = payment();
  const count = PAYMENTS.length;
  act('payment', r, 'Повторить платёж');
  // The action merely opens a filled form; the payment appears when answer() sends it.
  expect(PAYMENTS.length).toBe(count);
  answer();
  expect(PAYMENTS.length).toBe(count + 1);
  expect(PAYMENTS[0]).toMatchObject({ ...PAYEE, sum: r.sum, purp: r.purp, st: 'sent' });
  // slice(3) cuts off the prefix, and the repeated payment gets the next number instead of keeping
  // the old one.
  expect(PAYMENTS[0].id).toBe(`ПП-${Number(r.id.slice(3)) + 1}`);
});

test('a new bank account gets its balance with the first statement', () => {
  const r = xCreate('bank', { n: 'ВТБ', acc: '40702810855000012848', cur: 'RUB' });
  expect(r).toMatchObject({ bal: 0, sync: 'подключается…' });
  vi.advanceTimersByTime(2500);
  expect(r.sync).toBe('только что');
  // The exact balance isn't fixed here, just its lower bound and that it has no kopecks.
  expect(r.bal).toBeGreaterThanOrEqual(50_000_000);
  expect(Number.isInteger(r.bal)).toBe(true);
});

// A bank named beside a payee is passed over, wherever it stands, and a text that names nothing
// but a bank gives no payee. Straight quotes become «», and the name of an entrepreneur ends
// before the ИНН or the comma.
test.each([
  ['Счёт ООО «Ромашка», банк ПАО «Сбербанк»', 'ООО «Ромашка»'],
  ['Банк: АО "Т-Банк". Получатель: АО "Вектор Юг"', 'АО «Вектор Юг»'],
  ['Прошу оплатить ИП Лаптев Роман Игоревич ИНН 500100732259', 'ИП Лаптев Роман Игоревич'],
  ['ИП Лаптев Р. И., счёт в АО «Альфа-Банк»', 'ИП Лаптев Р. И.'],
  ['Оплатите ПАО «Сбербанк»', ''],
  ['Компания Вектор, оплата аренды', 'Вектор'],
])('the payee in "%s"', (text, payee) => {
  expect(payTo(text, xExtract(text).company)).toBe(payee);
});

test('banks are known by their names', () => {
  // The first four are banks. The others have the letters in another word or name a company that
  // is not the bank itself, so a search for the letters alone would be wrong.
  const names = ['Сбербанк', 'ПАО Сбербанк России', 'Т-Банк', 'Банк ВТБ', 'Банкетный зал', 'Сбербанк Лизинг', 'Рыбанк'];
  expect(names.filter(payIsBank)).toEqual(names.slice(0, 4));
});

test('the assistant fills the whole form from a letter', () => {
  const { ai, aiSample = '', fields } = ENT.payment!;
  // The account and the purpose code are set beforehand, and whatever the assistant finds is laid
  // over them.
  const values: Row = { from: 'bk1', knp: '710', ...ai!(xExtract(aiSample), aiSample) };
  expect(values).toMatchObject({ to: PAYEE.to, bin: PAYEE.bin, kpp: PAYEE.kpp, bik: PAYEE.bik, sum: 486_200 });
  const form: FormState = { t: 'payment', mode: 'create' };
  // Each filled field is checked by itself first, then the payment as a whole, where an empty
  // object means no errors.
  for (const f of fields) if (f.k in values) expect(xCheck(f, values[f.k], values, form), f.k).toBe('');
  expect(ENT.payment!.check!(values, form)).toEqual({});
});
