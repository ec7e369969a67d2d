/*
 * Plays one working morning through the phone interface of the built page, by touch at phone size
 * and by mouse on the phone framed in a larger window, and then reads the results on the desktop.
 * A Hand hides which of the two is at work, so the scenario is written once. The steps build on
 * each other: the deal that is edited is then commented on and called about. Most steps wait for
 * their toast before the next begins. The closing checks come after a reload, so they see what the
 * page has stored and not what it held in memory.
 */
import { type Browser, chromium, type Locator, type Page } from 'playwright';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { lean } from '../../tools/browser.mjs';
import { textOf } from './app.ts';
import { PAGE } from './built-page.ts';
import { Finger } from './finger.ts';

let browser: Browser;
beforeAll(async () => {
  browser = await chromium.launch(await lean());
});
afterAll(() => browser.close());

/** What somebody works with: it presses things, and moves them aside. */
interface Hand {
  press(target: Locator): Promise<void>;
  swipe(target: Locator, dx: number): Promise<void>;
}

const mouseOn = (page: Page): Hand => ({
  press: (target) => target.click(),
  async swipe(target, dx) {
    // Hovering scrolls the target into view and waits until it stands still, so the box read next
    // is where the button goes down.
    await target.hover();
    const { x, y, width, height } = (await target.boundingBox())!;
    // The drag starts in the centre: a box at x 500 that is 300 wide gives 650, and a dx of -90
    // ends at 560.
    const [from, middle] = [x + width / 2, y + height / 2];
    await page.mouse.down();
    // In one jump the page would get a single move event; the steps make it a drag.
    await page.mouse.move(from + dx, middle, { steps: 8 });
    await page.mouse.up();
    // The click that belongs to this presses nothing; no hand is as quick with the next one as a test.
    await page.waitForTimeout(100);
  },
});

async function fingerOn(page: Page): Promise<Hand> {
  const finger = await Finger.on(page);
  return { press: (target) => finger.tap(target), swipe: (target, dx) => finger.swipe(target, dx) };
}

/** The owner leaves the desk and goes on working; back there, the desktop shows the same. */
test.each([
  ['with a finger on a phone', 390, 844],
  ['with the mouse in the frame', 1440, 900],
  ['with the mouse in the frame of a small window', 1024, 640],
])('a morning on the phone, %s', async (_, width, height) => {
  const isPhone = width < 700;
  const page = await browser.newPage({ hasTouch: isPhone, viewport: { width, height } });
  page.setDefaultTimeout(60_000);
  const errors: string[] = [];
  page.on('pageerror', ({ message }) => errors.push(message));
  await page.goto(PAGE);
  if (!isPhone) await page.getByRole('radio', { name: 'Мобильное' }).click();
  const hand = isPhone ? await fingerOn(page) : mouseOn(page);
  const screen = page.locator('.m-screen');
  // For a string, exact keeps 'Сохранить' from matching 'Сохранить в CRM'; a pattern ignores it.
  // Of several matches, the last in the document is pressed.
  const press = (name: string | RegExp, place: Locator = page.locator('body')) =>
    hand.press(place.getByRole('button', { name, exact: true }).last());
  const said = (text: string) => page.locator('.toast', { hasText: text }).waitFor();
  const tab = (name: string) => press(name, page.locator('.m-tabs'));

  await tab('Ещё');
  await press('Сделки', screen);
  const deal = screen.locator('[data-id="D-1042"]');
  await hand.swipe(deal.locator('.m-row'), -90);
  await hand.press(deal.getByText('Изменить'));
  await page.getByLabel('Следующий шаг').fill('Выслать договор');
  await press('Сохранить');
  await said('Сохранено');

  await hand.press(deal.locator('.m-row'));
  await screen.getByPlaceholder('Комментарий').fill('Договорились о скидке 3%');
  await press('Отправить', screen);
  await said('Комментарий добавлен');
  await press('Позвонить', screen);
  await page.getByText('00:00').waitFor();
  await press('Завершить звонок');
  await page.getByLabel('Итог звонка').last().fill('Ждёт договор');
  await press('Сохранить в CRM');
  await said('Звонок сохранён');

  // The number of screens to leave isn't fixed, so it goes back until no such button is left.
  // Count doesn't wait, it tells what is there now.
  while (await screen.getByRole('button', { name: 'Назад' }).count()) await press('Назад', screen);
  await tab('Главная');
  await press('Согласовать', screen);
  // Nobody decides about what they haven't seen yet.
  await page.waitForTimeout(500);
  await press(/^Согласовать/, screen.locator('.panel, article').filter({ hasText: 'Shenzhen' }).last());
  await said('Согласовано');
  await press('Назад', screen);

  await tab('Ещё');
  await press('Склад', screen);
  await press(/^Заказать/, screen.locator('.item', { hasText: 'Увлажнитель' }));
  const quantity = page.getByLabel(/^Количество/);
  const proposed = Number(await quantity.inputValue());
  await press('Больше');
  await press('Больше');
  // Both presses must count, and from the proposed number: 20 would become 22.
  expect(Number(await quantity.inputValue())).toBe(proposed + 2);
  await press('Отправить на согласование');
  await said('отправлен на согласование');

  // Whatever was done is there after a restart, and on the desktop.
  await page.reload();
  await page.locator('.m-screen').waitFor();
  await page.setViewportSize({ width: 1440, height: 900 });
  if (!isPhone) await page.getByRole('radio', { name: 'ПК' }).last().click();
  const read = async (address: string, selector: string) => {
    // A new address that differs just after the # wouldn't load the page again. The blank page
    // between forces a full start.
    await page.goto('about:blank');
    await page.goto(PAGE + address);
    return textOf(page, selector);
  };
  expect(await read('#crm.deals~deal:D-1042', '.drawer .details')).toContain('Следующий шаг Выслать договор');
  await page.getByRole('tab', { name: /^Активность/ }).click();
  // The pattern also fixes the order: the result of the call, made later, stands above the
  // comment.
  expect(await textOf(page, '.drawer .timeline')).toMatch(/Ждёт договор.*Договорились о скидке 3%/);
  await read('#finance.payments', '#view');
  expect(await textOf(page, '#view tr', 'Shenzhen')).toContain('Согласовано');
  expect(await read('#procurement.po', '#view tbody tr')).toContain('На согласовании');
  // The listener stays with the page through its reloads, so errors from each start are in here
  // too.
  expect(errors).toEqual([]);
  await page.close();
});
