import type { Page } from 'playwright';
import { afterEach, expect, test } from 'vitest';
import { App, textOf } from './app.ts';
import { amount, money } from './courier-money.ts';
import { press } from './press.ts';

const app = new App();
let page: Page;
afterEach(() => app.remove());

const screen = (selector: string) => textOf(page, `#phone ${selector}`);
const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).last();

/** The courier takes out the phone. */
async function onPhone(): Promise<void> {
  await page.setViewportSize({ width: 390, height: 844 });
  await page.locator('#phone .m-body').waitFor();
  await press(page, { a: 'mRoleSet', v: 'courier' });
}

/** The office looks at the same. */
async function atDesk(): Promise<void> {
  await press(page, { a: 'mRoleSet', v: 'owner' });
  await page.setViewportSize({ width: 1440, height: 900 });
}

/** The next step, which a hasty thumb presses twice. */
const step = (name: string) => page.locator('.m-foot').getByRole('button', { name }).dblclick();

/** Hands the next delivery over. `pay` does what is to be done about the money. */
async function handOver(pay?: () => Promise<unknown>): Promise<void> {
  await step('Вручить заказ');
  const code = /Демо-код: (\d{4})/.exec(await textOf(page, '.modal header'))![1];
  await page.getByLabel('Код из SMS').fill(code);
  await pay?.();
  await button('Вручено').dblclick();
  await page.locator('.toast', { hasText: 'вручена' }).last().waitFor();
}

test('a courier’s day: the office has the deliveries, the cash and its posting, and the next morning brings new ones', async () => {
  page = await app.open('', '2026-10-14T14:10');
  const [held, handedIn, inDesk, turnover] = await money(app);
  await onPhone();
  expect(await screen('.m-body .ends')).toBe('Выполнено 9 из 14 наличные 184 500 ₽');
  await handOver(async () => {
    await page.getByRole('tab', { name: 'Наличные' }).click();
    await page.getByLabel(/^Получено от клиента/).fill('31000');
  });
  await step('Выехал к клиенту');
  await handOver();
  await step('Забрал на складе');
  // Each press is another piece.
  await button('Сканировать').click({ clickCount: 3 });
  await page.locator('.toast', { hasText: 'Заказ у вас' }).waitFor();

  await page.reload();
  await step('Выехал к клиенту');
  await handOver();
  expect(await screen('.m-body .ends')).toBe('Выполнено 12 из 14 наличные 215 400 ₽');
  await page.locator('.m-tabs').getByRole('button', { name: 'Касса' }).click();
  expect(await screen('.m-body .item:has-text("ДС-7716")')).toContain('52 800 ₽ ДС-7716 · Григорий М. · QR по СБП');
  await step('Сдать 215 400 ₽ в кассу');
  await button('Сдать').dblclick();
  await page.locator('.toast', { hasText: 'Сдано 215 400 ₽' }).waitFor();

  await atDesk();
  const cash = 184_500 + 30_900;
  expect(await money(app)).toEqual([held - 184_500, handedIn + cash, inDesk + cash, turnover + cash]);
  await app.tab('Журнал проводок');
  const posting = 'tbody tr:has-text("Приход в кассу: Наложенный платёж, 2 доставки") td:has-text("₽")';
  expect(await amount(app, posting)).toBe(cash);
  await app.section('Доставка');
  expect(await app.text('.crew .item', 'Азиз Юлдошев')).toContain('2 / 12');
  await app.tab('Доставки');
  expect(await app.text('tbody tr', 'ДС-7713')).toContain('Доставлена');
  await app.close();

  page = await app.open('', '2026-10-15T08:30');
  await onPhone();
  // He has what the day's first deliveries have brought.
  await expect.poll(() => screen('.m-body .ends')).toBe('Выполнено 9 из 14 наличные 9 000 ₽');
  await handOver();
  expect(app.errors).toEqual([]);
});
