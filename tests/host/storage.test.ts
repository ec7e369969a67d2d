/*
 * Checks what survives reloads, closing, crashes and a blocked database, and how several windows
 * share one set of data. A test changes something in one page, ends or disturbs it, and reads the
 * result in another page or after a reload. Each test has its own `App`, whose storage outlives
 * `close` and `crash`, so pages opened later start from what was kept.
 */
import type { Page } from 'playwright';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { App, button, createDeal, fillDeal } from './app.ts';

let app: App;
beforeEach(() => {
  app = new App();
});
// The errors are read after the removal, so those that come up while the app shuts down count as
// well.
afterEach(async () => {
  await app.remove();
  expect(app.errors).toEqual([]);
});

/** Waits until the list shows these deals, and none of the others. */
const expectDeals = (page: Page, there: string[], gone: string[] = []) =>
  expect
    .poll(async () => {
      const rows = await page.locator('[data-x=deal]').allTextContents();
      // Names come out in the order of `there`, then `gone`. With there = [A] and gone = [B], a
      // list that still shows B gives [A, B] and the poll goes on until B has left.
      return [...there, ...gone].filter((name) => rows.some((row) => row.includes(name)));
    })
    .toEqual(there);

test('a change is there after a reload at once, and after a power cut a second later', async () => {
  let page = await app.open('#crm.deals');
  await createDeal(page, 'Перед перезагрузкой');
  // There is no pause before this reload: a change must be kept even if the page goes at once. A
  // crash is only promised to spare what is a second old.
  await page.reload();
  await createDeal(page, 'Перед сбоем');
  await page.waitForTimeout(1000);
  await app.crash();
  page = await app.open('#crm.deals');
  await expectDeals(page, ['Перед перезагрузкой', 'Перед сбоем']);
});

test('a page starts without what people have deleted of the demo data', async () => {
  // The app made by `beforeEach` is removed first, because the variable is about to point to
  // another one and `afterEach` would no longer reach it.
  await app.remove();
  // A document without rows says that all of them are gone.
  const types = [
    'approval',
    'bank',
    'company',
    'courier',
    'deal',
    'delivery',
    'invoice',
    'order',
    'po',
    'sku',
    'visitor',
    'wtask',
  ];
  const document = {
    v: 9,
    at: Date.now(),
    data: Object.fromEntries(types.map((type) => [type, []])),
    meta: {},
    trash: [],
  };
  // An init script runs before the page's own scripts on every load, so the app finds the document
  // in place when it starts.
  app = new App((page) =>
    page.addInitScript((text) => localStorage.setItem('kolmo.db', text), JSON.stringify(document)),
  );
  for (const screen of [
    '#finance.invoices',
    '#accounting.bank',
    '#guard.access',
    '#integrations.api',
    '#marketing.plan',
  ]) {
    await app.open(screen);
    await expect.poll(() => app.text('#view')).not.toMatch(/не загрузился/);
  }
  // An empty view would also pass the check for the error text, so the last screen has to show
  // something.
  expect(await app.text('#view')).not.toBe('');
});

test('a decision and what has come of it survive a power cut together or not at all, in every window', async () => {
  const orders = async () => {
    const page = await app.open('#procurement.po');
    return (await page.locator('[data-x=po]').allTextContents()).length;
  };
  const before = await orders();
  // After 100 ms the decision may or may not have been stored, and both are accepted. After a
  // second it must have been.
  for (const [wait, known] of [
    [100, undefined],
    [1000, true],
  ] as const) {
    const [page, other] = [await app.open('#ai.decisions'), await app.open('#ai.decisions')];
    const proposal = (place: Page) => place.locator('article[data-id=ad1]');
    // If the first round's decision survived the crash, the proposal is gone and there is nothing
    // to click. `before` was counted ahead of both rounds, so the sums below still hold.
    if (await proposal(page).count()) await proposal(page).getByRole('button', { name: 'Одобрить' }).click();
    await expect.poll(() => proposal(other).count()).toBe(0);
    await page.waitForTimeout(wait);
    await app.crash();
    const isDecided = !(await proposal(await app.open('#ai.decisions')).count());
    // The order and the log entry must both follow the decision: one more of each if it was kept,
    // none if it was lost. One without the other fails here or two lines below.
    expect(await orders()).toBe(before + Number(isDecided));
    const log = await app.open('#security.audit');
    expect(await log.getByText('Одобрил предложение Mirel').count()).toBe(Number(isDecided));
    if (known) expect(isDecided).toBe(known);
  }
});

test('two windows keep what both do in the same moment, and follow each other to a reset', async () => {
  const pages = [await app.open('#crm.deals'), await app.open('#crm.deals')];
  const names = ['Из первого окна', 'Из второго окна'];
  // Both forms are filled in first, so that only the two key presses remain and the saves fall as
  // close together as possible.
  await Promise.all(pages.map((page, i) => fillDeal(page, names[i])));
  await Promise.all(pages.map((page) => page.keyboard.press('Control+Enter')));
  for (const page of pages) await expectDeals(page, names);

  const settings = await app.open('#settings.data');
  await button(settings, 'Сбросить').click();
  await button(settings, 'Сбросить').click();
  for (const page of pages) await expectDeals(page, ['Оснащение 12 магазинов'], names);

  await createDeal(pages[0], 'До выключения');
  await expectDeals(pages[1], ['До выключения']);
  await pages[0].waitForTimeout(500);
  await settings.getByLabel('Сохранять изменения').click();
  await settings.reload();
  expect(await settings.getByLabel('Сохранять изменения').getAttribute('aria-checked')).toBe('false');
  // With saving off, a new deal still reaches the other open window, but a reload brings back the
  // list without it.
  await createDeal(pages[0], names[0]);
  await expectDeals(pages[1], [names[0]]);
  await pages[1].reload();
  await expectDeals(pages[1], ['Оснащение 12 магазинов'], names);
});

test('what is typed in two windows that close together is offered again', async () => {
  const pages = [await app.open('#crm.deals'), await app.open('#crm.deals')];
  await Promise.all(pages.map((page, i) => fillDeal(page, `Черновик ${i}`)));
  await app.close();
  const page = await app.open('#crm.deals');
  const found: string[] = [];
  // Sending the restored form uses up its draft, so the second round is offered the other one.
  // Which comes first isn't fixed, hence the sort below.
  for (let i = 0; i < 2; i++) {
    await button(page, 'Новая сделка').click();
    await button(page, 'Восстановить').click();
    found.push(await page.getByLabel('Название сделки').inputValue());
    await page.keyboard.press('Control+Enter');
  }
  expect(found.sort()).toEqual(['Черновик 0', 'Черновик 1']);
});

test('a half-written note waits in its conversation, still as a note, until it is sent', async () => {
  let page = await app.open('#support');
  await page.getByLabel('Внутренняя заметка').click();
  await page.locator('#tktText').fill('Уже третья жалоба');
  // The text alone wouldn't show whether it came back as an internal note or as an ordinary reply,
  // so the switch is read with it.
  const waiting = async () => [
    await page.locator('#tktText').inputValue(),
    await page.getByLabel('Внутренняя заметка').isChecked(),
  ];
  await app.close();
  page = await app.open('#support');
  expect(await waiting()).toEqual(['Уже третья жалоба', true]);
  await page.getByLabel('Внутренняя заметка').press('Control+Enter');
  await page.reload();
  // Sending clears both the text and the switch, and the reload proves that no draft was left
  // behind.
  expect(await waiting()).toEqual(['', false]);
});

test('a storage that another program blocks costs nothing', async () => {
  const page = await app.open('#crm.deals');
  await createDeal(page, 'Вчерашняя');
  const other = await app.open();
  await other.evaluate(async () => {
    const [{ name }] = await indexedDB.databases();
    // An IndexedDB transaction stays open as long as each finished request starts another. This
    // one reads without end, and as it is a writing one, other transactions on the same store have
    // to wait until the title becomes 'free'.
    indexedDB.open(name!).onsuccess = ({ target }) => {
      const store = (target as IDBOpenDBRequest).result.transaction('texts', 'readwrite').objectStore('texts');
      const hold = () => {
        if (document.title !== 'free') store.get(0).onsuccess = hold;
      };
      hold();
    };
  });
  await createDeal(page, 'При занятом хранилище');
  await page.reload();
  // While the store is held, only the deal just made is asked for. The older ones are checked
  // after the release.
  await expectDeals(page, ['При занятом хранилище']);
  await createDeal(page, 'И ещё одна');
  await other.evaluate(() => {
    document.title = 'free';
  });
  const all = ['Вчерашняя', 'При занятом хранилище', 'И ещё одна'];
  // Nothing may be lost in the end: the deal from before the block, the one made during it and the
  // one after the reload are all listed, before and after one more reload.
  await expectDeals(page, all);
  await page.reload();
  await expectDeals(page, all);
});
