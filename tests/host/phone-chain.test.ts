/*
 * Follows one order through five roles on the same phone, with take changing the role between
 * them. What one role finishes must appear as a task or a status for the next, and the numbers of
 * the order and the delivery link the steps. The pick comes up short on purpose, so the smaller
 * quantity has to show in the payment, the invoice and the warehouse task.
 */
import { afterEach, expect, test } from 'vitest';
import { Phone } from './phone.ts';

const phone = new Phone();
const { fill, said, desk, take } = phone;
afterEach(() => phone.remove());

const screen = (...parts: string[]) => phone.text('#phone .m-body', ...parts);

/**
 * Runs the steps strictly one after another. A locator can be passed before its element exists, as
 * it is looked up only when its turn comes.
 */
async function tap(...steps: Parameters<typeof phone.tap>[0][]): Promise<void> {
  for (const what of steps) await phone.tap(what);
}

test('an order goes through all apps: the client, the warehouse, the picker, the dispatcher and the courier each find it in theirs', async () => {
  await phone.start('client', '2026-10-14T10:05');
  const { page } = phone;
  const inSheet = (name: string) => page.locator('.modal').getByRole('button', { name }).last();
  await tap('Каталог', '10: Набор посуды, 12 предметов', 'Оформить');
  await page.getByLabel('Оплата').selectOption('QR по СБП при получении');
  // The order is made on 14 October, so this means the 15th, the day to which the clock is moved
  // later.
  await fill('Дата доставки', 'завтра');
  await tap(inSheet('Отправить заказ'));
  await said('подтвердила заказ B2B-2044');

  await take('wh');
  await tap(/^Заказ ЗК-48211 из B2B-кабинета ждёт сборки/, 'Передать в сборку');
  await phone.restart();
  await take('picker');
  await tap(/^Сборка заказа: ЗК-48211/, 'Начать задание', 'Сканировать');
  // 10 were ordered and 7 are found, hence the 3 that the message reports missing.
  await fill('Количество', '7');
  await tap('Нет нужного количества', 'Завершить задание');
  await said('не хватает 3 шт. Создана доставка ДС-7727');

  await take('dispatch');
  await tap(/^Доставка ждёт курьера ДС-7727/, 'Назначить курьера', page.locator('.modal').getByRole('combobox'));
  await tap(page.getByRole('option', { name: /Азиз Юлдошев/ }), 'Назначить');
  await said('ДС-7727, ООО «Velmora Home»: Назначена');

  // Moves on to the day of delivery before the restart, so that the courier's work opens on that
  // day.
  await page.clock.setFixedTime('2026-10-15T09:30');
  await phone.restart();
  await take('courier');
  await tap('Забрал на складе', 'Сканировать', 'Выехал к клиенту');
  await take('client');
  expect(await screen('B2B-2044')).toContain('Водитель Азиз Юлдошев, прибытие 09:55');
  await take('courier');
  await tap('Вручить заказ');
  // The code is made while the app runs, so its four digits are taken from the sheet's heading and
  // typed back below.
  const [, code] = /Демо-код: (\d{4})/.exec(await phone.text('.modal header'))!;
  // Only the 7 sets that were picked are charged: 7 × 32 540 = 227 780 ₽.
  expect(await phone.text('.modal')).toContain('К оплате 227 780 ₽');
  await fill('Код из SMS', code);
  await tap('Вручено');
  await said('ДС-7727 вручена');

  await take('client');
  await tap('Заказы');
  expect(await phone.text('#phone .m-body .item', 'B2B-2044')).toContain('Доставлен');
  // The invoice is paid only in part, as the courier collected money for 7 of the 10.
  expect(await desk('cfo', 'finance.invoices', 'tbody tr', 'СЧ-2026-0915')).toContain('Оплачен частично');
  expect(await desk('wh', 'erp.wtasks', 'tbody tr', 'ЗК-48211')).toContain('7 из 10 Выполнено');
  expect(phone.errors).toEqual([]);
});
