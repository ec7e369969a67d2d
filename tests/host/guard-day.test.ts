import type { Page } from 'playwright';
import { afterEach, expect, test } from 'vitest';
import { App } from './app.ts';
import { press } from './press.ts';

const app = new App();
const { button, section, tab, text } = app;
let page: Page;
afterEach(() => app.remove());

const PHONE = { width: 390, height: 844 };
const DESK = { width: 1440, height: 900 };

/** Somebody takes the phone to do the work of that role. At the desk, they would be shown around first. */
async function be(role: string): Promise<void> {
  await page.setViewportSize(PHONE);
  await press(page, { a: 'personaGo', id: role });
}

const toScreen = (name: string) => page.locator('.m-tabs').getByRole('button', { name }).click();
const said = (message: string) => page.locator('.toast', { hasText: message }).last().waitFor();

/** A step that a hasty thumb presses twice. */
const step = (name: string | RegExp) => button(name).dblclick();

/** What the overview of security says of the posts, the rounds of today, the incidents and the guests. */
async function overview(): Promise<string[]> {
  await section('Охрана');
  const figures = ['На постах сейчас', 'Обходы сегодня', 'Открытые происшествия', 'Гостей на объектах'];
  return Promise.all(figures.map((name) => text('.kpi', name)));
}

/** Who was told behind the bell that somebody has come. */
async function guestsToldTo(role: string): Promise<string[]> {
  await be(role);
  await page.locator('.m-bell').click();
  const titles = await page.locator('.m-body .item b').allInnerTexts();
  return titles.filter((title) => /приш/.test(title));
}

const GUEST = 'Алексей Будзинский';
const WALK_IN = 'Тимур Ожидаев';

test('a guard’s day: security has the round, the guests and the alarm, the hosts hear of their guests, and the next day has its work', async () => {
  page = await app.open('', '2026-10-14T12:55');
  const before = await overview();
  await be('guard');
  await step('Отметиться на посту');
  await step('Подтвердить начало смены');
  await said('Смена начата с опозданием');

  await toScreen('Обход');
  await step('Начать обход');
  await step('Сканировать метку «Ресепшн»');
  await button('Не могу пройти точку').click();
  await page.getByRole('menuitem', { name: 'Нет доступа' }).click();
  await page.reload();
  await page.locator('.m-tabs').waitFor();
  await toScreen('Обход');
  await button('Сканировать метку «Серверная 14»').click();
  await button('Сканировать метку «Паркинг -1»').click();
  await said('Обход завершён с пропусками');

  await toScreen('Гости');
  await page.getByLabel('Код пропуска из SMS').fill('372950');
  await page.keyboard.press('Enter');
  await step('Впустить');
  await said(`${GUEST} вошёл`);
  await button('Пропуск без заявки').click();
  await page.getByLabel('Гость').fill(WALK_IN);
  await page.getByRole('combobox', { name: 'К кому' }).click();
  await page.getByText('Максим Дорошук').last().click();
  await step('Отправить на согласование');
  await said('Гость в списке «Ожидаются»');
  await button(new RegExp(`^${WALK_IN}`)).click();
  await step('Впустить');
  await said(`${WALK_IN} вошёл`);

  await toScreen('Смена');
  await button(/^Тревога/).click();
  await button('Поднять тревогу').click();
  await said('Тревога передана');
  await page.clock.setFixedTime('2026-10-14T19:58');
  await button('Завершить смену').click();
  await page.getByLabel('Комментарий к смене').fill('Ключ от серверной у старшего');
  await step('Завершить');
  await said('Отчёт отправлен');

  expect(await guestsToldTo('employee')).toEqual([`${WALK_IN} пришёл`]);
  expect(await guestsToldTo('cfo')).toEqual([]);
  expect(await guestsToldTo('sec')).toEqual([]);
  await page.setViewportSize(DESK);
  const [posts, , incidents] = before;
  expect(await overview()).toEqual([
    posts,
    'Обходы сегодня 3 из 6 есть пропущенные точки',
    incidents.replace('3', '4'),
    'Гостей на объектах 4 0 ожидается сегодня',
  ]);
  expect(await text('.note', 'Ресепшн')).toContain('Тревожная кнопка');
  await tab('Обходы');
  expect(await text('tbody tr', 'Пахомкин', '17:00')).toContain('4 из 5 Пропущены точки');
  await tab('График смен');
  expect(await text('tbody tr', 'Пахомкин', '12:55')).toContain('Завершена');
  await tab('СКУД');
  const passes = await page.locator('tbody tr').allInnerTexts();
  const own = passes
    .filter((line) => /Будзинский|Ожидаев|Пахомкин/.test(line))
    .map((line) => line.replace(/\s+/g, ' '));
  expect(own).toEqual([
    expect.stringMatching(/^19:58 Виктор Пахомкин .*Конец смены/),
    expect.stringMatching(/^12:55 Тимур Ожидаев .*Вход/),
    expect.stringMatching(/^12:55 Алексей Будзинский .*Вход/),
    expect.stringMatching(/^12:55 Виктор Пахомкин .*Начало смены/),
  ]);
  await app.close();

  page = await app.open('', '2026-10-15T07:50');
  await be('guard');
  await step('Отметиться на посту');
  await step('Подтвердить начало смены');
  await said('Смена начата в 07:50');
  await toScreen('Обход');
  await step('Начать обход');
  await button('Сканировать метку «Ресепшн»').waitFor();
  expect(app.errors).toEqual([]);
});
