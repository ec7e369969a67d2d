/*
 * Takes one cash order through the browser from its entry to the cash desk and compares the money
 * figures at three moments: before the order, after delivery, and after the courier has paid in.
 * The app picks the order number, the delivery number and the courier, so each is read where it
 * first shows and then used to find the same thing on later screens.
 */
import type { Page } from 'playwright';
import { afterEach, expect, test } from 'vitest';
import { App } from './app.ts';
import { amount, money } from './courier-money.ts';

const app = new App();
const { button, tab, section, text, back } = app;
let page: Page;
afterEach(() => app.remove());

/** Late on the last day of a month, when nobody else hands in money any more. */
const NOW = '2026-10-31T23:40';
const CUSTOMER = 'Аркадий Полозьев';
/**
 * No price is typed below, so the app itself has to arrive at this for two pieces, 39 990 each.
 */
const SUM = 79_980;

test('an order paid in cash is picked, delivered and its money handed in: all screens tell the same, after a restart too', async () => {
  page = await app.open('#erp.orders', NOW);
  const before = await money(app);
  await section('ERP и склад');
  await tab('Заказы');
  await button('Создать').click();
  const form = page.getByRole('dialog', { name: 'Новый заказ' });
  await form.getByLabel('Покупатель').fill(CUSTOMER);
  await form.getByLabel('Телефон').fill('9162048135');
  await form.getByLabel('Оплата').selectOption('Наличные курьеру');
  await form.getByLabel('Адрес доставки').fill('Москва, ул. Покровка, 14, кв. 8');
  await form.getByLabel('Наименование').fill('Смарт-часы Fit 5');
  await form.getByLabel('Количество').fill('2');
  await page.keyboard.press('Control+Enter');
  const order = (await text('tbody tr', CUSTOMER)).split(' ')[0];

  await tab('Задания склада');
  await button('Сформировать волну сборки').click();
  await page.getByText(`Сборка заказа: ${order}`, { exact: true }).click();
  await button('Начать').click();
  await button('Выполнить всё').click();
  await back();

  await section('Доставка');
  const waiting = page.locator('.queue .item').filter({ hasText: 'Покровка, 14' });
  const delivery = (await waiting.innerText()).split(',')[0];
  await waiting.locator('.chip').first().click();
  const courier = (await text('.toast', delivery)).split(' получил')[0];

  // From here on the delivery and its courier have to come from what was stored.
  await page.reload();
  await tab('Доставки');
  await page.getByText(delivery, { exact: true }).click();
  for (const step of ['Забрал со склада', 'В пути']) {
    await button(/^Сменить статус/).click();
    await page.getByRole('menuitemradio', { name: step }).click();
  }
  await button('Вручена').click();
  await button(`Заказ ${order}`).click();
  await button('Сменить статус: Доставлен').waitFor();
  await back();
  await back();
  const [held, handedIn, inDesk, turnover] = before;
  expect(await money(app)).toEqual([held + SUM, handedIn, inDesk, turnover]);

  await section('Доставка');
  await tab('Наличные курьеров');
  // The courier may have held money before. Had he 5 000 already, this reads 84 980, and the
  // couriers together end 5 000 below the start, so the sums below need this figure and not SUM
  // alone.
  const cash = await amount(app, '.item', courier);
  await button(`Принять: ${courier}`).click();
  expect(await money(app)).toEqual([held + SUM - cash, handedIn + cash, inDesk + cash, turnover + cash]);
  await tab('Журнал проводок');
  expect(await amount(app, 'tbody tr:has-text("Приход в кассу: Наложенный платёж") td:has-text("₽")')).toBe(cash);
  expect(app.errors).toEqual([]);
});
