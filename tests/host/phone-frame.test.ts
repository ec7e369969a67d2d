/*
 * Switches one running app between desktop and phone, by the size of the window or by the buttons
 * that choose a device, and compares what a person would notice before and after. The tests share
 * a single App, which each of them opens again and which is removed after the last. Most of them
 * take a reading, change the view, wait for the new frame and then expect an equal reading. The
 * last two deal with the way back and with memory.
 */
import { afterAll, expect, test } from 'vitest';
import { App } from './app.ts';

const app = new App();
afterAll(() => app.remove());

const DESKTOP = { width: 1440, height: 900 };
const PHONE = { width: 390, height: 844 };
/** A phone that lies on its side has room for the desktop. */
const TURNED = { width: 844, height: 390 };

/** What somebody would miss if the page had lost it: what is typed, chosen, focused and scrolled to. */
const left = () =>
  app.page.evaluate(() => {
    const el = (selector: string) => document.querySelector<HTMLInputElement>(selector);
    return {
      typed: el('.modal [data-fk=name] input')?.value,
      searched: el('#view input[type=search]')?.value,
      focus: document.activeElement!.closest('[data-fk]')?.getAttribute('data-fk'),
    };
  });

test('the desktop and the phone change into each other, and nothing that was typed is lost', async () => {
  await app.open('#crm.deals');
  await app.page.locator('#view input[type=search]').fill('склад');
  await app.page.locator('#view [data-x=deal]').first().click();
  await app.button('Изменить').click();
  await app.field('Название сделки').fill('Новое название');
  const before = await left();
  // Makes sure that the first reading holds real values. A missing element reads as undefined, and
  // comparing undefined with undefined later would prove nothing.
  expect(before).toMatchObject({ typed: 'Новое название', searched: 'склад', focus: 'name' });
  // Crosses between the two in both directions, twice, and ends on the desktop. The turned phone
  // counts as desktop here, by its width of 844.
  for (const size of [PHONE, TURNED, PHONE, DESKTOP]) {
    await app.page.setViewportSize(size);
    await app.page.locator(size === PHONE ? '#phone' : '#shell').waitFor();
    expect(await left()).toEqual(before);
    // The panel below has room for the deal's name.
    expect((await app.page.locator('.drawer h2').boundingBox())!.width).toBeGreaterThan(180);
  }
  expect(app.errors).toEqual([]);
});

test('the phone is read when somebody first looks at it', async () => {
  await app.open();
  const isThere = () => app.page.evaluate(() => 'phone' in self.parts);
  // Looked at before any switch, as the part stays once it has been read.
  expect(await isThere()).toBe(false);
  await app.page.getByRole('radio', { name: 'Мобильное' }).click();
  expect(await isThere()).toBe(true);
  // Goes back to the desktop, since the tests after this one use the same App.
  await app.page.getByRole('radio', { name: 'ПК' }).last().click();
});

test('each of them comes back as it was left: its screen, how far it was scrolled, and the way back', async () => {
  await app.open();
  // Rounded because a scroll position can be a fraction of a pixel.
  const top = (selector: string) => app.page.locator(selector).evaluate((el) => Math.round(el.scrollTop));
  const scroll = (selector: string) => app.page.locator(selector).evaluate((el) => el.scrollTo(0, 120));
  const device = (name: string) => app.page.getByRole('radio', { name }).last().click();
  await scroll('#view');

  await device('Мобильное');
  await app.page.getByRole('button', { name: 'Ещё' }).last().click();
  await app.page.locator('.m-body [data-v=settings]').first().click();
  // Makes the screen tall enough to be scrolled by 120, however little it holds itself.
  await app.page
    .locator('.m-body')
    .evaluate((el) => el.append(Object.assign(new Image(), { style: 'height: 3000px' })));
  await scroll('.m-body');
  const title = await app.text('.m-nav h1');

  await device('ПК');
  expect(await top('#view')).toBe(120);
  await device('Мобильное');
  expect([await app.text('.m-nav h1'), await top('.m-body')]).toEqual([title, 120]);
  // The phone's own history has to outlast the switches as well: one step back from the settings
  // leads to the screen they were opened from.
  await app.page.getByRole('button', { name: 'Назад' }).click();
  expect(await app.text('.m-body h1')).toBe('Ещё');
  await device('ПК');
  expect(app.errors).toEqual([]);
});

test('a phone that is turned and back again stands where it stood, with what was being chosen there', async () => {
  await app.open();
  await app.page.setViewportSize(PHONE);
  const { page } = app;
  await page.locator('.m-tabs').getByRole('button', { name: 'Ещё' }).click();
  await page.locator('.m-body').getByRole('button', { name: 'Сделки' }).click();
  await page.locator('.m-body').evaluate((el) => el.scrollTo(0, 500));
  // Turns the phone on its side and back, waiting each time for the frame that belongs to the
  // size, and returns how far the list is scrolled then.
  const turn = async () => {
    for (const [size, frame] of [
      [TURNED, '#shell'],
      [PHONE, '#phone'],
    ] as const) {
      await page.setViewportSize(size);
      await page.locator(frame).waitFor();
    }
    return page.locator('.m-body').evaluate((el) => el.scrollTop);
  };
  expect(await turn()).toBe(500);
  await page.getByRole('button', { name: 'Действия со списком' }).click();
  const menu = await app.text('.pop');
  // The second turn happens with the menu open, so both the place in the list and the menu over it
  // must come back.
  expect(await turn()).toBe(500);
  expect(await app.text('.pop')).toBe(menu);
  expect(app.errors).toEqual([]);
});

test('in its frame, in a small window and behind the pictures of all screens, the phone keeps what is typed, and its place', async () => {
  await app.open();
  const { page } = app;
  const choose = (name: string) => page.getByRole('radio', { name }).last().click();
  await choose('Мобильное');
  await page.locator('.m-tabs').getByRole('button', { name: 'Ещё' }).click();
  await page.locator('.m-body').getByRole('button', { name: 'CRM' }).click();
  await page.locator('.m-body').getByRole('button', { name: 'Список сделок' }).click();
  // Several screens can be in the document at once; those that are not in use are inert, and
  // leaving them out gives the locator a single match.
  const search = page.locator('.m-screen:not([inert]) input[type=search]');
  await search.fill('а');
  await page.locator('.m-screen:not([inert]) > .m-body').evaluate((el) => el.scrollTo(0, 400));
  // Notes the search and the deal at a fixed spot. The deal is compared instead of the scroll
  // position, as the frame may be drawn at another scale.
  const look = async () => [
    await search.inputValue(),
    // The deal that stands below the bar.
    await page.locator('.m-screen:not([inert]) > .m-body').evaluate((el) => {
      // The point is given in pixels of the window, so the distance is scaled: at a zoom of 0.75,
      // the 80 pixels become 60.
      const { x, y, width } = el.getBoundingClientRect();
      return document.elementFromPoint(x + width / 2, y + 80 * el.currentCSSZoom)!.closest('.m-item')?.textContent;
    }),
  ];
  const before = await look();
  for (const size of [PHONE, DESKTOP]) {
    await page.setViewportSize(size);
    // Both sizes show the phone, so the class tells whether it fills the window or stands in its
    // frame.
    await page.locator(size === PHONE ? '#phone.whole' : '#phone:not(.whole)').waitFor();
    expect(await look()).toEqual(before);
  }
  await choose('Все экраны');
  await choose('Интерактивно');
  expect(await look()).toEqual(before);
  await choose('ПК');
  expect(app.errors).toEqual([]);
});

test("a phone's own way back closes what lies on top, then leads to the screen before", async () => {
  await app.open();
  await app.page.setViewportSize(PHONE);
  const { page } = app;
  // Stands for the phone's own back button, which goes through the browser's history.
  const back = () => page.evaluate(() => history.back());
  const title = page.locator('.m-body h1');
  await page.locator('.m-tabs').getByRole('button', { name: 'Ещё' }).click();
  await page.locator('.m-body').getByRole('button', { name: 'Сделки' }).click();
  await page.getByRole('button', { name: 'Новая сделка' }).click();
  await app.field('Название сделки').fill('Новая');
  // The form holds typed text, so this first step back leads to a question, which the next line
  // answers.
  await back();
  await app.button('Выйти').click();
  await expect.poll(() => page.getByRole('dialog').count()).toBe(0);
  await back();
  // Going back through the history takes effect later, hence the polling.
  await expect.poll(() => title.textContent()).toBe('Ещё');
  expect(app.errors).toEqual([]);
});

test('a screen that was left takes no memory any more', async () => {
  await app.open();
  await app.page.setViewportSize(PHONE);
  const { page } = app;
  const tab = (name: string) => page.locator('.m-tabs').getByRole('button', { name }).click();
  // The list lives in the page and holds weak references, so it does not itself keep the screens
  // alive.
  const left = await page.evaluateHandle((): WeakRef<Element>[] => []);
  for (let i = 0; i < 6; i++) {
    await tab('Главная');
    // Its pulse moves.
    await page.waitForFunction(() => document.querySelector('.m-pulse > canvas')?.getAnimations().length);
    // Notes the home screen while its animation runs, just before it is left; six rounds give six
    // references.
    await left.evaluate((all) => all.push(new WeakRef(document.querySelector('.m-body')!)));
    await tab('Ещё');
  }
  const session = await page.context().newCDPSession(page);
  const kept = async () => {
    // Collection is forced, as the browser would otherwise do it at a time of its own; this
    // command goes over Chromium's debugging protocol.
    await session.send('HeapProfiler.collectGarbage');
    return left.evaluate((all) => all.filter((screen) => screen.deref()).length);
  };
  // The browser itself may still know the last one.
  await expect.poll(kept).toBeLessThan(2);
  expect(app.errors).toEqual([]);
});
