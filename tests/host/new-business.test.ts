/*
 * Walks through the wizard that opens a business, twice: once to abandon it at the last step, and
 * once to finish it. The first pass shows that an unfinished wizard leaves nothing behind, the
 * second that several quick confirmations make a single business. The app is then closed and
 * opened in the next year, where the business, its people and its launch plan must still be there.
 */
import type { Page } from 'playwright';
import { afterEach, expect, test } from 'vitest';
import { App } from './app.ts';

const app = new App();
const { button, section, text } = app;
let page: Page;
afterEach(() => app.remove());

const NAME = 'Пекарня «Северный двор»';

/** The businesses that one can choose from. */
async function businesses(): Promise<string[]> {
  // Opens the menu, reads it and closes it again, so this can be called repeatedly, as the poll
  // below does, and leaves nothing lying over the page.
  await page.getByTitle('Выбрать бизнес').click();
  const names = await page.getByRole('menuitemradio').allInnerTexts();
  await page.keyboard.press('Escape');
  return names;
}

/** Goes through the wizard up to its last step. */
async function answer(): Promise<void> {
  await page.getByTitle('Выбрать бизнес').click();
  await page.getByRole('menuitem', { name: 'Добавить бизнес' }).click();
  // Typed without choosing a field, so the wizard must have put the focus on the name by itself.
  await page.keyboard.type(NAME);
  await page.getByLabel('ИНН').fill('7704182504');
  await page.getByLabel('КПП').fill('770401001');
  await page.getByLabel('ОГРН').fill('1027700123450');
  await page.keyboard.press('Enter');
  await page.getByRole('checkbox', { name: 'Маркетинг' }).check();
  await button('Далее').click();
  await page.getByLabel('Почта: Бариста').fill('barista@sever-dvor.ru');
  await page.keyboard.press('Enter');
  await button('Далее').click();
  await page.getByText('Шаг 5 из 5').waitFor();
}

test('a business is opened from a template, once, and goes on with its launch plan after a restart', async () => {
  page = await app.open('', '2026-12-31T23:50');
  const before = await businesses();
  expect(before).toHaveLength(9);
  await answer();
  // Leaves the wizard at its last step. Neither a new business nor the address entered for the
  // barista may turn up afterwards.
  await page.reload();
  expect(await businesses()).toEqual(before);
  await section('Администрирование');
  expect(await text('#view')).not.toContain('sever-dvor.ru');

  await answer();
  // A double click and then Enter could start the launch up to three times; the count after the
  // restart shows that one business came of it.
  await button('Запустить бизнес').dblclick();
  await page.keyboard.press('Enter');
  await page.getByText(`${NAME}: запуск`).waitFor();
  expect(await text('.launch')).toContain('2 из 6 шагов готово');
  await page.getByRole('checkbox', { name: 'Заполнить «Касса и смены»' }).check();

  await app.close();
  page = await app.open('', '2027-01-01T09:00');
  // Polled because the list may not be complete as soon as the page opens.
  await expect.poll(async () => (await businesses()).filter((name) => name.includes(NAME))).toHaveLength(1);
  await page.getByTitle('Выбрать бизнес').click();
  await page.getByRole('menuitemradio', { name: NAME }).click();
  // 2 steps were done at the launch and one was ticked before the restart, which makes 3.
  expect(await text('.launch')).toContain('3 из 6 шагов готово');
  expect(await text('.page')).toMatch(/Маркетинг.*barista@sever-dvor\.ru/);
  await section('Касса и смены');
  await page.getByRole('heading', { name: 'Касса и смены' }).waitFor();
  expect(app.errors).toEqual([]);
});
