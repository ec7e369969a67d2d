/*
 * Measures how cards and lists behave on a touch screen of 390 by 844. All tests share one page,
 * opened once, so cards, open lists and the size of the window carry over from one test to the
 * next. Records are opened by press and touched by Finger. A window made lower, 470 instead of
 * 844, stands for the keyboard that covers the rest.
 */
import { type Browser, chromium, type Page } from 'playwright';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { lean } from '../../tools/browser.mjs';
import { textOf } from './app.ts';
import { PAGE } from './built-page.ts';
import { Finger } from './finger.ts';
import { press } from './press.ts';

let browser: Browser;
let page: Page;
let finger: Finger;
beforeAll(async () => {
  browser = await chromium.launch(await lean());
  page = await browser.newPage({ hasTouch: true, viewport: { width: 390, height: 844 } });
  await page.goto(PAGE);
  await page.locator('#phone .m-tabs').waitFor();
  finger = await Finger.on(page);
});
afterAll(() => browser.close());

/** Opens the card of a record. */
async function show(t: string, id: string): Promise<void> {
  await press(page, { a: 'xOpenRef', t, id });
  // Waits for this very record, as the card of an earlier test may still be on the page.
  await page.locator(`.m-card[data-t="${t}"][data-id="${id}"]`).waitFor();
}

test.each([
  ['the sums of an invoice', 'invoice', 'СЧ-2026-0912'],
  ['the offers of a tender', 'rfq', 'ТН-031'],
  ['the quantities of a warehouse task', 'wtask', 'СЗ-4101'],
  ['the goods of a stock count', 'invent', 'ИН-77'],
  ['a long status', 'doc', 'ДГ-118'],
])('a phone is wide enough for %s', async (_, type, id) => {
  await show(type, id);
  const faults = await page.locator('.m-card').evaluate((card) => {
    // The spare pixel allows for rounding, as both widths are whole numbers.
    const cut = [...card.querySelectorAll('.tw, .name > *')].filter((el) => el.scrollWidth > el.clientWidth + 1);
    // Finds words broken in the middle: a range over one word has one rectangle for each line it
    // touches, so two rectangles mean a break. Only runs of letters count, so «Смарт-часы» may
    // break at its hyphen.
    const words = [...card.querySelectorAll('.item > div, .name > b')].flatMap((el) => {
      const text = el.firstChild;
      // An element that is empty or starts with another element has no text of its own to measure
      // here.
      if (!(text instanceof Text)) return [];
      return [...text.data.matchAll(/\p{L}+/gu)].filter(({ index, 0: word }) => {
        const range = document.createRange();
        range.setStart(text, index);
        range.setEnd(text, index + word.length);
        return range.getClientRects().length > 1;
      });
    });
    // Returns the texts instead of a count, so that a failure names what does not fit.
    return [...cut.map((el) => el.textContent), ...words.map(([word]) => word)];
  });
  expect(faults).toEqual([]);
});

test('a second tap on a field chooses nothing in the list that has come up beneath it', async () => {
  await show('deal', 'D-1042');
  const owner = page.locator('.m-fields > [data-id=owner]');
  const before = await owner.innerText();
  await finger.tap(owner);
  // The second tap goes to a point and not to the element, because the list may cover the field by
  // now.
  const { x, y, width, height } = (await owner.boundingBox())!;
  await finger.tap([x + width / 2, y + height / 2]);
  await page.locator('.pop [role=option]').first().waitFor();
  expect(await owner.innerText()).toBe(before);
  // Closes the list, since the next test uses the same page.
  await page.keyboard.press('Escape');
});

test('whoever adds one thing after the other sees where, above the keyboard', async () => {
  // Both edges must lie strictly within the window, so a field that is partly hidden does not
  // pass.
  const isInSight = (selector: string) =>
    page.locator(selector).evaluate((el) => {
      const { top, bottom } = el.getBoundingClientRect();
      return top > 0 && bottom < innerHeight;
    });
  await page.setViewportSize({ width: 390, height: 470 });
  await show('task', 'LM-214');
  for (const field of ['.m-todo input[type=text]', '.m-card .composer textarea']) {
    // One tap serves three entries: the field has to keep the focus after Enter, or the next text
    // would go nowhere.
    await finger.tap(page.locator(field));
    for (const text of ['Первое', 'Второе', 'Третье']) {
      await page.keyboard.type(text);
      await page.keyboard.press('Enter');
      await page.locator('.m-card', { hasText: text }).waitFor();
      expect(await isInSight(field)).toBe(true);
    }
  }
  expect(await textOf(page, '.m-todo')).toContain('Третье');
});

test('whoever has scrolled through what a search has found stays there as the keyboard goes', async () => {
  // Reaches the list through a button with the data attributes that the app acts on. It must be in
  // the document when clicked, or the click would not bubble up to any listener there.
  await page.evaluate(() => {
    const link = document.createElement('button');
    Object.assign(link.dataset, { a: 'mGo', v: 'xl', p: 'deal' });
    document.body.append(link);
    link.click();
    link.remove();
  });
  await finger.tap(page.locator('.m-body input[type=search]'));
  await page.setViewportSize({ width: 390, height: 470 });
  await page.keyboard.type('а');
  const list = page.locator('.m-body');
  await list.evaluate((el) => el.scrollTo(0, 300));
  await page.setViewportSize({ width: 390, height: 844 });
  // Gives a late jump time to happen; checking at once could miss it. The list must be long enough
  // to scroll by 300 in the taller window too, or the browser itself would pull it back.
  await page.waitForTimeout(300);
  expect(await list.evaluate((el) => el.scrollTop)).toBe(300);
});
