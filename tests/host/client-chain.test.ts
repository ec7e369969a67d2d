import type { Page } from 'playwright';
import { afterEach, expect, test } from 'vitest';
import { App } from './app.ts';

const app = new App();
const { button, tab, text } = app;
let page: Page;
afterEach(() => app.remove());

/** 30 headphones and 15 watches at the client's prices. */
const SUM = '1 255 050 ₽';
const GOODS = [
  ['Наушники TWS Pro, чёрные', '30'],
  ['Смарт-часы Fit 5', '15'],
];

async function restartAt(address: string): Promise<void> {
  await page.evaluate((to) => history.replaceState(null, '', to), address);
  await page.reload();
}

async function beOwner(): Promise<void> {
  await page
    .locator('#side')
    .getByRole('button', { name: /Роль · сменить/ })
    .click();
  await button('Вернуться к владельцу').click();
}

/** What the owner reads: how the order stands in ERP and its invoice in finance, and what the client owes there. */
async function books(invoice: string): Promise<string[]> {
  await restartAt('#erp.orders');
  const order = await text('tbody tr', 'ООО «Velmora Home»', SUM);
  await restartAt('#finance');
  const debts = await page.locator('.hbars > div', { hasText: 'Velmora Home' }).allInnerTexts();
  await tab('Счета');
  const bill = await text('tbody tr', invoice, '1,3 млн ₽');
  const state = (line: string) => /Новый|Ожидает оплаты|Оплачен/.exec(line)?.[0] ?? line;
  return [state(order), state(bill), ...debts.map((line) => line.replace(/\s+/g, ' ').replace('Velmora Home ', ''))];
}

test('a client orders and pays: portal, warehouse and finance tell the same, after each restart too', async () => {
  page = await app.open('#client', '2026-10-15T11:00');
  await button('Войти как клиент').click();
  await button('Начать работу').click();
  await tab('Каталог');
  for (const [name, quantity] of GOODS) {
    await button(`В корзину: ${name}`).click();
    await page.getByLabel(`Количество ${name}`).fill(quantity);
    await page.keyboard.press('Enter');
    await page.reload();
  }
  expect(await text('.cart')).toContain(`2 позиции, 45 шт. с учётом скидки 7% ${SUM}`);
  await button('Оформить заказ').click();
  await button('Отправить заказ').click();
  await page.getByText('Заказ B2B-2044 создан').waitFor();

  // The manager confirms it all the same.
  await page.reload();
  await tab('Заказы');
  await page.locator('tbody tr', { hasText: 'B2B-2044' }).getByText('Подтверждён').waitFor();
  await tab('Счета и оплата');
  const bill = await text('tbody tr', SUM);
  const [invoice] = bill.split(' ');
  expect(bill).toContain('Ожидает оплаты');
  expect(await text('.kpi', 'К оплате')).toContain('19,7 млн ₽');

  await page.reload();
  await beOwner();
  expect(await books(invoice)).toEqual(['Новый', 'Ожидает оплаты', '18,4 млн ₽', '1,3 млн ₽']);

  await restartAt('#client');
  await button('Войти как клиент').click();
  await tab('Счета и оплата');
  await button(`Оплатить: ${invoice}`).click();
  await button('Я оплатил').click();
  await page.getByText(`Счёт ${invoice} оплачен`).waitFor();
  await page.reload();
  expect(await text('.kpi', 'К оплате')).toContain('18,4 млн ₽');
  await beOwner();
  expect(await books(invoice)).toEqual(['Новый', 'Оплачен', '18,4 млн ₽']);
  expect(app.errors).toEqual([]);
});
