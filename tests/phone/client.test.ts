/*
 * Follows a client's work on the phone, from the catalog and cart through orders, deliveries,
 * invoices and contract to problems and the manager. Presses are made on the drawn rows, and the
 * results are read from the screen, the cart in S and the shared records such as B2B and TICKETS.
 * Several tests also look at the desktop cabinet, which has to show the same cart and debt. Where
 * a record is changed directly while its screen is open, mRender is called before reading the
 * screen.
 */
import { beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import '../records/anew.ts';
import { B2B, CL, clDebt, DOCS, SKUS, TICKETS } from '#data';
import { $, $$, closeModal, DRAWER, dateStr, S, topModal } from '#kit';
import { mBack, mgo } from '#phone/shell/navigation.ts';
import { mRender } from '#phone/shell/render.ts';
import { addMessage } from '#record-types/support/talk.ts';
import { formOf, xCreate, xGet, xSet, xUpdate } from '#records';
import { personaSet } from '#roles/switching/switch.ts';
import { go } from '#shell';
import { drawn } from '../page/drawn.ts';
import { pause } from '../page/pause.ts';
import { text, words } from '../page/read.ts';
import { start } from '../page/start.ts';
import { act, answer, said } from '../record-types/by-hand.ts';
import { keepCart } from '../roles/cart.ts';

// Toasts and cart are cleared because tests compare them whole: the first one expects no toast at
// all from its presses.
beforeEach(() => {
  for (const el of $$('.toast')) el.remove();
  personaSet('client', { silent: true });
  start('client', { device: 'mobile' });
  keepCart({});
});

/**
 * The first row that contains the text is taken, so the text must be one that no earlier row has.
 */
const row = (about: string) => $$('.m-body .item').find((el) => words(el).includes(about))!;
/**
 * A button's title goes before its text, so buttons that show a sign or a number can be pressed by
 * names such as "Больше".
 */
const press = (about: string, label: string) =>
  $$('button', row(about))
    .find((el) => (el.title || words(el)) === label)!
    .click();
const foot = () => text('.m-foot');

test('each press counts in the cart, which is that of the cabinet', () => {
  mgo('k_cat');
  const watch = 'Смарт-часы Fit 5';
  press(watch, '10');
  for (let i = 0; i < 3; i++) press(watch, 'Больше');
  // The press on "10" and three on "Больше" make 13, and 13 × 37 190 = 483 470.
  expect([foot(), said()]).toEqual([expect.stringContaining('1 позиция · 13 шт. 483 470 ₽'), []]);
  press('Наушники TWS', '10');
  for (let i = 0; i < 13; i++) press(watch, 'Меньше');
  // Thirteen presses down from 13 reach zero, and the product then leaves the cart altogether
  // instead of staying with a quantity of 0.
  expect([S.cart, words(row(watch))]).toEqual([{ 'EL-1042': 10 }, `${watch} 37 190 ₽ · в наличии 10`]);
  start('client', { device: 'desktop', tab: 'catalog' });
  expect([text('.cart b'), text('.cart .value')]).toEqual(['1 позиция, 10 шт.', '232 400 ₽']);
});

test('a product is there once, however many warehouses keep it, and what isn’t sold any more costs nothing', async () => {
  // The same product under another article and in another warehouse; in the catalog both must
  // become one entry.
  xCreate('sku', { ...SKUS.find(({ sku }) => sku === 'EL-1042')!, sku: 'EL-1043', wh: 'Казань', qty: 8 });
  mgo('k_cat');
  $('[data-a=clCat][data-v="Электроника"]')!.click();
  await drawn();
  expect($$('.m-product b').filter((el) => words(el).startsWith('Наушники'))).toHaveLength(1);
  keepCart({ 'XX-9999': 4, 'EL-1042': 2 });
  // The unknown article counts neither as a position nor in the sum: 2 × 23 240 = 46 480. When it
  // is alone, the foot disappears although the cart isn't empty.
  expect(foot()).toContain('1 позиция · 2 шт. 46 480 ₽');
  keepCart({ 'XX-9999': 4 });
  expect(foot()).toBeUndefined();
});

test('an order leads to its card and empties the cart; one that isn’t sent leaves it as it was', async () => {
  mgo('k_cat');
  keepCart({ 'EL-1188': 30 });
  $('[data-a=clCheckout]')!.click();
  // Closing the form by its header is the way of not sending, and the 30 pieces have to stay in
  // the cart.
  topModal()!.querySelector<HTMLElement>('header button')!.click();
  expect([topModal(), S.cart]).toEqual([undefined, { 'EL-1188': 30 }]);
  await pause();
  $('[data-a=clCheckout]')!.click();
  answer();
  const [order] = B2B;
  // 30 × 37 190 = 1 115 700. The new order is the first in B2B.
  expect([order.sum, S.m.screen, S.m.p, S.cart]).toEqual([1_115_700, 'xd', `b2b|${order.id}`, {}]);
  expect(said()).toEqual(['Заказ создан']);
  mBack();
  // Back from the card is the catalog, not the form that was already sent.
  expect([S.m.screen, foot()]).toEqual(['k_cat', undefined]);
  // The order is confirmed some time after it is sent, so this is awaited before its invoice is
  // looked for.
  await expect.poll(() => order.st).toBe('conf');
  mgo('k_inv');
  expect(words(row(order.inv!))).toContain('1 115 700 ₽');
});

test('who was interrupted goes on with the order, whatever has come into the cart since', async () => {
  mgo('k_cat');
  keepCart({ 'EL-1188': 30 });
  $('[data-a=clCheckout]')!.click();
  // A changed field makes closing ask first, and it is by leaving there that the draft is kept for
  // later.
  xSet(formOf(topModal()!)!, 'cmt', 'Ворота 3');
  closeModal();
  $('[data-a=xGuardLeave]')!.click();
  keepCart({ 'EL-1188': 20 });
  await pause();
  $('[data-a=clCheckout]')!.click();
  $('[data-a=xDraftUse]')!.click();
  answer();
  // The comment comes from the draft but the quantity from the cart: 20, not the 30 with which the
  // form was first opened.
  expect([B2B[0].cmt, B2B[0].lines[0].q]).toEqual(['Ворота 3', 20]);
});

test('the first screen tells of the next delivery, and by how much the debt is above the limit', () => {
  const [delivery] = $$('.m-body > .panel');
  expect(words(delivery)).toContain('B2B-2042 · сегодня');
  const goods = { cl: CL.co, biz: 'retail', vat: '0', lines: [{ n: 'Товар', q: 1, p: 50_000_000 }] };
  xCreate('invoice', { ...goods, st: 'wait', due: dateStr(3) });
  // With no order still under way, the delivery panel gives up the first place and the debt is
  // found there.
  for (const { id } of B2B) xUpdate('b2b', id, { st: 'done' });
  mRender();
  const [debt] = $$('.m-body > .panel');
  expect(words(debt)).toContain('К оплате 68,4 млн ₽ Лимит 60 млн ₽, доступно −8,4 млн ₽');
  // The debt is 68,4 of 60, about 114%, but the ring stops at 100. What is available goes below
  // zero: 60 − 68,4 = −8,4.
  expect(text('.ring')).toBe('100');
  start('client', { device: 'desktop', tab: 'home' });
  expect(text('.ring + * > .value')).toBe('−8,4 млн ₽');
});

test('a delivery is followed from its order, as far as it has come', () => {
  // Without tracking data the progress has to come from the order itself.
  xUpdate('b2b', 'B2B-2042', { track: undefined });
  mgo('xd', 'b2b|B2B-2042');
  $$('.m-acts button')
    .find((el) => words(el) === 'Отследить')!
    .click();
  // The percentage is read from the end of the label, so each route's label must finish with it.
  const done = $$('.m-body .route').map((el) => /\d+%$/.exec(el.ariaLabel!)![0]);
  expect([S.m.screen, done]).toEqual(['k_track', ['40%', '0%']]);
  for (const { id } of B2B) xUpdate('b2b', id, { st: 'cancel' });
  mRender();
  expect(text('.m-body .empty b')).toBe('Нет активных доставок');
});

test('an invoice is paid and the contract signed where the cabinet’s links lead', async () => {
  go('client', 'invoices');
  const invoice = 'СЧ-2026-0912';
  // Taken before paying, so that the debt is seen to fall by exactly the sum of this invoice.
  const debt = clDebt();
  press(invoice, 'Оплатить');
  $('.modal [data-way="карта"]')!.click();
  await expect.poll(() => words(row(invoice))).toContain('Оплачен');
  expect(clDebt()).toBe(debt - 18_400_000);
  expect($('.m-body [data-a=clPay]')).toBeNull();

  go('client', 'docs');
  press('Договор', 'Подписать');
  $<HTMLInputElement>('.modal #pin')!.value = '4321';
  $('.modal [data-a=clSignOk]')!.click();
  await expect.poll(() => words(row('Договор'))).toContain('Подписан обеими сторонами');
  expect(DOCS.find(({ id }) => id === CL.contract)!.st).toBe('signed');
});

test('a problem is reported, and its answer read, where the client is', () => {
  mgo('k_more');
  $('[data-a=clTicket]')!.click();
  answer({ subj: 'Царапины', text: 'На двух коробках' });
  const [ticket] = TICKETS;
  // The answer goes straight into the ticket, past the screen, which is why it is drawn anew
  // before the row is opened.
  addMessage(ticket, 'me', 'Заменим');
  mRender();
  row('Царапины').click();
  expect(words(DRAWER)).toContain('Заменим');
  // On its card, all that is left to the client is to go on with the conversation.
  mgo('xd', `ticket|${ticket.id}`);
  expect($$('.m-card button').map(words)).toEqual(['Ответить']);
});

test('the manager is written to from the first screen, and about an order from its card', () => {
  $('[data-a=toChat]')!.click();
  expect([S.m.screen, S.m.p]).toEqual(['mc_chat', CL.chat]);
  act('b2b', B2B[0], 'Написать менеджеру');
  expect($<HTMLTextAreaElement>('.m-foot textarea')!.value).toBe(`По заказу ${B2B[0].id}: `);
});

test('of an invoice that is paid in part, the rest is asked for, also from its card', () => {
  // Set as paid, but with only 8 400 000 of 18 400 000: the invoice becomes "part" and asks for
  // the remaining 10 000 000.
  xUpdate('invoice', 'СЧ-2026-0912', { st: 'paid', payDay: dateStr(0), payNow: 8_400_000 });
  mgo('k_inv');
  expect(words(row('СЧ-2026-0912'))).toContain('осталось 10 000 000 ₽');
  press('СЧ-2026-0912', 'Оплатить');
  expect([words(topModal()).includes('10 000 000 ₽'), xGet('invoice', 'СЧ-2026-0912')!.st]).toEqual([true, 'part']);
  // The first dialog is closed so that the sum read below can only be that of the one opened from
  // the card.
  closeModal();
  act('invoice', xGet('invoice', 'СЧ-2026-0912')!, 'Оплатить');
  expect(words(topModal())).toContain('10 000 000 ₽');
});
