/*
 * Takes a worker through a day on the phone, from picking shifts to withdrawing pay and giving up
 * a shift, then checks through `desk` that the worker's and the owner's screens agree. The clock
 * is set by hand, since hours and the shift on offer depend on it. The phone is restarted in
 * mid-shift and after the payout, so later steps work on what was stored.
 */
import { afterEach, expect, test } from 'vitest';
import { Phone } from './phone.ts';
import { press } from './press.ts';

const phone = new Phone();
const { tap, fill, said, desk } = phone;
afterEach(() => phone.remove());

const WHO = 'Бахтияр Норматов';

test('a worker takes shifts, works, is paid and gives a shift up on the phone; staffing tells the same, and the next day has its shift', async () => {
  await phone.start('worker', '2026-10-14T07:55');
  const { page } = phone;

  await tap('Найти');
  await tap('Взять смены: Промоутер, Аптеки «Липовый цвет»');
  await tap(page.locator('label', { hasText: '22 окт' }));
  await tap('Подтвердить');
  await said('Смены добавлены: 2');

  await tap('Я на месте');
  await tap('Отметиться');
  await said('Вы на смене с 07:55');
  await phone.restart();
  // The clock moves by 9 hours and 10 minutes, from 07:55 to 17:05, and the shift is expected to
  // count as 9,0.
  await page.clock.setFixedTime('2026-10-14T17:05');
  await tap('Завершить смену');
  await tap('Завершить');
  await said('Смена завершена: 9,0 ч');

  // Both days go through giving up and cancelling that, but only the 21st is taken back at the
  // end. The 22nd stays given up.
  for (const day of ['21 окт', '22 окт']) {
    await tap(new RegExp(`^${day}`));
    await tap('Не смогу выйти');
    await tap('Отменить выход');
    await said('Выход отменён');
    if (day === '21 окт') await tap('Вернуть');
  }

  await tap('Деньги');
  await tap('Вывести на карту');
  await fill('Сумма', '100 000');
  await tap('Вывести');
  await said('100 000 ₽ отправлено на карту');
  await phone.restart();

  expect(await desk('worker', 'portal.today', '.kpi, .stats', 'Заработано')).toContain('449 000 ₽');
  expect(await desk('owner', 'outstaff.orders', 'tbody tr', 'Промоутер × 6')).toMatch(/ 1\/6 .* Подбор$/);
  expect(await desk('owner', 'outstaff.timesheet', 'tbody tr', WHO)).toContain('Tarvik Logistics 9 ч 9 ч 9 ч 27 ч');
  // Before, it were 164 hours and 270 600 ₽.
  expect(await desk('owner', 'outstaff.billing', '.item', WHO)).toContain('173 ч за месяц 185 000 ₽');
  await press(page, { a: 'xOpenRef', t: 'osorder', id: 'АЗ-305' });
  await page.getByRole('tab', { name: /^Связи/ }).click();
  const shifts = page.locator('.drawer .item', { hasText: WHO });
  // A list of exactly one shift also proves that the 22nd has gone from the order.
  expect(await shifts.allInnerTexts()).toEqual([expect.stringContaining('21 окт')]);

  await page.clock.setFixedTime('2026-10-15T07:50');
  await phone.take('worker');
  await tap('Я на месте');
  await tap('Отметиться');
  await said('Вы на смене с 07:50');
  expect(phone.errors).toEqual([]);
});
