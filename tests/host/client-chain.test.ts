/*
 * Follows one order through a single browser profile, as the client who places and pays it and as
 * the owner who reads the books. `restart` switches between the two by way of localStorage and a
 * reload, so whatever the next role sees must have been saved. `books` collects the owner's three
 * views, and the test compares them before and after the payment.
 */
import type { Page } from 'playwright';
import { afterEach, expect, test } from 'vitest';
import { App } from './app.ts';

const app = new App();
/**
 * These are arrow functions kept in fields of `app`, so they work without it and act on the window
 * opened last.
 */
const { button, tab, section, text } = app;
let page: Page;
afterEach(() => app.remove());

/** 30 watches at the client's price. */
const SUM = '1 115 700 ₽';

/** The application is started again, by somebody who has left it at that address. */
async function restart(persona: 'client' | 'owner', address: string): Promise<void> {
  // The function runs in the page and can't see the variables here, so both values go in as an
  // argument.
  await page.evaluate(
    ([who, to]) => {
      localStorage.setItem('kolmo.persona', JSON.stringify(who));
      // replaceState changes the address without a hashchange event, so the running page doesn't
      // react before the reload.
      history.replaceState(null, '', to);
    },
    [persona, address],
  );
  await page.reload();
}

/** What the owner reads of the order in the warehouse, of its invoice, and of what clients owe. */
async function books(): Promise<string[]> {
  await restart('owner', '#erp.orders');
  const order = await text('tbody tr', 'ООО «Velmora Home»', SUM);
  await section('Финансы');
  // Read before going on to the invoices, which are on another tab.
  const debts = await text('.hbars');
  await tab('Счета');
  return [order, await text('tbody tr', 'Velmora Home', '1,1 млн ₽'), debts];
}

test('a client orders and pays: portal, warehouse and finance tell the same, after each restart too', async () => {
  page = await app.open('', '2026-10-15T11:00');
  await restart('client', '#client.catalog');
  await button('В корзину: Смарт-часы Fit 5').click();
  await page.getByLabel('Количество Смарт-часы Fit 5').fill('30');
  await page.keyboard.press('Enter');
  // The cart must outlive a reload.
  await page.reload();
  expect(await text('.cart')).toContain(`1 позиция, 30 шт. с учётом скидки 7% ${SUM}`);
  await button('Оформить заказ').click();
  await button('Отправить заказ').click();
  await page.getByText('Заказ B2B-2044 создан').waitFor();

  // The manager confirms it all the same.
  await restart('client', '#client.orders');
  await page.locator('tbody tr', { hasText: 'B2B-2044' }).getByText('Подтверждён').waitFor();
  const has = (part: string) => expect.stringContaining(part);
  expect(await books()).toEqual([has('Новый'), has('Ожидает оплаты'), has('Velmora Home 1,1 млн ₽')]);

  await restart('client', '#client.invoices');
  // The invoice of 1 115 700 ₽ is about 1,1 million: 19,5 before the payment, 18,4 after it.
  expect(await text('.kpi', 'К оплате')).toContain('19,5 млн ₽');
  await button('Оплатить: СЧ-2026-0915').click();
  await button('Я оплатил').click();
  await page.getByText('Счёт СЧ-2026-0915 оплачен').waitFor();
  expect(await text('.kpi', 'К оплате')).toContain('18,4 млн ₽');
  // Paying settles the invoice and removes the debt, while the order in the warehouse stays new.
  expect(await books()).toEqual([has('Новый'), has('Оплачен'), expect.not.stringContaining('Velmora Home 1,1 млн ₽')]);
  expect(app.errors).toEqual([]);
});
