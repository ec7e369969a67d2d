/*
 * Checks how the phone interface tells gestures apart: moving a row, scrolling, tapping, holding,
 * pulling down, and the same with a mouse. Each test opens a page of its own in the shared
 * browser, jumps straight to a screen and then compares what can be seen before and after a
 * gesture. Distances are chosen in pairs, one just too short and one just long enough, so that
 * together they enclose the threshold. Several checks read at once, without polling, and so also
 * demand that the page has settled when the gesture ends.
 */
import { type Browser, chromium, type Page } from 'playwright';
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

/** Opens the phone: one's own, or the one in the frame of a large window. */
async function open(width: number, height: number, hasTouch: boolean) {
  // A page made directly from the browser gets a context of its own, so nothing stored by one test
  // reaches the next. It closes along with the browser.
  const page = await browser.newPage({ hasTouch, viewport: { width, height } });
  await page.goto(PAGE);
  if (width > 700) await page.locator('[data-a=setDevice][data-v=mobile]').click();
  await page.locator('#phone .m-tabs').waitFor();
  return { page, finger: await Finger.on(page) };
}

/** Goes on to a screen. */
const show = (page: Page, v: string, p = '') => press(page, { a: 'mGo', v, p });

async function openDeals(width: number, height: number, hasTouch: boolean) {
  const { page, finger } = await open(width, height, hasTouch);
  await show(page, 'xl', 'deal');
  // The row is the part that moves; the item around it carries the id and, while the row is aside,
  // the offset.
  const deal = (id: string) => page.locator(`.m-item[data-id="${id}"] > .m-row`);
  await deal('D-1042').waitFor();
  return { page, deal, finger };
}

/** What people see of the list: its title, how far it is scrolled, the rows that don't lie in their places. */
const read = (page: Page) =>
  page.evaluate(() => ({
    title: document.querySelector('.m-nav h1')!.textContent,
    top: Math.round(document.querySelector('.m-body')!.scrollTop),
    aside: [...document.querySelectorAll<HTMLElement>('.m-item')].flatMap((item) => {
      // A row in its place has no inline --dx. Rows without one add nothing to the list, so an
      // empty list means that all lie straight.
      const dx = item.style.getPropertyValue('--dx');
      return dx ? [item.dataset.id] : [];
    }),
  }));

const still = { title: 'Сделки', top: 0, aside: [] };

// Where the machine is so busy that the page answers late, the browser takes a moved row for scrolling.
test('a finger moves rows or the list, never both, and what it can no longer end is undone', { retry: 2 }, async () => {
  const { page, deal, finger } = await openDeals(390, 844, true);
  const [first, second] = [deal('D-1043'), deal('D-1042')];
  // 50 to the side is too little and the row falls back, 60 is enough, though the finger also
  // drifts upwards both times. The list mustn't scroll along, which the top of 0 shows.
  await finger.swipe(first, -50, -20);
  expect(await read(page)).toEqual(still);
  await finger.swipe(first, -60, -30);
  expect(await read(page)).toEqual({ ...still, aside: ['D-1043'] });
  // A tap there closes it. The next one counts again, however soon it comes.
  await finger.tap(first);
  expect(await read(page)).toEqual(still);
  // Measured before the swipe, so that nothing has to be looked up between the swipe and the tap
  // that follows it at once.
  const { x, y } = (await second.boundingBox())!;
  await finger.swipe(first, -120, 0, 2);
  await finger.tap([x + 90, y + 30]);
  await expect.poll(() => read(page)).not.toMatchObject({ title: 'Сделки' });
  await page.locator('[data-a=mBack]').click();

  await finger.down(second);
  // The first move is barely more sideways than upwards, 12 against 11. The list is still expected
  // to take this finger, and the row to stay, even when it then goes far to the left.
  await finger.move(12, -11);
  await finger.move(-150, -80);
  // Resting, it leaves the list no momentum.
  await page.waitForTimeout(150);
  await finger.up();
  const { top, aside } = await read(page);
  expect([top > 60, aside]).toEqual([true, []]);
  // The comparisons below expect the list at its top again.
  await page.locator('.m-body').evaluate((list) => list.scrollTo(0, 0));

  const giveWay = () => finger.join([200, 700]);
  // Two ways to lose the gesture, each tried to the left and to the right. The row has to be aside
  // while the finger is down, and back as soon as the gesture is taken away.
  for (const takeAway of [() => finger.cancel(), giveWay])
    for (const way of [-100, 100]) {
      await finger.down(first);
      await finger.move(way);
      expect((await read(page)).aside).toEqual(['D-1043']);
      await takeAway();
      expect(await read(page)).toEqual(still);
      // A cancelled touch has already ended. After a second finger has joined, they still have to
      // be lifted before the next round can start.
      if (takeAway === giveWay) await finger.up();
    }
  // None of the broken-off moves may have set off an action or opened a sheet.
  expect(await page.locator('.toast, .shade').count()).toBe(0);
});

test('a quick finger moves rows also while the page is busy', { retry: 2 }, async () => {
  const { page, deal, finger } = await openDeals(390, 844, true);
  // Blocks the page for 40 of about every 50 milliseconds, so touch events wait and arrive in
  // bunches.
  await page.evaluate(() =>
    setInterval(() => {
      const end = performance.now() + 40;
      while (performance.now() < end);
    }, 50),
  );
  for (const id of ['D-1043', 'D-1042', 'D-1043', 'D-1042']) {
    await finger.swipe(deal(id), -100, 0, 2);
    // Exactly one id is expected, so moving a row must also bring back the one moved before it.
    expect((await read(page)).aside).toEqual([id]);
  }
});

test('a finger that moves on while the page has no time for it isn’t taken for one that rests', async () => {
  const { page, deal, finger } = await openDeals(390, 844, true);
  // From 20 to about 720 milliseconds after the touch nothing else can run. The moves made
  // meanwhile reach the page late, when a timer for holding may already be due.
  await page.evaluate(() =>
    addEventListener('pointerdown', () =>
      setTimeout(() => {
        const end = performance.now() + 700;
        while (performance.now() < end);
      }, 20),
    ),
  );
  for (const id of ['D-1043', 'D-1042']) {
    await finger.swipe(deal(id), -100);
    expect((await read(page)).aside).toEqual([id]);
  }
});

test('a row moved to the right does what comes next, one that is held offers all, and a list pulled down is refreshed', async () => {
  const { page, deal, finger } = await openDeals(390, 844, true);
  const message = page.locator('.toast');
  const strip = page.locator('.m-body .strip');
  // The strip scrolls sideways itself; a finger on it belongs to the strip.
  await finger.scroll(strip, -100);
  expect(await strip.evaluate((el) => el.scrollLeft)).toBeGreaterThan(50);
  // Each of these falls just short: 80 to the right where 90 acts, and 100 down where 110
  // refreshes. That nothing happens can't be waited for, hence the fixed pause before counting
  // messages.
  await finger.swipe(deal('D-1043'), 80);
  await finger.swipe(deal('D-1043'), 0, 100);
  await page.waitForTimeout(800);
  expect(await message.count()).toBe(0);
  await finger.swipe(deal('D-1043'), 0, 110);
  await message.filter({ hasText: 'Данные обновлены' }).waitFor();
  await finger.swipe(deal('D-1043'), 90);
  await message.filter({ hasText: 'Годовой контракт на доставку: Выиграна' }).waitFor();
  expect(await read(page)).toEqual(still);

  // What has come below the finger isn't pressed when it is lifted.
  await finger.hold(deal('D-1043'), 900);
  const sheet = page.locator('.shade > .pop');
  expect(await sheet.textContent()).toContain('Сделка, D-1043');
  await finger.tap(sheet.getByText('Следить за изменениями'));
  // Holding the row again shows the opposite entry, which proves that the first choice was kept.
  // The second one takes it back.
  await finger.hold(deal('D-1043'));
  await finger.tap(sheet.getByText('Не следить за изменениями'));
  await expect.poll(() => sheet.count()).toBe(0);
});

test.each([
  [1440, 900, 1],
  [1024, 640, 1],
  [1440, 900, 1.25],
])(
  'the mouse moves what a finger would, by the phone’s pixels, in a window of %i × %i, with text of size %d',
  async (width, height, size) => {
    const { page, deal } = await openDeals(width, height, false);
    await page.evaluate((zoom) => {
      // A change of style is no change of the window, so the event that lets the page measure
      // itself again is sent by hand.
      document.documentElement.style.zoom = String(zoom);
      dispatchEvent(new Event('resize'));
    }, size);
    await page.waitForTimeout(300);
    const row = deal('D-1043');
    // The zoom in effect on the row, with that of everything around it. Distances below are in the
    // phone's pixels and multiplied by it: at 0.8, a drag of 58 is 46.4 on the screen.
    const scale = await row.evaluate((el) => el.currentCSSZoom);
    const drag = async (dx: number) => {
      await row.hover();
      const { x, y } = (await row.boundingBox())!;
      await page.mouse.move(x + 200 * scale, y + 20);
      await page.mouse.down();
      await page.mouse.move(x + (200 + dx) * scale, y + 20, { steps: 5 });
      await page.mouse.up();
    };
    // The threshold lies between 54 and 58 of the phone's pixels, whatever the scale. Without
    // scaling, one of the two would fall on the wrong side.
    await drag(-54);
    expect(await read(page)).toEqual(still);
    await drag(-58);
    expect(await read(page)).toEqual({ ...still, aside: ['D-1043'] });
    // A click on a row that is aside puts it back and doesn't open the deal.
    await row.click({ position: { x: 180 * scale, y: 10 } });
    expect(await read(page)).toEqual(still);

    const strip = page.locator('.m-body .strip');
    // Dragging the strip left by 60 and the list up by 60 must scroll each by just that, so
    // content keeps up with the pointer at any scale.
    for (const [what, dx, dy] of [[strip, -60, 0] as const, [row, 0, -60] as const]) {
      const { x, y } = (await what.boundingBox())!;
      await page.mouse.move(x + 100 * scale, y + 20 * scale);
      await page.mouse.down();
      await page.mouse.move(x + (100 + dx) * scale, y + (20 + dy) * scale, { steps: 5 });
      await page.mouse.up();
    }
    expect(Math.round(await strip.evaluate((el) => el.scrollLeft))).toBe(60);
    expect(await read(page)).toEqual({ ...still, top: 60 });
    // Letting go is no click.
    await page.waitForTimeout(100);
    await row.click();
    expect(await read(page)).not.toMatchObject({ title: 'Сделки' });
  },
);

test.each([true, false])('each of several quick presses counts (by a finger: %s)', async (byFinger) => {
  const { page, finger } = await open(390, 844, byFinger);
  // Stands in for the imported press within this test, while show goes on using the imported one.
  // The place is measured once, so that the presses follow each other without a lookup between
  // them.
  const press = async (selector: string, times: number) => {
    const { x, y, width, height } = (await page.locator(selector).first().boundingBox())!;
    const at = [x + width / 2, y + height / 2] as const;
    for (let i = 0; i < times; i++) await (byFinger ? finger.tap(at) : page.mouse.click(...at));
  };
  await show(page, 'login');
  await press('[data-a=mPin]', 4);
  await page.locator('.toast', { hasText: 'С возвращением' }).waitFor();

  await show(page, 'erp');
  await page.locator('[data-a=mOrderSup]').first().click();
  const quantity = page.locator('#mQty');
  const before = Number(await quantity.inputValue());
  // The sheet has come up.
  await page.locator('[data-a=mQty]').first().click();
  // The quotes are needed, as a bare value in a CSS selector can't begin with a digit.
  await press('[data-a=mQty][data-d="1"]', 7);
  await press('[data-a=mQty][data-d="-1"]', 2);
  await expect.poll(() => quantity.inputValue()).toBe(String(before + 4));
});

test('a sheet pulled down by its head closes, but never with what is typed in it', async () => {
  const { page, finger } = await open(390, 844, true);
  const title = page.locator('.modal h2');
  await page.locator('#phone [data-a=mNewTask]').tap();
  const pull = async (dy: number) => {
    // The last title is that of the sheet on top, so a question that has come up is pulled and not
    // the form beneath.
    await finger.down(title.last());
    await finger.move(0, dy);
    await finger.up();
  };
  // Too short to close it: the form has to be there still for the next line to fill it.
  await pull(60);
  await page.locator('.modal input').first().fill('Позвонить в банк');
  await pull(120);
  expect(await title.allTextContents()).toEqual(['Новая задача', 'Выйти без сохранения?']);
  // Pulling the question away answers it with staying, so the form remains. Once its field is
  // empty, the same pull closes it without asking.
  await pull(120);
  expect(await title.allTextContents()).toEqual(['Новая задача']);
  await page.locator('.modal input').first().fill('');
  await pull(120);
  expect(await title.count()).toBe(0);

  // A menu is pulled by whatever stands there, unless somebody only scrolls back to its beginning.
  await page.locator('#phone [data-a=mxCreate]').tap();
  const deal = page.locator('.pop').getByText('Сделку');
  await finger.scroll(page.locator('.pop').getByText('Заказ поставщику'), 0, -100);
  // Goes back 300 after just 100 down. What is left over at the top mustn't close the menu; a new
  // pull that begins there does.
  await finger.scroll([200, 400], 0, 300);
  expect(await page.locator('.pop').evaluate((pop) => pop.scrollTop)).toBe(0);
  await finger.swipe(deal, 0, 120);
  expect(await page.locator('.pop, .modal').count()).toBe(0);
});

test('a finger that scrolls a form from a slider leaves that as it was', async () => {
  const { page, finger } = await open(390, 844, true);
  await show(page, 'xl', 'app');
  await finger.hold(page.locator('.m-row').first());
  await finger.tap(page.locator('.pop').getByText('Изменить'));
  const slider = page.locator('.m-form [type=range]');
  const before = await slider.inputValue();
  await finger.scroll(slider, 0, -120);
  expect(await slider.inputValue()).toBe(before);
  // A sideways move does set the slider, so the unchanged value above doesn't come from one that
  // ignores fingers.
  const { width } = (await slider.boundingBox())!;
  await finger.down(slider);
  await finger.move(-width / 4);
  await finger.up();
  expect(Number(await slider.inputValue())).toBeLessThan(40);
});
