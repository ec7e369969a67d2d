/*
 * Acts as a business client in the portal: pays invoices, downloads papers, signs, writes tickets
 * and asks for another delivery time. Actions are run through use() and pay(); many finish later,
 * so the tests wait for a message and then look at the records, their history, AUDIT and NOTIFS.
 * Several tests change the persona midway, to see what others are told or barred from. The sums
 * start from one open invoice of 18 400 000 ₽.
 */
import { beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import { AUDIT, B2B, B2B_PAY, CL, clDebt, DOCS, NOTIFS, RUL, SUPPORT_AI, TICKETS } from '#data';
import { $, $$, A, closeDrawer, closeModal, DRAWER, dateStr, element, html, topModal } from '#kit';
import { b2bConfirm } from '#record-types/client/confirmation.ts';
import { DB, xCreate, xGet, xMeta, xNew, xUpdate } from '#records';
import { personaSet } from '#roles/switching/switch.ts';
import { go } from '#shell';
import { pause } from '../page/pause.ts';
import { words } from '../page/read.ts';
import { saved } from '../page/saved.ts';
import { answer, said } from '../record-types/by-hand.ts';
import { restart } from '../records/restart.ts';

const INVOICE = 'СЧ-2026-0912';

// Toasts are removed by hand, or said() could report those of the test before. The flush is
// awaited so that the writes of the reset are over before a test makes its own.
beforeEach(async () => {
  for (const el of $$('.toast')) el.remove();
  DB.reset();
  await DB.flush();
  personaSet('client', { silent: true });
});

/** Does what a button of the portal does. */
const use = (action: string, data: Record<string, string> = {}) => {
  // The button never enters the page: an action reads what it needs from the dataset. Its result
  // is handed back, so that a caller can wait for it.
  const button = element(html`<button></button>`);
  Object.assign(button.dataset, data);
  return A[action]!(button);
};
/** Opens the payment of an invoice and chooses a way. */
function pay(way: string, id = INVOICE): void {
  use('clPay', { id });
  // Choosing the way already starts the payment; nothing else has to be confirmed.
  $(`.modal [data-way="${way}"]`)!.click();
}
/**
 * Looks through all messages so far, not just the newest, so one that was there before satisfies
 * it at once.
 */
const until = (message: string) => expect.poll(() => said().join()).toContain(message);

/** What a paper says that is saved meanwhile. */
const paper = async (act: () => unknown): Promise<string> =>
  words(new DOMParser().parseFromString(await saved(act), 'text/html').body);

test('an invoice is paid once, however often that is asked for, and stays so', async () => {
  const debt = clDebt();
  // Both payments are begun before either is through. The first to arrive settles the invoice, and
  // the second must then fail instead of paying again.
  pay('карта');
  pay('банковский перевод');
  expect(said()).toEqual(['Платёж обрабатывается…', 'Ждём поступления: банк обработает платёж в течение часа']);
  // A payment under way doesn't lower the debt yet; that happens when it arrives.
  expect(clDebt()).toBe(debt);
  await until(`Счёт ${INVOICE} оплачен`);
  expect(AUDIT[0]).toMatchObject({ who: CL.contact, what: 'Клиент оплатил счёт' });
  await until('Платёж не прошёл');
  // Whoever works with finance is told of the payment, and the notice leads there.
  personaSet('cfo', { silent: true });
  const news = { t: `${CL.co} оплатил счёт ${INVOICE}`, route: 'finance' };
  expect(NOTIFS[0]).toMatchObject(news);
  // The risk manager reads finance, too, but has nothing to do with what Tarvik Retail sells.
  personaSet('trader', { silent: true });
  expect(NOTIFS).not.toContainEqual(expect.objectContaining(news));
  await restart();
  // Read after the restart, so the payment was kept with its day and its full sum.
  expect(xGet('invoice', INVOICE)).toMatchObject({ st: 'paid', paid: dateStr(0), payAmt: 18_400_000 });
  expect(clDebt()).toBe(debt - 18_400_000);
});

test('what the client has begun ends in the client’s name, and a supplier at the screen reads nothing of it', async () => {
  xNew('b2b', { lines: [{ n: 'Смарт-часы Fit 5', q: 2, p: 1 }] });
  answer();
  await pause();
  pay('карта');
  // The payment and the order are both unfinished when the persona changes. What they do later
  // must still be written under the client's name, and their messages must not appear to the
  // supplier.
  personaSet('supplier', { silent: true });
  await expect.poll(() => xGet('invoice', INVOICE)!.st).toBe('paid');
  expect([AUDIT[0].who, xMeta('invoice', INVOICE).h[0].who]).toEqual([CL.contact, CL.contact]);
  await expect.poll(() => B2B[0].st).toBe('conf');
  await DB.flush();
  // Neither the messages from before the change nor those that came due after it are on the
  // screen.
  expect(said()).toEqual([]);
});

test('an administrator who acts as the client answers for that, and not for what the manager does then', () => {
  // Signs in as the client on behalf of an administrator, with the persona to go back to.
  personaSet('client', { silent: true, imp: { by: 'Администратор', back: { persona: 'admin' } } });
  const { id } = xCreate('b2b', { lines: [{ n: 'Смарт-часы Fit 5', q: 2, p: 1 }], pay: B2B_PAY[0], addr: CL.addrs[0] });
  b2bConfirm(id);
  const marked = AUDIT.slice(0, 4).map(({ who, obj }) => [who, obj.includes('администратор')]);
  // Newest first: three entries of the manager from the confirmation, without the mark, and below
  // them the client's order, which names the administrator.
  expect(marked).toEqual([...Array(3).fill([CL.mgr, false]), [CL.contact, true]]);
});

test('what a part payment has left is what has to be paid', async () => {
  // The state says paid, yet just 18 000 000 of 18 400 000 came in, so 400 000 is still owed and
  // the invoice can be paid again.
  xUpdate('invoice', INVOICE, { st: 'paid', payNow: 18_000_000, payDay: dateStr(-1) });
  expect(clDebt()).toBe(400_000);
  use('clPay', { id: INVOICE });
  const dialog = words(topModal());
  expect(dialog).toContain('400 000 ₽ · оплатить до');
  // The tax is reckoned from the rest and not from the whole invoice: 400 000 × 22 / 122 = 72
  // 131.15.
  expect(dialog).toContain(`Оплата по счёту ${INVOICE}, в т.ч. НДС 72 131,15 ₽`);
  $('.modal [data-way="карта"]')!.click();
  await until('оплачен. Спасибо!');
  // The sum paid is the total of both payments, not the last one alone.
  expect(xGet('invoice', INVOICE)).toMatchObject({ st: 'paid', payAmt: 18_400_000 });
});

test('who closes the window right after paying has paid', () => {
  pay('карта');
  expect(xGet('invoice', INVOICE)!.st).toBe('wait');
  // The payment has to be finished within the event itself, as a closing window gives no time for
  // timers. Hence the state is checked at once, without waiting.
  dispatchEvent(new Event('beforeunload'));
  expect(xGet('invoice', INVOICE)!.st).toBe('paid');
});

test('an invoice that was annulled meanwhile takes no money', async () => {
  pay('QR по СБП');
  // Annulled between the beginning of the payment and its end, so the state has to be looked at
  // again when the money would arrive.
  xUpdate('invoice', INVOICE, { st: 'cancel' });
  await until('Платёж не прошёл');
  expect(xGet('invoice', INVOICE)).toMatchObject({ st: 'cancel' });
});

test('who only looks at the portal neither pays nor signs there, and sees no foreign invoice', () => {
  const foreign = xGet('invoice', 'СЧ-2026-0913')!;
  // An invoice of another company opens no dialog, even when its number is given directly.
  use('clPay', { id: foreign.id });
  expect(topModal()).toBeUndefined();
  personaSet('sales', { silent: true });
  for (const [action, id] of [
    ['clPay', INVOICE],
    ['clSign', CL.contract],
    ['clResched', 'B2B-2042'],
  ])
    use(action, { id });
  // Neither a dialog nor a drawer has opened for any of the three actions.
  expect([topModal(), DRAWER]).toEqual([undefined, undefined]);
  personaSet('owner', { silent: true });
  use('clPay', { id: INVOICE });
  expect(words(topModal())).toContain('Я оплатил');
});

test('a seller without КПП, in a bank that only the name is known of, is told without gaps', async () => {
  const [seller] = RUL;
  // The seller is shared data and changed in place, so a copy is needed to put it back.
  const before = { ...seller };
  Object.assign(seller, { kpp: '', bank: 'АО «Свой»' });
  const invoice = await paper(() => use('clInvDl', { id: INVOICE }));
  use('clPay', { id: INVOICE });
  const told = words(topModal());
  // Put back before the checks, so that a failing one doesn't leave the changed seller to the next
  // test.
  Object.assign(seller, before);
  for (const text of [invoice, told]) {
    expect(text).toContain('АО «Свой»');
    // Where a value is missing its label has to go too, both on the paper and in the dialog.
    expect(text).not.toMatch(/КПП|БИК|к\/с|Корр/);
  }
});

test('papers add up to the invoice, and to what is owed', async () => {
  // Two deliveries at 500 without tax make the 1 000 ₽ that the paper has to show.
  const { id } = xCreate('invoice', {
    cl: CL.co,
    biz: 'retail',
    vat: '0',
    st: 'wait',
    lines: [{ n: 'Доставка', q: 2, p: 500 }],
    due: dateStr(3),
  });
  const invoice = await paper(() => use('clInvDl', { id }));
  expect(said()).toEqual([`Файл «Счёт_${id}.html» сохранён в Загрузки`]);
  for (const part of [`${CL.legal}, ИНН ${CL.bin}`, 'к/с 30101810400000000225', 'Доставка', 'Итого: 1 000 ₽'])
    expect(invoice).toContain(part);
  use('clPay', { id });
  expect(words(topModal())).toContain(`Оплата по счёту ${id}, без НДС`);
  closeModal(true);

  // An annulled invoice over 7 ₽, which must not count in the statement below.
  xCreate('invoice', {
    cl: CL.co,
    biz: 'retail',
    vat: '0',
    st: 'cancel',
    lines: [{ n: 'Ошибка', q: 1, p: 7 }],
    due: dateStr(3),
  });
  use('clRecon');
  const act = await paper(() => answer());
  // What is owed is 18 400 000 of the open invoice and 1 000 of the new one. With the annulled one
  // it would be 18 401 007.
  for (const part of ['Задолженность на конец периода18 401 000 ₽', 'Итого: 42 101 000 ₽']) expect(act).toContain(part);
  await until('Акт_сверки_Velmora_Home.html');
  await until('Акт сверки подписан');
  expect(await paper(() => use('clPrice'))).toContain('EL-1188 Смарт-часы Fit 5');
});

test('the contract is signed once, with a key that the PIN opens', async () => {
  use('clSign', { id: CL.contract });
  const [ok] = $$('.modal [data-a=clSignOk]');
  // Pressed without a PIN first: the dialog stays open and asks for it.
  ok.click();
  await expect.poll(() => words(topModal())).toContain('Введите ПИН-код');
  $<HTMLInputElement>('.modal #pin')!.value = '4321';
  ok.click();
  await until('вступил в силу');
  expect(DOCS.find(({ id }) => id === CL.contract)!.st).toBe('signed');
  // The history of a record has its newest entry first.
  expect(xMeta('doc', CL.contract).h[0].text).toBe(`Подписан УКЭП клиентом: ${CL.contact}, ${CL.co}`);
  await pause();
  // A contract that is signed opens no dialog any more, just a message.
  use('clSign', { id: CL.contract });
  expect([topModal(), said().at(-1)]).toEqual([undefined, 'Договор уже подписан']);
});

test('the client signs for the goods that have come; the paper stays in the documents', async () => {
  // Draws the documents anew and picks the entries with this paper's number, as the list is made
  // when the page is drawn.
  const papers = () => {
    go('client', 'docs');
    return $$('#view .item')
      .map(words)
      .filter((text) => text.includes('184512'));
  };
  expect(papers()).toEqual([expect.stringContaining('ждёт вашей подписи УКЭП')]);
  use('clSign', { id: 'РТ-3303' });
  $<HTMLInputElement>('.modal #pin')!.value = '4321';
  $('.modal [data-a=clSignOk]')!.click();
  await until('УПД № 184512 подписан');
  expect(xGet('sale', 'РТ-3303')).toMatchObject({ edo: 'sign', st: 'done' });
  // Still exactly one entry: signing changes its state, and neither removes nor doubles it.
  expect(papers()).toEqual([expect.stringContaining('УПД подписан в Контур.Диадоке')]);

  // A paid invoice has its document once the goods have left.
  const ofInvoice = () => $$('#view .item').filter((el) => words(el).includes(INVOICE)).length;
  xUpdate('invoice', INVOICE, { st: 'paid' });
  // Ties the order to the paid invoice. While the order hasn't left, the invoice has no document;
  // with the state ship it gets one.
  B2B.find(({ id }) => id === 'B2B-2043')!.inv = INVOICE;
  go('client', 'docs');
  expect(ofInvoice()).toBe(0);
  xUpdate('b2b', 'B2B-2043', { st: 'ship' });
  go('client', 'docs');
  expect(ofInvoice()).toBe(1);
});

test('a ticket reaches the manager; the client reads all of it but the notes, and answers until it is closed', async () => {
  use('clTicket');
  answer({ subj: 'Царапины', order: 'B2B-2039', topic: 'Брак или недовложение', text: 'На двух коробках' });
  const [r] = TICKETS;
  // The chosen topic gives the high priority and the tag, and the order's number is added to the
  // text of the message.
  expect(r).toMatchObject({
    cust: CL.co,
    pri: 'high',
    who: CL.mgr,
    tags: ['брак'],
    msgs: [['c', 'На двух коробках (заказ B2B-2039)']],
  });

  // The third value marks a note among colleagues, which the client must not see; the second
  // message is an ordinary answer.
  r.msgs.push(['me', 'Скидку не давать', 'note'], ['me', 'Заменим']);
  await pause();
  use('clTkOpen', { id: r.id });
  expect([words(DRAWER), words(DRAWER).includes('Скидку')]).toEqual([expect.stringContaining('Заменим'), false]);
  const write = (text: string) => {
    $<HTMLTextAreaElement>('textarea', DRAWER)!.value = text;
    $('[data-a=clTkSend]', DRAWER)!.click();
  };
  // Blanks alone are not sent.
  write('  ');
  write('Спасибо');
  await restart();
  // Fetched again, since r was taken before the restart.
  const now = xGet('ticket', r.id)!;
  // Four messages: the first one, the note, the answer and the thanks. The blank one would have
  // made five.
  expect([now.msgs.length, now.msgs.at(-1), now.st]).toEqual([4, ['c', 'Спасибо'], 'open']);
  xUpdate('ticket', r.id, { st: 'closed' });
  // The drawer was opened before the ticket was closed, so sending itself has to look at the
  // state.
  write('Ещё одно');
  expect([now.msgs.length, words(DRAWER)]).toEqual([4, expect.stringContaining('Обращение закрыто')]);

  closeDrawer();
  use('clTkOpen', { id: TICKETS.find(({ who }) => who === SUPPORT_AI)!.id });
  expect(DRAWER).toBeUndefined();
});

test('another time of delivery is asked for, not set', async () => {
  const { date, slot } = xGet('b2b', 'B2B-2043')!;
  use('clResched', { id: 'B2B-2043' });
  answer({ slot: '15:00–18:00' });
  // Comments have their newest at the end, unlike the history.
  expect(xMeta('b2b', 'B2B-2043').c.at(-1)).toMatchObject({
    who: CL.contact,
    text: expect.stringContaining(', 15:00–18:00'),
  });
  // The wish is a comment to the order; its date and slot stay as they were.
  expect(xGet('b2b', 'B2B-2043')).toMatchObject({ date, slot });
  use('clResched', { id: 'B2B-2042' });
  // Confirmed without choosing another time, which leaves the dialog open with a hint.
  answer();
  expect(words(topModal())).toContain('Доставка и так назначена на это время');
  // The order is delivered while the dialog is still open, so the state has to be checked when the
  // form is sent, too.
  xUpdate('b2b', 'B2B-2042', { st: 'done' });
  answer({ slot: '15:00–18:00' });
  expect(said().at(-1)).toBe('Заказ B2B-2042 уже доставлен или отменён');
  personaSet('sales', { silent: true });
  // The newest notice is about B2B-2043, as the attempts for B2B-2042 led to no request.
  expect(NOTIFS[0].t).toBe(`${CL.co} просит перенести доставку B2B-2043`);
});
