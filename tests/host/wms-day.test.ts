/*
 * Plays one warehouse shift on the phone, from receiving through counting to picking, and then
 * reads the desktop screens of three roles to see that they tell the same. The whole test works on
 * one phone and what it has stored, so the steps have to run in this order. Restarts in the middle
 * of tasks show that progress is kept.
 */
import { afterEach, expect, test } from 'vitest';
import { Phone } from './phone.ts';

const phone = new Phone();
const { tap, fill, said, desk } = phone;
afterEach(() => phone.remove());

async function confirm(next: string, answer: string): Promise<void> {
  await tap(next);
  await tap('Подтвердить');
  await said(answer);
}

test('a storekeeper receives less than was ordered, counts and picks on the phone; stock, purchase, delivery and tasks tell the same', async () => {
  await phone.start('picker', '2026-10-14T09:40');
  await tap(/^Приёмка: ЗП-2206/);
  await tap('Сканировать');
  await fill('Количество', '10');
  await tap('Нет нужного количества');
  await said('Недостача отмечена');
  await confirm('Сканировать', 'Взято 40 шт.');
  // The restart falls between taking the goods and closing the task. The task is then opened again
  // and finished without a new scan, so the shortage and the quantity must have been stored.
  await phone.restart();
  await tap(/^Приёмка: ЗП-2206/);
  await tap('Завершить задание');
  await said('Приёмка завершена, не хватает 30 шт. Заказ ЗП-2206 ждёт остальное');

  await tap(/^Инвентаризация/);
  await tap('Начать задание');
  await tap('Посчитать ячейку');
  await tap('Меньше');
  await tap('Меньше');
  await tap('Подтвердить');
  await said('Расхождение -2 шт. Будет в акте');
  await phone.restart();
  await tap(/^Инвентаризация/);
  // One cell was counted before the restart, with two taps on "Меньше" giving -2. The two counted
  // here match.
  await confirm('Посчитать ячейку', 'Совпадает с учётом');
  await confirm('Посчитать ячейку', 'Совпадает с учётом');
  await tap('Завершить задание');
  await said('Остатки скорректированы');

  await tap(/^Сборка заказа: ЗК-48207/);
  await tap('Начать задание');
  for (const cell of ['B-06-2', 'B-02-2', 'C-02-2']) await confirm('Сканировать', `из ячейки ${cell}`);
  await tap('Завершить задание');
  await said('Заказ ЗК-48207 собран. Создана доставка');
  await phone.page.getByText('Все задания выполнены').waitFor();
  await phone.restart();

  expect(await desk('wh', 'erp.inventory', 'tbody tr', 'Кофе в зёрнах')).toContain('176 шт.');
  expect(await desk('wh', 'erp.inventory', 'tbody tr', 'Наушники')).toContain('40 шт.');
  // 160 ordered less the 30 reported missing gives 130, yet the task counts as done while the
  // purchase stays on its way.
  expect(await desk('wh', 'erp.wtasks', 'tbody tr', 'Приёмка: ЗП-2206')).toMatch(/130 из 160 Выполнено/);
  expect(await desk('wh', 'erp.wtasks', '.keepers .item', 'Гузель')).toContain('14 за смену');
  expect(await desk('buyer', 'procurement.po', 'tbody tr', 'ЗП-2206')).toContain('В пути');
  expect(await desk('dispatch', 'delivery.list', 'tbody tr', 'ЗК-48207')).toMatch(/Ждёт курьера/);
  expect(phone.errors).toEqual([]);
});
