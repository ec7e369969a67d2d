import { chromium } from 'playwright';
import { expect, test } from 'vitest';
import { lean } from '../../tools/browser.mjs';
import { PAGE } from './built-page.ts';

// Where the machine is so busy that the page answers late, the browser takes a lifted card for scrolling.
test('a finger lifts the card on which it rests, and otherwise scrolls', { retry: 2 }, async () => {
  const browser = await chromium.launch(await lean());
  const page = await browser.newPage({ hasTouch: true, viewport: { width: 1024, height: 640 } });
  const session = await page.context().newCDPSession(page);
  await page.goto(`${PAGE}#crm`);
  const card = page.locator('.kcard[data-card="D-1048"]:not(.kghost)');
  await card.evaluate((el) => el.closest('.kanban')!.scrollIntoView({ block: 'center' }));

  type Point = readonly [x: number, y: number];
  const touch = (type: 'Start' | 'Move' | 'End', ...points: Point[]) =>
    session.send('Input.dispatchTouchEvent', {
      type: `touch${type}`,
      touchPoints: points.map(([x, y], id) => ({ x, y, id })),
    });
  /** Puts a finger on the card and moves it there: at once, or when the card has been lifted. */
  const drag = async (rests: boolean, [dx, dy]: Point): Promise<Point> => {
    const { x, y } = (await card.boundingBox())!;
    const at = (part: number): Point => [x + 60 + dx * part, y + 20 + dy * part];
    await touch('Start', at(0));
    if (rests) await page.locator('.kghost').waitFor();
    for (const part of [0.1, 0.2, 0.4, 0.6, 0.8, 1]) await touch('Move', at(part));
    return at(1);
  };
  const scrolled = () => page.locator('#view').evaluate((view) => view.scrollTop);
  const inAir = () => page.locator('.kghost').count();
  const column = () => card.evaluate((el) => el.closest<HTMLElement>('.kcol')!.dataset.col);

  const before = await scrolled();
  await drag(false, [0, 100]);
  expect(await inAir()).toBe(0);
  await touch('End');
  await expect.poll(scrolled).toBeLessThan(before - 40);
  await page.waitForTimeout(300);

  const still = await scrolled();
  const held = await drag(true, [230, 40]);
  expect(await inAir()).toBe(1);
  await touch('Start', held, [500, 300]);
  expect(await inAir()).toBe(0);
  await touch('End');
  expect(await column()).toBe('lead');

  // The last column comes while the finger rests at the edge.
  await drag(true, [650, 40]);
  const last = page.locator('.kcol.over[data-col=won]');
  await last.waitFor();
  await touch('End');
  await expect.poll(column).toBe('won');
  expect(await scrolled()).toBe(still);
  expect(await page.locator('.pop, .drawer').count()).toBe(0);
  await browser.close();
});
