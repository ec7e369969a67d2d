/*
 * Plays a client and then a supplier on the phone, and after each looks up the same records on the
 * desktop as other people see them. Taps and typing change the state, the awaited messages show
 * that a step went through, and desk reads a row for a given role and screen. Restarts in the
 * middle make the test rest on stored data. Both tests share one Phone, which is started anew in
 * each and removed after it.
 */
import { afterEach, expect, test } from 'vitest';
import { Phone } from './phone.ts';
import { press } from './press.ts';

const phone = new Phone();
const { tap, fill, said, text, desk } = phone;
afterEach(() => phone.remove());

test('a client orders and pays with a thumb; the cabinet, the warehouse and the finances have the same order', async () => {
  const cart = () => text('.m-foot');
  await phone.start('client', '2026-10-15T11:00');
  await tap('Каталог');
  // The second half of a double tap presses nothing of what has come there.
  await tap('10: Смарт-часы Fit 5', 2);
  // The double tap adds 10, and 20 single taps make it 30: 30 × 37 190 = 1 115 700 ₽. Had its
  // second half pressed the button that came up there, there would be 31.
  await tap('Больше: Смарт-часы Fit 5', 20);
  expect(await cart()).toBe('1 позиция · 30 шт. 1 115 700 ₽ Оформить');
  // The cart has not been sent yet, so it must outlast the restart as it is.
  await phone.restart();
  await tap('Каталог');
  expect(await cart()).toBe('1 позиция · 30 шт. 1 115 700 ₽ Оформить');
  await tap('Оформить');
  await tap('Отправить заказ');
  await said('Заказ создан');
  await tap('Назад');
  await tap('Заказы');
  await phone.page.locator('.m-screen .item', { hasText: 'B2B-2044' }).getByText('Подтверждён').waitFor();
  await tap('Ещё');
  await tap(/^Счета и оплата/);
  await tap('Оплатить: СЧ-2026-0915');
  await tap('Я оплатил');
  await said('Счёт СЧ-2026-0915 оплачен');

  expect(await desk('client', 'client.orders', 'tbody tr', 'B2B-2044')).toContain('1 115 700 ₽ Подтверждён');
  expect(await desk('client', 'client.invoices', 'tbody tr', 'СЧ-2026-0915')).toContain('1 115 700 ₽ Оплачен');
  // The seller's side has its own status for the order: it is still new there while the client
  // already sees it confirmed.
  expect(await desk('owner', 'erp.orders', 'tbody tr', 'Velmora Home')).toContain('Новый 1 115 700 ₽ B2B-кабинет');
  // The finances round the sum to 1,1 млн ₽; the pattern lets other cells stand between it and the
  // status.
  expect(await desk('owner', 'finance.invoices', 'tbody tr', 'СЧ-2026-0915')).toMatch(/1,1 млн ₽.*Оплачен/);
  expect(phone.errors).toEqual([]);
});

test('a supplier bids, confirms and ships with a thumb; the cabinet and the buyers have the same order', async () => {
  await phone.start('supplier', '2026-10-15T11:00');
  await tap(/^Тендер: Кофе в зёрнах/);
  await fill('Цена за весь объём, с НДС', '4 880 000');
  await tap('Отправить предложение');
  await said('Предложение отправлено');
  await tap(/^Подтвердите ЗП-2209/);
  await tap('Подтвердить');
  await said('Заказ подтверждён');
  // The confirmation must have been stored, since shipping is offered only by what the phone reads
  // back.
  await phone.restart();
  await tap('Заказы');
  await tap('Отгрузить: ЗП-2209');
  await tap('Отгрузить');
  await said('Отгрузка оформлена');
  expect(await text('.m-screen .panel', 'ЗП-2209')).toContain('2 660 000 ₽ В пути');

  expect(await desk('supplier', 'vendor.po', 'tbody tr', 'ЗП-2209')).toContain('2 660 000 ₽ В пути');
  expect(await desk('buyer', 'procurement.po', 'tbody tr', 'ЗП-2209')).toContain('2 660 000 ₽ В пути');
  // Called for its effect, not its result: it brings the buyer to the list of tenders, from which
  // the next line opens the tender.
  await desk('buyer', 'procurement.rfq', 'tbody tr', 'ТН-033');
  await press(phone.page, { a: 'xOpenRef', t: 'rfq', id: 'ТН-033' });
  // The offer typed on the phone must reach the buyer with the same sum.
  expect(await text('.drawer tbody tr', 'Arvelo Coffee')).toContain('4 880 000 ₽');
  expect(phone.errors).toEqual([]);
});
