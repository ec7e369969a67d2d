/*
 * Opens the deals list on chosen days across one year and compares the closing dates it shows with
 * dates worked out here. What a person entered must keep its date, while the demo deals must move
 * along with the current day. Both tests get a fresh app, and its pages are expected to share
 * stored data, so a deed of one day is still looked for on the later ones.
 */
import type { Page } from 'playwright';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { App, button, createDeal, fillDeal } from './app.ts';

let app: App;
beforeEach(() => {
  app = new App();
});
afterEach(() => app.remove());

/**
 * The days must ascend, because the expectations pile up from one to the next. A key of DEEDS that
 * is missing here would never be acted on.
 */
const DAYS = [
  '2026-10-01',
  '2026-10-02',
  '2026-11-16',
  '2026-12-28',
  '2027-01-07',
  '2027-02-27',
  '2027-04-30',
  '2027-07-01',
  '2027-09-09',
  '2027-10-01',
];

/** A day as lists write it on another one. */
function written(date: string, today: string): string {
  // The year is left out when it is the current one: 2027-03-15 reads "15 мар 2027" on 2026-10-01,
  // but "15 мар" on 2027-04-30. Number also drops the leading zero of the day.
  const [year, month, day] = date.split('-');
  const name = ['янв', 'фев', 'мар', 'апр', 'май', 'июн', 'июл', 'авг', 'сен', 'окт', 'ноя', 'дек'][Number(month) - 1];
  return `${Number(day)} ${name}${today.startsWith(year) ? '' : ` ${year}`}`;
}

/**
 * A date without a time is parsed as UTC and written back as UTC, so neither the time zone nor a
 * clock change shifts the day. Twelve days after 2026-12-28 gives 2027-01-09.
 */
const daysLater = (date: string, days: number) =>
  new Date(Date.parse(date) + days * 86_400_000).toISOString().slice(0, 10);

/** What the list says of the closing of each deal, by the deal's name. */
const closings = async (page: Page) =>
  Object.fromEntries(
    (await page.locator('[data-x=deal]').allInnerTexts()).map((row) => {
      // This leans on the layout of a row: the name is its second line of text and the closing
      // date the last but one. A new column at the end would break it.
      const parts = row.split('\n');
      return [parts[1], parts.at(-2)];
    }),
  );

/** In how many days the deals of the demo data close. */
const AWAY: Record<string, number> = {
  'Оснащение 12 магазинов': 12,
  'Годовой контракт на доставку': 18,
  'Внедрение Tarvik Mirel для сети': 9,
  'Ребрендинг и контент на квартал': 8,
};

/** What a person does on some of the days, and when the deals of it then close. `null` stands for a deleted one. */
const DEEDS: Record<string, { act(page: Page): Promise<void>; closing: Record<string, string | null> }> = {
  '2026-10-01': {
    async act(page) {
      await createDeal(page, 'Своя сделка', '15.03.2027');
      await page.getByRole('row', { name: 'Ребрендинг и контент' }).getByRole('checkbox').check();
      await button(page, /^Удалить/).click();
      await page
        .getByRole('dialog')
        .getByRole('button', { name: /^Удалить/ })
        .click();
    },
    closing: { 'Своя сделка': '2027-03-15', 'Ребрендинг и контент на квартал': null },
  },
  '2026-12-28': {
    async act(page) {
      await page.getByText('Годовой контракт').click();
      await button(page, 'Изменить').click();
      await page.getByRole('textbox', { name: 'Дата закрытия' }).fill('05.08.2026');
      await page.keyboard.press('Control+Enter');
    },
    closing: { 'Годовой контракт на доставку': '2026-08-05' },
  },
  '2027-01-07': {
    async act(page) {
      // The two rows write their dates differently, and one date is already past on the day of the
      // import.
      const rows =
        'Название сделки;Компания;Сумма;Дата закрытия\nИз файла;Velmora Home;100000;2 июн 2027\nИз файла, давняя;Velmora Home;100000;10.12.2026';
      await button(page, 'Импорт').click();
      await page
        .locator('input[type=file]')
        .setInputFiles({ name: 'deals.csv', mimeType: 'text/csv', buffer: Buffer.from(rows) });
      for (const step of ['Проверить данные', /^Импортировать/, 'Готово']) await button(page, step).click();
    },
    closing: { 'Из файла': '2027-06-02', 'Из файла, давняя': '2026-12-10' },
  },
};

test('a year of work: what was entered means the same on every day, and all else is as fresh as on the first', async () => {
  const own: Record<string, string | null> = {};
  for (const today of DAYS) {
    const page = await app.open('#crm.deals', `${today}T10:00`);
    await DEEDS[today]?.act(page);
    Object.assign(own, DEEDS[today]?.closing);
    const demo = Object.entries(AWAY).map(([name, days]) => [name, daysLater(today, days)]);
    // Own entries are spread last, so they win over the demo dates of the same name. A deleted
    // deal keeps its null, which is compared as undefined because the list has no such row.
    const closing = Object.entries<string | null>({ ...Object.fromEntries(demo), ...own });
    await expect
      .poll(async () => {
        const shown = await closings(page);
        return closing.map(([name]) => [name, shown[name]]);
      })
      .toEqual(closing.map(([name, date]) => [name, date ? written(date, today) : undefined]));
    await page.close();
  }
  expect(app.errors).toEqual([]);
});

test('a page left open overnight shows the new day as a new window does, and what is being typed stays', async () => {
  const page = await app.open('#crm.activity', '2026-12-31T18:00');
  await fillDeal(page, 'Недописанная');
  await page.clock.setFixedTime('2027-01-01T09:00');
  const other = await app.open('#crm.activity', '2027-01-01T09:00');
  const screen = (one: Page) => one.locator('#view').innerText();
  // The new window is read once, and the old one is polled until it has caught up with the changed
  // clock.
  await expect.poll(() => screen(page)).toBe(await screen(other));
  expect(await page.getByLabel('Название сделки').inputValue()).toBe('Недописанная');
});
