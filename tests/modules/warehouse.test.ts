/*
 * Checks that orders, warehouse tasks, cells and storekeepers tell the same story, both on the
 * screen and in the shared lists ORDERS, WTASKS and SKUS. Each test begins with the demo data on
 * the task list of the ERP screen. Records are changed through xCreate and xUpdate or through the
 * page's own buttons, and the result is read from the lists or the page. Where a permission hides
 * a button, its action in A is called directly, to see that it refuses by itself.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { ORDERS, type Order, PERMS, SKUS, type WarehouseTask, WH_STAFF, WTASKS } from '#data';
import { $, $$, A, refill } from '#kit';
import '#kit/styles.css';
import { cellOcc, cellSkus } from '#modules/erp/cells/contents.ts';
import { skuCell } from '#record-types/warehouse/zones.ts';
import '#modules/erp/erp.ts';
import '#modules/styles.css';
import '#record-types/stock/stock-item.ts';
import '#record-types/supply/order.ts';
import '#record-types/warehouse/task.ts';
import { DB, XS, xCreate, xGet, xUpdate } from '#records';
import '#records/styles.css';
import { go, renderApp } from '#shell';
import '#shell/styles.css';
import { start } from '../page/start.ts';

beforeAll(() => DB.init());
beforeEach(async () => {
  DB.reset();
  await DB.flush();
  start('erp', { tab: 'wtasks', wh: 'all' });
});
// Here and not at the end of a test, so that a failed one can't leave its clock to the next.
afterEach(() => vi.useRealTimers());

const said = () => $$('.toast p').at(-1)!.textContent;
/**
 * Its state is "new", which is what a picking wave looks for.
 */
const order = (lines: Order['lines']): Order =>
  xCreate('order', { cust: 'Марина О.', ph: '', city: 'Москва', addr: 'Москва', st: 'new', lines });

test('a wave takes the four newest orders, for two pickers in turns, each half an hour later', async () => {
  // Months count from 0, so this is the 7th of May. At 23:10 the first task is due the same day
  // and the other three after midnight.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2027, 4, 7, 23, 10) });
  // Kazan has an item of that name, too, with another place.
  const item = SKUS.find(({ wh }) => wh === 'Москва')!;
  // Same name, other warehouse: a search by name alone could send the picker to the place in
  // Kazan.
  xCreate('sku', { ...item, sku: 'ZZ-100', wh: 'Казань' });
  order([{ n: item.n, q: 3, p: 100 }]);
  // Nothing in stock has this name. The task must still list it, with a dash for the item, so that
  // it isn't forgotten.
  const { id } = order([{ n: 'Гравировка', q: 1, p: 100 }]);
  const waiting = ORDERS.filter(({ st }) => st === 'new').map((one) => one.id);
  expect(waiting).toHaveLength(5);

  await page.getByRole('button', { name: 'Сформировать волну сборки' }).click();
  // New records stand at the front, so the list is turned round to get the tasks in the order in
  // which they were made.
  const tasks = WTASKS.slice(0, 4).reverse();
  expect(tasks.map(({ ref }) => ref)).toEqual(waiting.slice(0, 4));
  const [first, second] = WH_STAFF();
  expect(tasks.map(({ who }) => who)).toEqual([first, second, first, second]);
  expect(tasks.map(({ due }) => due)).toEqual(['сегодня, 23:40', 'завтра, 00:10', 'завтра, 00:40', 'завтра, 01:10']);
  expect(tasks[0]).toMatchObject({ ref: id, lines: [{ sku: '—', n: 'Гравировка', q: 1 }] });
  expect(tasks[1].lines).toEqual([{ sku: item.sku, n: item.n, cell: skuCell(item), q: 3, f: 0 }]);
  expect(said()).toBe(`Волна сборки: 4 заказа, задания ${tasks.map((task) => task.id).join(', ')} отправлены на ТСД`);
  await expect.element(page.getByText('1 новый заказ ждёт сборки')).toBeVisible();

  // The first call takes the fifth order, which the wave of four has left. The second finds none.
  A.erpWave!(document.body);
  A.erpWave!(document.body);
  expect(said()).toBe('Новых заказов для сборки нет');
});

test('a storekeeper shows the present task, or is free, and what was done today', async () => {
  const [who] = WH_STAFF();
  const done = () => Number(/(\d{1,2}) за смену/.exec(line().textContent!)![1]);
  // Looked up anew at each call, because the page redraws the line when a task changes.
  const line = () => $$('.keepers .item').find((el) => el.textContent!.includes(who))!;
  expect(line().textContent).toContain('Приёмка: ЗП-2206');
  const before = done();
  const own = WTASKS.filter((task) => task.who === who);
  for (const { id } of own) xUpdate('wtask', id, { st: 'done' });
  await expect.poll(() => line().textContent).toContain('Свободен, ждёт задание');
  // With no task to open, the line is a plain div.
  expect(line().localName).toBe('div');
  expect(done()).toBe(before + own.length);

  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 86_400_000 });
  DB.newDay();
  // What was finished yesterday no longer counts, so the number falls back to where it began.
  await expect.poll(done).toBe(before);
  vi.useRealTimers();
  DB.newDay();
});

test('whoever may only look at the warehouse sends nobody', () => {
  XS.asRole = PERMS.ERP.indexOf('read');
  renderApp();
  expect($('[data-a=erpWave]')).toBeNull();
  // The button is gone, but the action can still be called, and it must leave the new orders
  // alone.
  A.erpWave!(document.body);
  expect(ORDERS.some(({ st }) => st === 'new')).toBe(true);
  go('erp', 'cells');
  $('[data-c="B-06-2"]')!.click();
  expect($$('.modal footer button').map((el) => el.textContent)).toEqual(['Печать этикетки']);
  XS.asRole = null;
});

test('a cell that a task names is never free; what is moved lies where it comes from', () => {
  // A move names two cells, as in "B-06-2 → B-01-1". The part before the first space is the one
  // where the goods still lie.
  const named = WTASKS.flatMap(({ wh, lines }) => lines.map(({ cell }) => cellOcc(wh, cell.split(' ')[0])));
  expect(Math.min(...named)).toBeGreaterThanOrEqual(55);
  expect(cellSkus('Москва', 'D-01-1').map(({ sku }) => sku)).toEqual(['EL-1301']);
  expect(cellSkus('Москва', 'B-06-2').map(({ q }) => q)).toEqual([expect.any(Number), 42]);
  const count = WTASKS.find(({ kind }) => kind === 'count')!;
  // 42 are on record and 40 are counted. The cell shows 40 as soon as that is entered, before the
  // task is done.
  xUpdate('wtask', count.id, { lines: count.lines.map((line) => ({ ...line, f: 40 })) });
  expect(cellSkus('Москва', 'B-06-2')[1].q).toBe(40);
});

test('orders, picking tasks and cells name the same goods in the same places', () => {
  // Moves are left out, since their cell text holds two places and can't equal the one place of an
  // item.
  for (const { kind, ref, lines } of WTASKS.filter(({ kind }) => kind !== 'move')) {
    expect(lines.map(({ cell }) => cell)).toEqual(lines.map(({ sku }) => skuCell(xGet('sku', sku)!)));
    const goods = (all: readonly { n: string; q: number }[]) => all.map(({ n, q }) => `${n}: ${q}`);
    if (kind === 'pick') expect(goods(xGet('order', ref)!.lines)).toEqual(goods(lines));
  }
});

test('the map of 136 cells looks through the tasks once', () => {
  let looks = 0;
  const lines: WarehouseTask['lines'] = [{ sku: 'EL-1042', n: 'Наушники', cell: 'B-07-2', q: 1, f: 0 }];
  const many = Array.from({ length: 5000 }, (_, i) => ({
    ...WTASKS[0],
    id: `СЗ-${9000 + i}`,
    // A getter that counts how often the lines are read. One pass makes 5,000 reads; a search for
    // each cell would make 136 × 5,000 = 680,000.
    get lines() {
      looks++;
      return lines;
    },
  }));
  refill(WTASKS, many);
  go('erp', 'cells');
  expect($$('.racks button')).toHaveLength(136);
  expect(looks).toBe(5000);
});

test('each zone is one stop for Tab; the arrows lead through its cells, and Enter opens one', async () => {
  go('erp', 'cells');
  expect($$('.racks [tabindex="0"]').map(({ dataset }) => dataset.c)).toEqual(['A-01-4', 'B-01-4', 'C-01-4', 'D-01-4']);
  $('.racks [tabindex="0"]')!.focus();
  // Right leads from A-01-4 to A-02-4, and Down to the level below, A-02-3.
  await userEvent.keyboard('{ArrowRight}{ArrowDown}{Enter}');
  expect($('.modal h2')!.textContent).toBe('Ячейка A-02-3');
});

// The last column is the quantity found: null for a count that nobody has made yet, 0 for a move
// of which nothing has been carried.
test.each([
  ['count', 'Ячейка B-06-2', 'B-06-2', null],
  ['move', 'Из ячейки B-06-2', 'B-06-2 → B-01-1', 0],
])('from its card, a cell is sent to "%s" with all that lies there', async (k, ref, cell, f) => {
  go('erp', 'cells');
  $('[data-c="B-06-2"]')!.click();
  expect($('.modal .note')!.textContent).toBe('Есть открытые задания по ячейке: СЗ-4102, СЗ-4105');
  // Read before the task is sent, so the expected goods can't be coloured by the new task itself.
  const goods = cellSkus('Москва', 'B-06-2');
  $(`.modal [data-k=${k}]`)!.click();
  $('.modal [data-a=xSubmit].pri')!.click();
  expect(WTASKS[0]).toMatchObject({ kind: k, ref, lines: goods.map((one) => ({ ...one, cell, f })) });
});
