/*
 * Follows one purchase from an employee's request through tender, order and delivery into stock,
 * and checks at each station that the screens agree. The goods keep the same name throughout and
 * serve to find their rows, while the number of the warehouse task is read from the page. Between
 * order and delivery the application is closed and opened the next morning, so the second half
 * works on stored data.
 */
import type { Page } from 'playwright';
import { afterEach, expect, test } from 'vitest';
import { App } from './app.ts';

const app = new App();
const { button, field, tab, section, text, back } = app;
let page: Page;
afterEach(() => app.remove());

/** Shortly before a month ends, and the next morning. */
const TODAY = '2026-10-31T23:40';
/**
 * The night between them also crosses into a new month, so nothing may get lost with the change of
 * period.
 */
const TOMORROW = '2026-11-01T08:05';
/** The warehouse in Moscow has 7 of them. */
const GOODS = 'Увлажнитель воздуха Aura';

/**
 * Expects the tender to be open. The supplier is chosen by keyboard: the typed name narrows the
 * choice and Enter takes it.
 */
async function offer(supplier: string, price: string): Promise<void> {
  await button('Добавить предложение').click();
  await field('Поставщик').click();
  await page.keyboard.type(supplier);
  await page.keyboard.press('Enter');
  await field('Цена за весь объём, с НДС').fill(price);
  await field('Срок поставки, дней').fill('7');
  await button('Добавить').click();
}

test('what an employee asks for is put out to tender, ordered, received and in stock: all screens tell the same, the next day too', async () => {
  page = await app.open('#desk.catalog', TODAY);
  await button('Купить товар или услугу').click();
  await field('Тема').fill(GOODS);
  await field('Подробности').fill('40 шт. для переговорных');
  await page.keyboard.press('Control+Enter');
  await page
    .locator('.toast', { hasText: 'Создана заявка на закупку' })
    .getByRole('button', { name: 'Открыть' })
    .click();

  await button('Согласовать').click();
  await button('Запросить цены').click();
  await button('Открыть').click();
  await offer('Kitchen Pro', '610 000');
  await offer('PackPro', '488 000');
  // Both offers promise 7 days, so the price decides: 488 000 against 610 000.
  await button('Выбрать лучшее').click();
  await button('Создать заказ').click();
  await field('Количество').fill('40');
  await field('Цена закупки, ₽').fill('10 000');
  await button('Создать').click();

  await app.close();
  page = await app.open('#procurement.requests', TOMORROW);
  expect(await text('tbody tr', GOODS)).toContain('Заказ размещён');
  await page.getByText(GOODS).click();
  await tab(/^Связи/);
  expect(await text('.drawer .item', 'ТН-')).toContain('Победитель выбран');
  await button(/^ЗП-.*PackPro/).click();
  // The line shows the sum before tax, 40 × 10 000 = 400 000. With 22% VAT that makes 488 000,
  // which is the price offered in the tender.
  expect(await text('.drawer tbody tr', GOODS)).toContain('40 10 000 ₽ 400 000 ₽');
  expect(await text('.drawer')).toContain('К оплате 488 000 ₽');
  // The order matters, as each button belongs to the state that the one before it brings about.
  for (const step of ['Отправить на согласование', 'Согласовать и отправить', 'Отметить «В пути»'])
    await button(step).click();
  const [task] = (await page.getByText('Склад получил задание на приёмку').innerText()).match(/СЗ-\d+/)!;
  await back();

  await section('ERP и склад');
  // Goods on their way aren't in stock yet: it is still the 7 from before.
  expect(await text('tbody tr', GOODS)).toContain('Москва 7 шт.');
  await tab('Ячейки');
  expect(await text('.kpi', 'Ожидается поступление')).toContain('2 заказа в пути');
  await tab('Задания склада');
  expect(await text('tbody tr', task)).toContain('0 из 40');
  await page.getByText(task, { exact: true }).click();
  await button('Начать').click();
  await button('Выполнить всё').click();
  await page.getByText('Приёмка завершена, остатки обновлены').waitFor();
  await back();

  await tab('Остатки');
  // The 7 that were there and the 40 received.
  expect(await text('tbody tr', GOODS)).toContain('Москва 47 шт.');
  await section('Закупки');
  await tab('Заказы поставщикам');
  expect(await text('tbody tr', 'PackPro')).toContain('400 000 ₽ Получен');
  expect(app.errors).toEqual([]);
});
