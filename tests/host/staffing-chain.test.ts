/*
 * Follows one staffing order from the client's request to the worker's pay, and compares the
 * figures that timesheet, settlements, order and invoice show for it. The day's work is done at
 * one fixed time. Then the clock is set to the next morning and the page reloaded, so all later
 * figures come from stored data. Billing and paying come last, because each of them empties what
 * the checks before it read.
 */
import type { Page } from 'playwright';
import { afterEach, expect, test } from 'vitest';
import { App } from './app.ts';

const app = new App();
const { button, tab, text, back } = app;
let page: Page;
afterEach(() => app.remove());

/** Five minutes after a shift has begun, and the next morning. */
const TODAY = '2026-10-14T08:05';
const TOMORROW = '2026-10-15T09:00';
const CLIENT = 'Velmora Home';

test('a client orders a worker, who comes, works, is billed and paid: all screens tell the same, the next day too', async () => {
  page = await app.open('#outstaff.overview', TODAY);
  await button('Заявка клиента').click();
  const form = page.getByRole('dialog', { name: 'Заявка на персонал' });
  await form.getByLabel('Клиент', { exact: true }).selectOption(CLIENT);
  await form.getByLabel('Объект и адрес').fill('Склад в Химках');
  await form.getByLabel('С', { exact: true }).fill('сегодня');
  // The two rates differ by 750 ₽ an hour, which is the margin the later checks count on.
  await form.getByLabel('Ставка клиенту').fill('2 500');
  await form.getByLabel('Выплата исполнителю').fill('1 750');
  await page.keyboard.press('Control+Enter');

  await button(/^Грузчик × 1, /).click();
  await button('Подобрать исполнителей').click();
  await button('Назначить и отправить приглашения').click();
  expect(await text('.stats > div', 'Укомплектовано')).toContain('1 из 1');
  await back();

  await button(/^Степан Горюшкин/).click();
  // The clock isn't moved between arrival and closing, so the 12 hours below don't come from time
  // that passes in the test.
  await button('Отметить приход').click();
  await button('Закрыть смену').click();
  await button('Подтвердить часы').click();
  await page.getByText('Часы подтверждены, они попадут в счёт клиенту').waitFor();

  await page.clock.setFixedTime(TOMORROW);
  await page.reload();
  await tab('Табель');
  expect(await text('tbody tr', 'Степан Горюшкин')).toContain(`${CLIENT} — 12 ч — 12 ч`);
  await tab('Расчёты');
  // 12 × 2 500 = 30 000 ₽ to bill, and 12 × (2 500 − 1 750) = 9 000 ₽ of margin.
  expect(await text('tbody tr', CLIENT)).toContain(`${CLIENT} 12 12 30 000 ₽ 9 000 ₽`);
  await tab('Заявки клиентов');
  await page.getByText('Грузчик × 1', { exact: true }).click();
  expect(await text('.stats')).toBe('Укомплектовано 1 из 1 Отработано часов 12 К выставлению 30 тыс ₽ Маржа 9 000 ₽');
  await back();

  await tab('Расчёты');
  await button(`Выставить: ${CLIENT}`).click();
  await button('Создать').click();
  await button('Открыть').click();
  expect(await text('.drawer tbody tr', 'Грузчик')).toContain('12 ч 12 2 500');
  await back();
  // What has been billed isn't billed again, here or from the order.
  expect(await text('tbody tr', CLIENT)).toContain(`${CLIENT} 12 12 0 ₽ 9 000 ₽`);
  // Billing brings the open sum to 0 and keeps hours and margin, so the row stays while its button
  // goes.
  expect(await button(`Выставить: ${CLIENT}`).count()).toBe(0);

  // 88 hours and 145 200 ₽ were there before.
  expect(await text('.item', 'Степан Горюшкин')).toContain('100 ч за месяц 166 200 ₽');
  // The payout covers the month and not just this shift: 145 200 + 12 × 1 750 = 166 200 ₽.
  await button(/^Степан Горюшкин/).click();
  await button('Выплатить за месяц').click();
  await button('Выплатить на карту').click();
  await page.getByText('166 200 ₽ отправлено исполнителю').waitFor();
  await back();
  // Once he is paid, nothing is left to pay out, and his button is gone.
  expect(await button(/^Степан Горюшкин/).count()).toBe(0);
  expect(app.errors).toEqual([]);
});
