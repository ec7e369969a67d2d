import { type Browser, chromium, type Page } from 'playwright';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { lean } from '../../tools/browser.mjs';
import { textOf } from './app.ts';
import { PAGE } from './built-page.ts';
import { Finger } from './finger.ts';

let browser: Browser;
let page: Page;
let finger: Finger;
const errors: string[] = [];
beforeAll(async () => {
  browser = await chromium.launch(await lean());
});
beforeEach(async () => {
  page = await browser.newPage({ hasTouch: true, viewport: { width: 390, height: 844 }, locale: 'ru-RU' });
  page.setDefaultTimeout(60_000);
  page.on('pageerror', ({ message }) => errors.push(message));
  await page.clock.setFixedTime('2026-10-15T11:00');
  await page.goto(PAGE);
  finger = await Finger.on(page);
});
afterAll(() => browser.close());

const button = (name: string | RegExp, place = 'body') =>
  page.locator(place).getByRole('button', { name, exact: true }).last();
const press = (name: string | RegExp, place?: string) => finger.tap(button(name, place));
const said = (text: string) => page.locator('.toast', { hasText: text }).waitFor();

/** The application starts anew, for somebody who works in that role. */
async function restart(role: string): Promise<void> {
  await page.evaluate((who) => localStorage.setItem('kolmo.persona', JSON.stringify(who)), role);
  await page.reload();
  await page.locator('.m-tabs').waitFor();
}

/** What that role reads at its desk, in the first row there that says all this. */
async function atDesk(role: string, address: string, ...row: string[]): Promise<string> {
  await page.setViewportSize({ width: 1440, height: 900 });
  await page.evaluate((who) => localStorage.setItem('kolmo.persona', JSON.stringify(who)), role);
  await page.goto('about:blank');
  await page.goto(PAGE + address);
  return textOf(page, '#view tbody tr', ...row);
}

test('a client orders and pays with a thumb; the cabinet, the warehouse and the finances have the same order', async () => {
  const cart = () => textOf(page, '.m-foot');
  await restart('client');
  await press('Каталог', '.m-tabs');
  // The second half of a double tap presses nothing of what has come there.
  const { x, y, width, height } = (await button('10: Смарт-часы Fit 5').boundingBox())!;
  for (let i = 0; i < 2; i++) await finger.tap([x + width / 2, y + height / 2]);
  for (let i = 0; i < 20; i++) await press('Больше: Смарт-часы Fit 5');
  expect(await cart()).toBe('1 позиция · 30 шт. 1 115 700 ₽ Оформить');
  await restart('client');
  await press('Каталог', '.m-tabs');
  expect(await cart()).toBe('1 позиция · 30 шт. 1 115 700 ₽ Оформить');
  await press('Оформить');
  await press('Отправить заказ');
  await said('Заказ создан');
  await press('Назад', '.m-screen');
  await press('Заказы', '.m-tabs');
  await page.locator('.m-screen .item', { hasText: 'B2B-2044' }).getByText('Подтверждён').waitFor();
  await press('Ещё', '.m-tabs');
  await press(/^Счета и оплата/, '.m-screen');
  await press('Оплатить: СЧ-2026-0915');
  await press('Я оплатил');
  await said('Счёт СЧ-2026-0915 оплачен');

  expect(await atDesk('client', '#client.orders', 'B2B-2044')).toContain('1 115 700 ₽ Подтверждён');
  expect(await atDesk('client', '#client.invoices', 'СЧ-2026-0915')).toContain('1 115 700 ₽ Оплачен');
  expect(await atDesk('owner', '#erp.orders', 'Velmora Home')).toContain('Новый 1 115 700 ₽ B2B-кабинет');
  expect(await atDesk('owner', '#finance.invoices', 'СЧ-2026-0915')).toMatch(/1,1 млн ₽.*Оплачен/);
  expect(errors).toEqual([]);
});

test('a supplier bids, confirms and ships with a thumb; the cabinet and the buyers have the same order', async () => {
  await restart('supplier');
  await press(/^Тендер: Кофе в зёрнах/, '.m-screen');
  await page.getByLabel('Цена за весь объём, с НДС').fill('4 880 000');
  await press('Отправить предложение');
  await said('Предложение отправлено');
  await press(/^Подтвердите ЗП-2209/, '.m-screen');
  await press('Подтвердить');
  await said('Заказ подтверждён');
  await restart('supplier');
  await press('Заказы', '.m-tabs');
  await press('Отгрузить: ЗП-2209', '.m-screen');
  await press('Отгрузить');
  await said('Отгрузка оформлена');
  expect(await textOf(page, '.m-screen .panel', 'ЗП-2209')).toContain('2 660 000 ₽ В пути');

  expect(await atDesk('supplier', '#vendor.po', 'ЗП-2209')).toContain('2 660 000 ₽ В пути');
  expect(await atDesk('buyer', '#procurement.po', 'ЗП-2209')).toContain('2 660 000 ₽ В пути');
  await atDesk('buyer', '#procurement.rfq~rfq:ТН-033');
  expect(await textOf(page, '.drawer tbody tr', 'Arvelo Coffee')).toContain('4 880 000 ₽');
  expect(errors).toEqual([]);
});
