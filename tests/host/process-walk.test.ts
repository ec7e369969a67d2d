/*
 * Walks a customer's order through nine steps up to the money, comparing at each one the number,
 * the address and the role with a fixed list. It then breaks off a second walk after two steps and
 * reopens the application. The role chosen at the start must be back both times, while the process
 * and the invoice stay behind. Both parts use one App, so the second relies on what the first has
 * stored.
 */
import { afterEach, expect, test } from 'vitest';
import { App } from './app.ts';

const app = new App();
const { button, text } = app;
afterEach(() => app.remove());

const TODAY = '2026-10-15T17:40';
const START = 'Пройти по ролям: Заказ клиента → деньги на счёте';

/** The step, its screen, and whose work it is. */
async function seat(): Promise<string> {
  // Takes the part after the dot: 'автоматически', or the role up to its first comma, as in 'вы —
  // Курьер,'. Without either, the match is null and the test fails here.
  const [, who] = (await text('.walk')).match(/· (автоматически|вы — .*?,)/)!;
  return `${await text('.walk .number')} ${new URL(app.page.url()).hash} ${who}`;
}

test('a walk from an order to its money shows each step where it is done, leaves true papers and ends in the own role', async () => {
  let page = await app.open('', TODAY);
  const ownRole = () => page.getByRole('button', { name: 'Роль: Директор по продажам' }).waitFor();
  await button(/^Роль:/).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Директор по продажам' }).click();
  await page.getByText('Ваше рабочее место готово').waitFor();
  await app.back();

  // The second half of a double click does nothing more.
  await app.section('Сквозные процессы');
  await button(START).dblclick();
  // What others work with can only be looked at.
  await page.getByRole('tab', { name: 'Документы' }).click({ force: true });
  await page.keyboard.press('Control+k');
  expect(await page.getByRole('dialog').count()).toBe(0);
  const seats = [];
  for (let i = 0; i < 9; i++) {
    seats.push(await seat());
    expect(await page.getByText('Раздел недоступен').count(), seats[i]).toBe(0);
    // If the second click counted too, a step would be skipped and the list of seats below
    // wouldn't fit.
    await button(/^Выполнить и/).dblclick();
  }
  expect(seats).toEqual([
    '1 из 9 #client.catalog вы — Клиент B2B,',
    '2 из 9 #trade.agree вы — Директор по продажам,',
    '3 из 9 #portal.today вы — Кладовщик,',
    '4 из 9 #trade.sales вы — Начальник склада,',
    '5 из 9 #portal.today вы — Курьер,',
    '6 из 9 #client.invoices вы — Клиент B2B,',
    '7 из 9 #accounting.journal вы — Бухгалтер,',
    '8 из 9 #onec.sync автоматически',
    '9 из 9 #dashboard вы — Владелец холдинга,',
  ]);
  const done = await text('.modal .body');
  expect(done).toContain('9 шагов, 6 подразделений');
  // The invoice number is made during the walk, so it is read from the summary and looked up at
  // the end.
  const [invoice] = done.match(/СЧ-2026-\d+/)!;
  await button('Готово').click();
  await ownRole();

  // A window that closes on the way opens in the own role. The process has come as far as it was.
  await button(START).click();
  await button('Выполнить и дальше').click();
  await button('Выполнить и дальше').click();
  // Two steps done puts the walk at the third seat, and the list of processes must later say 2/9.
  expect(await seat()).toBe(seats[2]);
  await app.close();
  page = await app.open('', TODAY);
  await ownRole();
  expect(await page.locator('.walk').count()).toBe(0);
  await app.section('Сквозные процессы');
  await app.tab('Запущенные');
  await text('tbody tr', 'Демонстрационный проход', '2/9');

  await page.keyboard.press('Control+k');
  // The search that stayed shut during the walk works again and finds the invoice.
  await page.keyboard.type(invoice);
  await page.keyboard.press('Enter');
  expect(await text('.drawer')).toContain('Оплачен');
  expect(app.errors).toEqual([]);
});
