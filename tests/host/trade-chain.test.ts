/*
 * Sells goods to a client with an overdue debt, first by an approved exception and then after the
 * debt is paid. After each step `books` gathers stock, settlement, debts and expected payments
 * from four screens, and the test compares them as one object, so a screen that lags behind fails
 * it. The app is closed after the first sale is billed, and the rest goes on the next day from
 * stored data.
 */
import type { Page } from 'playwright';
import { afterEach, expect, test } from 'vitest';
import { App } from './app.ts';

const app = new App();
const { button, field, tab, section, text, back } = app;
let page: Page;
afterEach(() => app.remove());

const TODAY = '2026-10-15T17:40';
const TOMORROW = '2026-10-16T09:05';
/** They should have paid 44 million a week ago. */
const CLIENT = 'Lenorra';
/** There are 18 of them. */
const GOODS = 'Смарт-часы Fit 5';

/**
 * Goes through section and tab each time, so it doesn't matter which section the last step ended
 * in.
 */
async function openSale(id: string): Promise<void> {
  await section('Торговля');
  await tab('Реализации');
  await page.locator('tbody').getByText(id).click();
}

/**
 * Takes every element that names the client. Runs of whitespace, line breaks included, become one
 * space, so a table row can be compared with a single line of text.
 */
const all = async (selector: string): Promise<string[]> =>
  (await page.locator(selector, { hasText: CLIENT }).allInnerTexts()).map((said) => said.replace(/\s+/g, ' ').trim());

/** The goods in stock, and what the client owes: by the settlements, the finance overview and the payment calendar. */
async function books() {
  // Callers come from an open sale or return, so it steps back first. It ends on the payment
  // calendar, and what follows has to start from there.
  await back();
  await section('ERP и склад');
  const [stock] = (await text('tbody tr', GOODS)).match(/\d+ шт/)!;
  await section('Торговля');
  await tab('Взаиморасчёты');
  const [settlement] = await all('tbody tr');
  await section('Финансы');
  const debts = await all('.hbars > *');
  await tab('Платёжный календарь');
  return { stock, settlement, debts, planned: await all('tbody .stack > *') };
}

test('a client who owes money gets goods by an exception or once it is paid: stock, debts and expected money tell the same', async () => {
  page = await app.open('#trade.agree', TODAY);
  await page.getByText(`${CLIENT}: оснащение офисов`).click();
  await button('Изменить').click();
  await field('Порядок оплаты').selectOption('Отсрочка 14 дней');
  await button('Сохранить').click();
  await back();
  await openSale('РТ-3304');
  await button('Провести и отгрузить').click();
  await button('Запросить исключение').click();
  // The calendar expects 22 million from this invoice, half of the 44 million that the other two
  // screens show as owed.
  const late = 'Ожидаем просроченный СЧ-2026-0907, Lenorra 22 млн ₽';
  expect(await books()).toEqual({
    stock: '18 шт',
    settlement: 'Lenorra 40 млн ₽ 44 млн ₽ — 44 млн ₽ — — — Просрочка',
    debts: ['Lenorra 44 млн ₽'],
    planned: [late],
  });

  // `books` has left the page in the finance section, where this tab is.
  await tab('Согласования');
  await button(/^Согласовать.*Lenorra/).click();
  await openSale('РТ-3304');
  await button('Провести и отгрузить').click();
  // Only what is there can go: all 18 pieces leave, and the stock is 0 the next day.
  await button('Отгрузить частично').click();
  await button('Выставить счёт').click();
  await page.getByText('выставлен на основании РТ-3304').waitFor();

  await app.close();
  page = await app.open('#trade.sales', TOMORROW);
  // The new invoice adds 1,4 to the 44 million: 45,4 in all, of which 44 are overdue.
  const billed = {
    settlement: 'Lenorra 40 млн ₽ 45,4 млн ₽ 1,4 млн ₽ 44 млн ₽ — — — Просрочка',
    debts: ['Lenorra 44 млн ₽', 'Lenorra 1,4 млн ₽'],
    planned: [late, 'Оплата счёта СЧ-2026-0915, Lenorra 1,4 млн ₽'],
  };
  expect(await books()).toEqual({ stock: '0 шт', ...billed });
  await openSale('РТ-3304');
  await button('Покупатель подписал').click();
  await button('Оформить возврат').click();
  await field('Причина').selectOption('Не подошёл');
  await button('Создать').click();
  await button('Открыть').click();
  await button('Принять на склад').click();
  // The return brings one piece back into stock, but the sums owed and expected stay as they were
  // billed.
  expect(await books()).toEqual({ stock: '1 шт', ...billed });

  // The exception was for one sale. The next one goes once the money has come.
  await section('Торговля');
  await tab('Реализации');
  await button('Новая реализация').click();
  await field('Покупатель').click();
  await page.keyboard.type(CLIENT);
  await page.keyboard.press('Enter');
  await field('Наименование').fill(GOODS);
  await button('Создать').click();
  await button('Открыть').click();
  await button('Провести и отгрузить').click();
  await page.getByText('просрочка 44 000 000 ₽').waitFor();
  // The refused sale isn't lost: it stays unposted and is opened again once the debt is paid.
  await button('Отмена').click();
  await back();
  await section('Финансы');
  await tab('Счета');
  await page.getByText('СЧ-2026-0907').click();
  // Paying the old invoice takes 44 million off, which leaves 1,4 of the 45,4, within the limit of
  // 40.
  await button('Отметить оплаченным').click();
  await button('Сохранить').click();
  await back();
  // This is the number the sale created above has received.
  await openSale('РТ-3307');
  await button('Провести и отгрузить').click();
  // The returned piece goes out, so stock is 0 again. The sale hasn't been billed, so the debt
  // stays at 1,4 million.
  expect(await books()).toEqual({
    stock: '0 шт',
    settlement: 'Lenorra 40 млн ₽ 1,4 млн ₽ 1,4 млн ₽ — — — — В лимите',
    debts: ['Lenorra 1,4 млн ₽'],
    planned: ['Оплата счёта СЧ-2026-0915, Lenorra 1,4 млн ₽'],
  });
  expect(app.errors).toEqual([]);
});
