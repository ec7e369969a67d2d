import { chromium } from 'playwright';
import { expect, test } from 'vitest';
import { lean } from '../../tools/browser.mjs';
import { PAGE } from './built-page.ts';
import { Finger } from './finger.ts';

// Where the machine is so busy that the page answers late, the browser takes a lifted card for scrolling.
test('a finger lifts the card on which it rests, and otherwise scrolls', { retry: 2 }, async () => {
  const browser = await chromium.launch(await lean());
  const page = await browser.newPage({ hasTouch: true, viewport: { width: 1024, height: 640 } });
  const finger = await Finger.on(page);
  await page.goto(`${PAGE}#crm`);
  const card = page.locator('.kcard[data-card="D-1048"]:not(.kghost)');
  await card.evaluate((el) => el.closest('.kanban')!.scrollIntoView({ block: 'center' }));

  /** Puts a finger on the card and moves it there: at once, or when the card has been lifted. */
  const drag = async (rests: boolean, dx: number, dy: number) => {
    const { x, y } = (await card.boundingBox())!;
    await finger.down([x + 60, y + 20]);
    if (rests) await page.locator('.kghost').waitFor();
    await finger.move(dx, dy);
  };
  const scrolled = () => page.locator('#view').evaluate((view) => view.scrollTop);
  const inAir = () => page.locator('.kghost').count();
  const column = () => card.evaluate((el) => el.closest<HTMLElement>('.kcol')!.dataset.col);

  const before = await scrolled();
  await drag(false, 0, 100);
  expect(await inAir()).toBe(0);
  await finger.up();
  await expect.poll(scrolled).toBeLessThan(before - 40);
  await page.waitForTimeout(300);

  const still = await scrolled();
  await drag(true, 230, 40);
  expect(await inAir()).toBe(1);
  await finger.join([500, 300]);
  expect(await inAir()).toBe(0);
  await finger.up();
  expect(await column()).toBe('lead');

  // The last column comes while the finger rests at the edge.
  await drag(true, 650, 40);
  const last = page.locator('.kcol.over[data-col=won]');
  await last.waitFor();
  await finger.up();
  await expect.poll(column).toBe('won');
  expect(await scrolled()).toBe(still);
  expect(await page.locator('.pop, .drawer').count()).toBe(0);
  await browser.close();
});
