/*
 * Plays one day of a salesperson in a real page: settles an approval, creates a deal together with
 * its company, calls, comments, wins the deal and bills it. The app is then closed and opened
 * again, and the same facts are looked up in the new page. `page` is shared by the file, so
 * `waiting` counts in whichever page is open at the moment.
 */
import { readFileSync } from 'node:fs';
import type { Page } from 'playwright';
import { afterEach, expect, test } from 'vitest';
import { App } from './app.ts';

const app = new App();
const { button } = app;
let page: Page;
afterEach(() => app.remove());

const waiting = () => page.getByRole('button', { name: 'Согласовать' }).count();

test('a day in sales: a decision, a new deal, a call, a won deal, an invoice, and all of it there tomorrow', async () => {
  page = await app.open();
  const before = await waiting();
  await button(/^Согласовать/).click();
  // The count is polled because the list may change a little after the click.
  await expect.poll(waiting).toBe(before - 1);

  await button(/^CRM и продажи/).click();
  await button('Новая сделка').click();
  await page.getByLabel('Название сделки').fill('Оснащение восьми магазинов');
  await page.getByRole('combobox', { name: 'Компания' }).click();
  await page.keyboard.type('Тёплый угол');
  await page.getByText('Создать «Тёплый угол»').click();
  await page.getByRole('dialog', { name: 'Новая компания' }).getByRole('button', { name: 'Создать' }).click();
  await page.getByLabel('Сумма').fill('4,5 млн');
  await page.keyboard.press('Control+Enter');

  await button(/^Оснащение восьми магазинов/).click();
  await button('Позвонить').click();
  await page.getByRole('tab', { name: /Активность/ }).click();
  await page.getByLabel('Комментарий').fill('Ждут счёт сегодня');
  await page.keyboard.press('Control+Enter');
  await button('Отметить выигранной').click();

  await button('Выставить счёт').click();
  await button('Создать').click();
  await button('Открыть').click();
  // The wait starts before the clicks that cause the download, as an event that comes before its
  // listener is lost.
  const download = page.waitForEvent('download');
  await button('Действия').click();
  await page.getByRole('menuitem', { name: 'Скачать счёт' }).click();
  const invoice = readFileSync(await (await download).path(), 'utf8');
  expect(invoice).toContain('Тёплый угол');
  // Number formatting may put no-break spaces between digits. With each whitespace character
  // turned into a plain one, the «4,5 млн» typed above can be compared as 4 500 000.
  expect(invoice.replace(/\s/g, ' ')).toContain('Итого: 4 500 000 ₽');

  await app.close();
  page = await app.open();
  // The new page must show the lower count from storage, as nothing is approved again.
  await expect.poll(waiting).toBe(before - 1);
  await button(/^CRM и продажи/).click();
  await button(/^Оснащение восьми магазинов/).click();
  await page.getByRole('tab', { name: /Активность/ }).click();
  await page.getByText('Ждут счёт сегодня').waitFor();
  await page.getByRole('tab', { name: /Связи/ }).click();
  await page.getByText('Звонок: Тёплый угол').waitFor();
  // The client isn't billed twice.
  expect(await button('Выставить счёт').count()).toBe(0);
  expect(app.errors).toEqual([]);
});
