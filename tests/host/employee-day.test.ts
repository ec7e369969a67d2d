/*
 * Does an employee's errands on the phone in one go and then looks each of them up on the office
 * screens, mostly as the owner. The phone is restarted twice on the way, so the office checks rest
 * on stored data and not on what the open page remembers.
 */
import { afterEach, expect, test } from 'vitest';
import { Phone } from './phone.ts';

const phone = new Phone();
const { tap, fill, said, desk } = phone;
afterEach(() => phone.remove());

test('an employee ticks off a task, asks for a trip, books a room, signs and takes a vacation on the phone; the office has it all', async () => {
  await phone.start('employee', '2026-10-14T09:40');

  await tap(/^Выполнено: Единый поиск/);
  await said('Готово');

  await tap('Заявка');
  await tap(/^Командировка/);
  await fill('Тема', 'Поездка на склад в Казань');
  await tap('Отправить');
  await said('Заявка создана');
  await tap('Назад');
  await tap('Назад');

  await tap('Переговорная');
  await tap('10:00: Ока');
  await fill('Тема', 'Разбор поиска');
  await tap('Забронировать');
  await said('Бронь создана');
  // The booking has to be among today's meetings in a page that has just started.
  await phone.restart();
  await phone.page.locator('.m-body', { hasText: 'Встречи сегодня' }).getByText('10:00–11:00 · Ока').waitFor();

  await tap(/документа ждут вас/);
  await tap(/^Подписать/);
  await said('Документ подписан электронной подписью');
  await tap('Оформить');
  await tap('Отправить');
  await said('Заявка на отсутствие создана');
  await phone.restart();

  expect(await desk('employee', 'portal.docs', '.panel', 'Мои документы')).toContain('о повышении оклада');
  expect(await desk('owner', 'projects.list', 'tbody tr', 'Единый поиск')).toContain('Готово');
  expect(await desk('owner', 'desk.all', 'tbody tr', 'Поездка на склад')).toContain('Анна Берестова');
  expect(await desk('owner', 'booking.schedule', 'tbody tr', 'Ока')).toContain('Разбор поиска');
  // No dates are typed above: the start on 21 October and the 5 are what the phone itself has put
  // into the request.
  expect(await desk('owner', 'hr.leave', 'tbody tr', '21 окт')).toMatch(/Максим Дорошук.* 5 .*На согласовании/);
  expect(phone.errors).toEqual([]);
});
