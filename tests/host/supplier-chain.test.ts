/*
 * Carries one purchase through both sides: a supplier's offer, the buyer's choice and order, the
 * shipment and the receipt in the warehouse. One page plays all roles, and `next` changes role and
 * day between them, so each side sees only what the other has stored. The order number read from
 * the screen ties the later steps together.
 */
import type { Page } from 'playwright';
import { afterEach, expect, test } from 'vitest';
import { App } from './app.ts';

const app = new App();
const { button, field, tab, text, back } = app;
let page: Page;
afterEach(() => app.remove());

/** A day for each step, over the end of a month. */
const DAYS = ['2026-10-30T17:50', '2026-10-31T09:10', '2026-11-01T08:05', '2026-11-02T10:30', '2026-11-03T09:00'];
const TENDER = 'Кофе в зёрнах для Tarvik Café';
/** The warehouse in Moscow has 86 of them. */
const GOODS = 'Кофе в зёрнах, эфиопия 1 кг';

/** The next morning, somebody else goes on where the last one stopped. The greeting of a new role goes with the old page. */
async function next(role: string): Promise<void> {
  // Each call uses up one day. There are five days and five calls, so another call needs another
  // entry in `DAYS`. The page opens on the first day too, which the first call sets once more.
  await page.clock.setFixedTime(DAYS.shift()!);
  await button(/^Роль: /).click();
  await page
    .getByRole('dialog')
    .getByRole('button', { name: new RegExp(`^${role}`) })
    .click();
  await page.reload();
}

test('a supplier makes an offer, wins, confirms and ships, and the goods come into stock: both sides see the same', async () => {
  page = await app.open('', DAYS[0]);
  await next('Поставщик');
  await button(/^Подайте предложение/).click();
  await field('Цена за весь объём, с НДС').fill('4 880 000');
  await field('Срок поставки, дней').fill('7');
  await button('Отправить предложение').click();
  await tab('Тендеры');
  expect(await text('.panel', TENDER)).toContain('Ваша цена 4 880 000 ₽ Срок 7 дн.');

  await next('Руководитель закупок');
  await tab('Тендеры');
  await page.getByText(TENDER).click();
  // The price and the term are those the supplier typed, now seen from the buyer's side.
  expect(await text('.drawer tbody tr', 'Arvelo Coffee')).toContain('4 880 000 ₽ 7 дн. 4,9 94');
  await button('Выбрать лучшее').click();
  await button('Создать заказ').click();
  await field('Наименование').fill(GOODS);
  await field('Количество').fill('500');
  // 500 × 8 000 = 4 000 000 ₽ without tax. With 22 % on top that is 4 880 000 ₽, the supplier's
  // offer, which the order must show as the sum to pay.
  await field('Цена закупки, ₽').fill('8 000');
  await button('Создать').click();
  await back();
  await tab('Заказы поставщикам');
  // The number of the new order isn't known yet, so its row is found by the sum without tax.
  await page.locator('tbody tr', { hasText: '4 000 000' }).click();
  // The app gives out the number, so it is read from the header. The first item of a match is the
  // whole text found.
  const [order] = (await text('.drawer header')).match(/ЗП-\d+/)!;
  expect(await text('.drawer')).toContain('К оплате 4 880 000 ₽');
  // The order matters: the second button approves what the first has submitted.
  for (const step of ['Отправить на согласование', 'Согласовать и отправить']) await button(step).click();
  await back();

  await next('Поставщик');
  await tab('Тендеры');
  expect(await text('.panel', TENDER)).toContain('Вы победили');
  await tab('Заказы');
  expect(await text('tbody tr', order)).toContain(`${GOODS} × 500 Москва`);
  await button(`Подтвердить: ${order}`).click();
  await button('Подтвердить').click();
  await button(`Отгрузить: ${order}`).click();
  await button('Отгрузить').click();
  await page.getByText('Отгрузка оформлена').waitFor();
  expect(await text('tbody tr', order)).toContain('4 000 000 ₽ В пути');

  await next('Начальник склада');
  await tab('Задания склада');
  expect(await text('tbody tr', order)).toContain('0 из 500');
  await page.getByText(`Приёмка: ${order}`).click();
  await button('Начать').click();
  await button('Выполнить всё').click();
  await page.getByText('Приёмка завершена, остатки обновлены').waitFor();
  await back();
  await tab('Остатки');
  // The 86 in stock and the 500 received make 586.
  expect(await text('tbody tr', GOODS)).toContain('Москва 586');

  await next('Поставщик');
  await tab('Заказы');
  // The receipt by the warehouse must show on the supplier's side, where the order was still on
  // its way before.
  expect(await text('tbody tr', order)).toContain('4 000 000 ₽ Получен');
  expect(app.errors).toEqual([]);
});
