/*
 * Drives the app's pages through a purchase, from goods that run short to goods on the shelf, and
 * then reads the result on several screens. The order's number, taken from the drawer once the
 * order exists, is the thread by which finance, purchasing and the warehouse are searched. Closing
 * the app and opening it on a later date cuts the work in two, so the second half rests on what
 * the first half left stored. Each step needs the state that the one before it made.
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
const TOMORROW = '2026-11-01T08:05';
/** The warehouse in Moscow has 86 of them, and 500 are on their way. */
const COFFEE = 'Кофе в зёрнах, эфиопия 1 кг';
/** Both come from another supplier. */
const OTHERS = ['Смарт-часы Fit 5', 'Наушники TWS Pro, чёрные'];

/** Takes a choice from the menu behind a button. */
async function choose(menu: string | RegExp, choice: string): Promise<void> {
  await button(menu).click();
  // The prefix match takes in menuitemradio and menuitemcheckbox too. The text must fit one entry
  // only, or the click fails.
  await page.locator('[role^=menuitem]', { hasText: choice }).click();
}

test('what runs out is ordered from each supplier, approved, checked and taken in: all screens tell the same, the next day too', async () => {
  page = await app.open('#trade.needs', TODAY);
  // The days follow from the numbers beside them: (86 + 500) / 44 = 13.3, shown as 13.
  expect(await text('tbody tr', COFFEE)).toContain('Arvelo Coffee 86 500 44 13 дн. 5 дн. 960');
  // Clears the whole choice first, so that just the three goods named here are ordered.
  await page.getByLabel('Заказать всё').uncheck();
  for (const goods of [COFFEE, ...OTHERS]) await page.getByLabel(`Заказать ${goods}`).check();
  await button('Создать заказы поставщикам').click();
  // Three goods make two orders, as the last two share a supplier.
  await page.getByText('Создано 2 заказа поставщикам').waitFor();
  expect(await text('tbody tr', COFFEE)).toContain('500 в черновиках 960 44 13 дн. 5 дн. не нужно');

  await button('Открыть').click();
  expect(await text('tbody tr', 'Shenzhen Vorael')).toContain('Москва 2 11 136 400 ₽ Черновик');
  await page.locator('tbody tr', { hasText: '6 019 200' }).click();
  // The number is not known beforehand, so it is read here; without a match the destructuring
  // throws and the test ends at this line.
  const [order] = (await text('.drawer header')).match(/ЗП-\d+/)!;
  await button('Отправить на согласование').click();
  await page.getByText('запрос ушёл на согласование в финансы').waitFor();
  await back();
  await section('Финансы');
  await tab('Платёжный календарь');
  expect(await text('tbody tr', 'сегодня')).toContain(`${order}: Arvelo Coffee 7,3 млн ₽`);

  await app.close();
  page = await app.open('#finance', TOMORROW);
  await tab('Согласования');
  await page.getByRole('article').filter({ hasText: order }).getByRole('button', { name: 'Согласовать' }).click();
  await section('Закупки');
  await tab('Заказы поставщикам');
  await page.getByText(order, { exact: true }).click();
  for (const step of ['Согласовать и отправить', 'Отметить «В пути»']) await button(step).click();
  await back();

  await section('Складские операции');
  await button('Новое поступление').click();
  await field('Заказ поставщику').click();
  await page.keyboard.type(order);
  await page.keyboard.press('Enter');
  await field('Ветсертификат (ВСД)').selectOption('Ожидает гашения');
  await button('Создать').click();
  await page.locator('tbody tr', { hasText: order }).click();
  // This first attempt is meant to be refused: the certificate was entered as still waiting, and
  // the goods may come in only after it is dealt with.
  await button('Принять на склад').click();
  await page.getByText('Сначала погасите ветеринарный сертификат').waitFor();
  await button('Погасить ВСД в Меркурии').click();
  await choose('Действия', 'Акт о расхождениях');
  // 10 of the 960 are missing, so 950 are left to check, and the stock becomes 86 + 950 = 1 036.
  await field('Сколько не пришло').fill('10');
  await button('Оформить акт').click();
  await choose(/: Расхождения$/, 'Приёмка');
  await choose('Действия', 'Сканировать коды маркировки');
  expect(await text('.drawer')).toContain('Проверено 950 из 950');
  await button('Принять на склад').click();
  await page.getByText('Товар принят на склад Москва').waitFor();
  await back();

  await section('ERP и склад');
  expect(await text('tbody tr', COFFEE)).toContain('Москва 1 036 шт.');
  await tab('Задания склада');
  expect(await text('tbody tr', order)).toContain('Выполнено');
  await section('Закупки');
  await tab('Заказы поставщикам');
  expect(await text('tbody tr', order)).toContain('Получен');
  await section('Торговля');
  await tab('Обеспечение');
  // Days are rounded down: (1 036 + 500) / 44 = 34.9 gives 34.
  expect(await text('tbody tr', COFFEE)).toContain('1 036 500 44 34 дн.');
  expect(app.errors).toEqual([]);
});
