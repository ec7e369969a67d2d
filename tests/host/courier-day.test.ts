/*
 * Plays a courier's day on a phone and checks the office's books against it. The owner's figures
 * are read first, then the courier delivers, restarts the application and hands in his cash. The
 * owner's figures must then have moved by exactly that cash, and a start on the next morning must
 * bring a fresh day.
 */
import { afterEach, expect, test } from 'vitest';
import { amount, money } from './courier-money.ts';
import { Phone } from './phone.ts';

const phone = new Phone();
const { tap, fill, said, text, section, tab } = phone;
afterEach(() => phone.remove());

const ROLE = 'courier';

/** Hands the next delivery over. `pay` does what is to be done about the money. A hasty thumb presses each step twice. */
async function handOver(pay?: () => Promise<unknown>): Promise<void> {
  await tap('Вручить заказ', 2);
  // The dialog shows the code in its header, so no message is needed. Without four digits there
  // the test stops here.
  const code = /Демо-код: (\d{4})/.exec(await text('.modal header'))![1];
  await fill('Код из SMS', code);
  // Payment comes between the code and the final press; a delivery without `pay` needs none.
  await pay?.();
  await tap('Вручено', 2);
  await said('вручена');
}

test('a courier’s day: the office has the deliveries, the cash and its posting, and the next morning brings new ones', async () => {
  const day = () => text('.m-body .ends');
  await phone.start('owner', '2026-10-14T14:10');
  await phone.sitDown('owner');
  const [held, handedIn, inDesk, turnover] = await money(phone);
  await phone.take(ROLE);
  expect(await day()).toBe('Выполнено 9 из 14 наличные 184 500 ₽');
  await handOver(async () => {
    await tap(phone.page.getByRole('tab', { name: 'Наличные' }));
    // The client gives 31 000 ₽, but the cash grows by the price, 30 900: from 184 500 to 215 400.
    await phone.page.getByLabel(/^Получено от клиента/).fill('31000');
  });
  await tap('Выехал к клиенту', 2);
  await handOver();
  await tap('Забрал на складе', 2);
  // Each press is another piece.
  await tap('Сканировать', 3);
  await said('Заказ у вас');

  // The picked-up order and the cash must survive this restart.
  await phone.restart();
  await tap('Выехал к клиенту', 2);
  await handOver();
  expect(await day()).toBe('Выполнено 12 из 14 наличные 215 400 ₽');
  await tap('Касса');
  // Paid by QR, so these 52 800 ₽ are missing from the cash to hand in.
  expect(await text('.m-body .item', 'ДС-7716')).toContain('52 800 ₽ ДС-7716 · Григорий М. · QR по СБП');
  await tap('Сдать 215 400 ₽ в кассу', 2);
  await tap('Сдать', 2);
  await said('Сдано 215 400 ₽');

  await phone.sitDown('owner');
  const cash = 184_500 + 30_900;
  // `held` already had the 184 500 ₽ of the morning; the 30 900 came and went since. The other
  // three figures grow by the whole 215 400. Double presses must not count twice.
  expect(await money(phone)).toEqual([held - 184_500, handedIn + cash, inDesk + cash, turnover + cash]);
  await tab('Журнал проводок');
  const posting = 'tbody tr:has-text("Приход в кассу: Наложенный платёж, 2 доставки") td:has-text("₽")';
  expect(await amount(phone, posting)).toBe(cash);
  await section('Доставка');
  expect(await text('.crew .item', 'Азиз Юлдошев')).toContain('2 / 12');
  await tab('Доставки');
  expect(await text('tbody tr', 'ДС-7713')).toContain('Доставлена');
  await phone.close();

  // The same profile a day later: the round is back at 9 of 14, and yesterday's cash is gone.
  await phone.start(ROLE, '2026-10-15T08:30');
  // He has what the day's first deliveries have brought.
  await expect.poll(day).toBe('Выполнено 9 из 14 наличные 9 000 ₽');
  await handOver();
  expect(phone.errors).toEqual([]);
});
