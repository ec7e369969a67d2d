/*
 * Follows one guest pass from the request in the catalogue to the guest's leaving on the next day.
 * The pass number and code are read from the confirmation and then lead to the same pass in the
 * request and on the guard's screens. The count of guests is compared around the entry, and the
 * access log at the end.
 */
import type { Page } from 'playwright';
import { afterEach, expect, test } from 'vitest';
import { App } from './app.ts';

const app = new App();
const { button, tab, section, text, back } = app;
let page: Page;
afterEach(() => app.remove());

const TODAY = '2026-10-14T17:40';
const TOMORROW = '2026-10-15T09:58';
const WISH = 'Пропуск для монтажников';

const guests = () => text('.kpi', 'Гостей на объектах');

test('a guest is asked for, gets a pass, and is let in and out by the guard: all screens tell the same, the next day too', async () => {
  page = await app.open('#desk.catalog', TODAY);
  await button('Пропуск гостю').click();
  await page.getByRole('textbox', { name: 'Тема' }).fill(WISH);
  await page.keyboard.press('Control+Enter');
  // The first group is the pass number, the second the six digits of the code. Without a match the
  // destructuring throws, and the test ends here.
  const [, pass, code] = (await page.getByText(/оформлен автоматически/).innerText()).match(/(ГП-\d+).* (\d{6}) /)!;

  await page.clock.setFixedTime(TOMORROW);
  await page.reload();
  await tab('Мои заявки');
  await page.getByText(WISH, { exact: true }).click();
  expect(await text('.drawer', WISH)).toContain(`Оформлен пропуск ${pass}, код ${code}`);
  await back();

  await section('Охрана');
  expect(await guests()).toBe('Гостей на объектах 2 3 ожидается сегодня');
  await tab('Пропуска и гости');
  await page.getByPlaceholder('Гость, компания, госномер или код').fill(code);
  // A locator looks anew each time it is used, so it also finds the record again after the tabs
  // have changed.
  const record = page.getByText(`${pass} · код ${code}`);
  await record.click();
  await button('Впустить').click();
  await back();
  await tab('Обзор');
  // One guest has moved from expected to present: 2 and 3 have become 3 and 2.
  expect(await guests()).toBe('Гостей на объектах 3 2 ожидается сегодня');

  await tab('Пропуска и гости');
  await record.click();
  // The test has never typed a name, so it takes the one that the pass shows.
  const guest = await page.locator('.drawer h2').innerText();
  await button('Выпустить').click();
  await back();
  await tab('СКУД');
  const passes = page.locator('tbody tr', { hasText: guest });
  // Exactly two passes, the newest first. The flag s lets the dot run over line breaks within a
  // row.
  await expect
    .poll(() => passes.allInnerTexts())
    .toEqual([expect.stringMatching(/^09:58.*Выход/s), expect.stringMatching(/^09:58.*Вход/s)]);
  expect(app.errors).toEqual([]);
});
