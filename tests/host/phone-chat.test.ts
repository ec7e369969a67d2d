/*
 * Checks where a conversation stands while replies arrive, with a finger on a touch screen.
 * Messages are sent by say, which hands back a way to wait for the answer, so that the test can
 * scroll, type or open a menu in between. The position is read before and after by place. The
 * cases build on each other in one conversation, and each begins where the last one left the view.
 */
import { type Browser, chromium } from 'playwright';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { lean } from '../../tools/browser.mjs';
import { PAGE } from './built-page.ts';
import { Finger } from './finger.ts';
import { press } from './press.ts';

let browser: Browser;
beforeAll(async () => {
  browser = await chromium.launch(await lean());
});
afterAll(() => browser.close());

test('a reply leaves alone what somebody reads further up, writes or has open; at the end, they see it come', async () => {
  const page = await browser.newPage({ hasTouch: true, viewport: { width: 390, height: 700 } });
  await page.goto(PAGE);
  await page.locator('#phone .m-tabs').waitFor();
  const finger = await Finger.on(page);
  await press(page, { a: 'mGo', v: 'mc_chat', p: 'grp-mgmt' });
  const view = page.locator('#phone message-scroll');
  // Leaves out the sign that somebody is writing, so that it is never counted as a message.
  const messages = view.locator('.msg:not(.writing)');
  const field = page.locator('#cxText');

  /** Says something, and tells when somebody has answered. */
  async function say(text: string): Promise<() => Promise<unknown>> {
    // With 12 messages before, the new one has index 12 and its answer index 13.
    const before = await messages.count();
    await field.fill(text);
    await finger.tap(page.getByRole('button', { name: 'Отправить' }));
    await messages.nth(before).waitFor();
    // Returns a function and not the promise itself: an async function would wait for a returned
    // promise, and say would end only after the answer.
    return () => messages.nth(before + 1).waitFor();
  }
  /** How far the end of the conversation lies below what is seen, and where its first message stands. */
  const place = () =>
    view.evaluate((el) => ({
      below: Math.abs(Math.round(el.scrollTop)),
      first: Math.round(el.querySelector('.msg')!.getBoundingClientRect().top),
    }));

  // The scroll position is 0 at the end of the conversation, where it opens, and grows in size
  // further up.
  expect((await place()).below).toBe(0);
  await finger.scroll(view, 0, 300);
  expect((await place()).below).toBeGreaterThan(200);
  // Whoever writes is led to what they have written.
  let answered = await say('Кто едет на склад?');
  await expect.poll(place).toMatchObject({ below: 0 });

  await finger.scroll(view, 0, 300);
  await field.fill('И ещё');
  const reading = await place();
  await answered();
  // Compares where the first message stands, not the distance to the end, because that distance
  // grows with the reply.
  expect(Math.abs((await place()).first - reading.first)).toBeLessThan(2);
  expect([await field.inputValue(), await field.evaluate((el) => el === document.activeElement)]).toEqual([
    'И ещё',
    true,
  ]);

  answered = await say('Во сколько?');
  // 50 pixels from the end still counts as being there, so the view must follow the reply.
  await finger.scroll(view, 0, 50);
  await answered();
  await expect.poll(place).toMatchObject({ below: 0 });

  answered = await say('Договорились');
  await finger.tap(messages.last().locator('.lines'));
  const sheet = page.getByRole('menuitem', { name: 'Ответить' });
  await sheet.waitFor();
  // The reply comes while the menu is open. The entry must still be there to be tapped, and must
  // lead to answering somebody.
  await answered();
  await finger.tap(sheet);
  await page.getByText('Ответ Роман Ладынин').waitFor();

  // Who looks something up comes back to where they were reading.
  await finger.scroll(view, 0, 300);
  const before = await place();
  await finger.tap(page.locator('#phone [data-v=mc_info]'));
  await page.getByRole('heading', { name: 'О чате' }).waitFor();
  await finger.tap(page.getByRole('button', { name: 'Назад' }));
  await expect.poll(place).toEqual(before);
  await page.close();
});
