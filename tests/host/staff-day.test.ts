import { type Browser, chromium, type Page } from 'playwright';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { lean } from '../../tools/browser.mjs';
import { button, textOf } from './app.ts';
import { PAGE } from './built-page.ts';
import { Finger } from './finger.ts';
import { press } from './press.ts';

let browser: Browser;
beforeAll(async () => {
  browser = await chromium.launch(await lean());
});
afterAll(() => browser.close());

const PHONE = { width: 390, height: 844 };
const DESK = { width: 1440, height: 900 };
const WHO = 'Бахтияр Норматов';

/** The first line about the worker, or with those words, on a tab of staffing. */
async function read(page: Page, tab: string, ...parts: string[]): Promise<string> {
  await press(page, { a: 'go', r: 'outstaff', t: tab });
  return textOf(page, '#view :is(tbody tr, .item)', ...parts);
}

test('a worker takes shifts, works, is paid and gives a shift up on the phone; staffing tells the same, and the next day has its shift', async () => {
  const page = await browser.newPage({ hasTouch: true, viewport: PHONE, locale: 'ru-RU' });
  page.setDefaultTimeout(60_000);
  const errors: string[] = [];
  page.on('pageerror', ({ message }) => errors.push(message));
  await page.clock.setFixedTime('2026-10-14T07:55');
  await page.goto(PAGE);
  const finger = await Finger.on(page);
  const tap = (name: string | RegExp) => finger.tap(button(page, name));
  const said = (text: string) => page.locator('.toast', { hasText: text }).waitFor();
  const restart = async () => {
    await page.reload();
    await page.locator('.m-tabs').waitFor();
  };
  await press(page, { a: 'mRoleSet', v: 'worker' });

  await tap('Найти');
  await tap('Взять смены: Промоутер, Аптеки «Липовый цвет»');
  await finger.tap(page.locator('label', { hasText: '22 окт' }));
  await tap('Подтвердить');
  await said('Смены добавлены: 2');

  await tap('Я на месте');
  await tap('Отметиться');
  await said('Вы на смене с 07:55');
  await restart();
  await page.clock.setFixedTime('2026-10-14T17:05');
  await tap('Завершить смену');
  await tap('Завершить');
  await said('Смена завершена: 9,0 ч');

  for (const day of ['21 окт', '22 окт']) {
    await tap(new RegExp(`^${day}`));
    await tap('Не смогу выйти');
    await tap('Отменить выход');
    await said('Выход отменён');
    if (day === '21 окт') await tap('Вернуть');
  }
  // No hand is so quick with the next press at the same place.
  await page.waitForTimeout(500);

  await tap('Деньги');
  await tap('Вывести на карту');
  await page.getByLabel('Сумма').fill('100 000');
  await tap('Вывести');
  await said('100 000 ₽ отправлено на карту');
  await restart();

  // The worker's own desktop, and the manager's.
  await page.setViewportSize(DESK);
  expect(await textOf(page, '.kpi, .stats', 'Заработано')).toContain('449 000 ₽');
  await press(page, { a: 'personaGo', id: 'staffd' });
  await button(page, 'Начать работу').click();
  expect(await read(page, 'orders', 'Промоутер × 6')).toMatch(/ 1\/6 .* Подбор$/);
  expect(await read(page, 'timesheet', WHO)).toContain('Tarvik Logistics 9 ч 9 ч 9 ч 27 ч');
  // Of 164 hours and 270 600 ₽ before.
  expect(await read(page, 'billing', WHO)).toContain('173 ч за месяц 185 000 ₽');
  await press(page, { a: 'xOpenRef', t: 'osorder', id: 'АЗ-305' });
  await page.getByRole('tab', { name: /^Связ/ }).click();
  expect(await textOf(page, '.drawer', 'Выходы')).toMatch(/21 окт(?!.*22 окт)/);
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: /^Уведомления/ }).click();
  expect(await textOf(page, '.pop')).toMatch(/Отмена выхода.*взял смены/);

  await page.clock.setFixedTime('2026-10-15T07:50');
  await page.setViewportSize(PHONE);
  await restart();
  await press(page, { a: 'mRoleSet', v: 'worker' });
  expect(await textOf(page, '.m-body .panel')).toContain('Сегодня, 08:00–17:00');
  await tap('Я на месте');
  await tap('Отметиться');
  await said('Вы на смене с 07:50');
  expect(errors).toEqual([]);
  await page.close();
});
