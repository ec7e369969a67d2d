import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type Page } from 'playwright';
import { afterEach, expect, test } from 'vitest';
import { needBrowser } from '../../tools/browser.mjs';
import { PAGE } from './built-page.ts';

const profile = mkdtempSync(join(tmpdir(), 'tarvik-'));
const errors: string[] = [];
let page: Page;

/** Opens the application as it was left, in the same profile. */
async function openApp() {
  const options = { executablePath: await needBrowser(), viewport: { width: 1440, height: 900 }, locale: 'ru-RU' };
  const context = await chromium.launchPersistentContext(profile, options);
  page = context.pages()[0];
  page.setDefaultTimeout(10_000);
  page.on('pageerror', (error) => errors.push(error.message));
  page.on('console', (message) => message.type() === 'error' && errors.push(message.text()));
  await page.goto(PAGE);
}

/** Closes the window as a person does, who doesn't wait until everything is saved. */
async function closeApp() {
  await Promise.all([page.waitForEvent('close'), page.close({ runBeforeUnload: true })]);
  await page.context().close();
}

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).last();
const waiting = () => page.getByRole('button', { name: 'Согласовать' }).count();

afterEach(async () => {
  await page.context().close();
  rmSync(profile, { recursive: true, force: true });
});

test('a day in sales: a decision, a new deal, a call, a won deal, an invoice, and all of it there tomorrow', {
  timeout: 60_000,
}, async () => {
  await openApp();
  const before = await waiting();
  await button('Согласовать').click();
  await expect.poll(waiting).toBe(before - 1);

  await button(/^CRM и продажи/).click();
  await button('Новая сделка').click();
  await page.getByLabel('Название сделки').fill('Оснащение восьми магазинов');
  await button(/^Компания/).click();
  await page.keyboard.type('Тёплый угол');
  await page.getByText('Создать «Тёплый угол»').click();
  await page.getByRole('dialog', { name: 'Новая компания' }).getByRole('button', { name: 'Создать' }).click();
  await page.getByLabel('Сумма').fill('4,5 млн');
  await page.keyboard.press('Control+Enter');

  await button('Оснащение восьми магазинов').click();
  await button('Позвонить').click();
  await page.getByRole('tab', { name: /Активность/ }).click();
  await page.getByLabel('Комментарий').fill('Ждут счёт сегодня');
  await page.keyboard.press('Control+Enter');
  await button('Отметить выигранной').click();

  const [download] = await Promise.all([page.waitForEvent('download'), button('Выставить счёт').click()]);
  const invoice = readFileSync(await download.path(), 'utf8');
  expect(invoice).toContain('Тёплый угол');
  expect(invoice.replace(/\s/g, ' ')).toContain('Итого: 4 500 000 ₽');

  await closeApp();
  await openApp();
  await expect.poll(waiting).toBe(before - 1);
  await button(/^CRM и продажи/).click();
  await button('Оснащение восьми магазинов').click();
  await button('Выставить счёт').waitFor();
  await page.getByRole('tab', { name: /Активность/ }).click();
  await page.getByText('Ждут счёт сегодня').waitFor();
  await page.getByRole('tab', { name: /Связи/ }).click();
  await page.getByText('Звонок: Тёплый угол').waitFor();
  expect(errors).toEqual([]);
});
