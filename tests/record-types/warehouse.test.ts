/*
 * Follows goods through the warehouse: tasks that receive, pick, count, move or write off, the
 * purchase orders they fulfil, and the deliveries that picked sales turn into. A test usually
 * creates a task or an order, moves it by status, and compares the stock, the linked records and
 * the last message. The recurring rule is that finishing books goods once, however often a task is
 * reopened, copied or reloaded. New tasks and deploys of stock are read from shared arrays, and
 * the database is reset before each test so the demo quantities hold.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { DELIVS, type Order, type PurchaseOrder, SKUS, type TaskLine, type WarehouseTask, WH_STAFF, WTASKS } from '#data';
import { $$, sum } from '#kit';
import '#record-types/delivery/delivery.ts';
import '#record-types/stock/stock-item.ts';
import '#record-types/supply/order.ts';
import '#record-types/supply/purchase-order.ts';
import '#record-types/warehouse/task.ts';
import { DB, type Row, undo, xCreate, xDelete, xDup, xGet, xRestore, xSetField, xSetStatus, xUpdate } from '#records';
import { isKept } from '#records/list/row/delete.ts';
import { restart } from '../records/restart.ts';

beforeAll(() => DB.init());
// The reset is flushed before the test begins, so a restart inside it cannot load leftovers. Old
// messages are removed because said() reads the last one on the page.
beforeEach(async () => {
  DB.reset();
  await DB.flush();
  for (const el of $$('.toast')) el.remove();
});

/**
 * For f, 0 means nothing found yet, while null stands for a line not counted. An unknown sku still
 * gives a usable line, under a general name.
 */
const line = (sku: string, q: number, f: number | null = 0): TaskLine => {
  const n = SKUS.find((item) => item.sku === sku)?.n ?? 'Товар';
  return { sku, n, cell: 'B-01-1', q, f };
};

const task = (kind: WarehouseTask['kind'], values: Partial<WarehouseTask> = {}): WarehouseTask =>
  xCreate('wtask', { kind, wh: 'Москва', ref: 'Акт', who: WH_STAFF()[0], pri: '2', due: 'сегодня, 18:00', ...values });

/**
 * Only the id is used, so an object from before a restart will do as well.
 */
const finish = ({ id }: WarehouseTask): void => xSetStatus('wtask', id, 'done');

const stockOf = (sku: string) => SKUS.find((item) => item.sku === sku)!.qty;
const said = () => $$('.toast p').at(-1)!.textContent;
/**
 * Fetches the record afresh by id, since an object held from before a restart may no longer be the
 * current one.
 */
const now = <T extends 'wtask' | 'order' | 'po'>(type: T, { id }: { id: string }) => xGet(type, id)!;

// The stock starts at 42 and 18. A receipt adds (42 + 120 = 162), a write-off stops at zero (18 -
// 40 gives 0), and picking or moving leaves the totals alone. A count applies its difference to
// the whole stock: a cell of 12 that lacks 2 turns 42 into 40, not into 10.
test.each<[string, WarehouseTask['kind'], TaskLine[], number[], RegExp]>([
  ['a receipt, as planned', 'recv', [line('EL-1042', 120), line('EL-1188', 40)], [162, 58], /^Приёмка завершена, остатки обновлены/],
  ['more is written off than there is', 'wo', [line('EL-1042', 2), line('EL-1188', 40)], [40, 0], /^Задание СЗ-4106 выполнено$/],
  ['a picking', 'pick', [line('EL-1042', 2)], [42, 18], /^Задание СЗ-4106 выполнено$/],
  ['a move', 'move', [line('EL-1042', 2)], [42, 18], /^Задание СЗ-4106 выполнено$/],
  ['a count that nobody entered', 'count', [line('EL-1042', 42), line('EL-1188', 18)], [40, 18], /расхождение -2 шт\. Остатки/],
  ['a count of one cell, which holds a part', 'count', [line('EL-1042', 12)], [40, 18], /расхождение -2 шт/],
  ['a count without a difference', 'count', [line('EL-1188', 18)], [42, 18], /расхождений нет$/],
  ['unknown goods', 'recv', [line('—', 5)], [42, 18], /^Приёмка завершена/],
])('%s changes the stock once, also when the task was opened again', async (_, kind, lines, stock, message) => {
  const both = () => [stockOf('EL-1042'), stockOf('EL-1188')];
  const { id } = task(kind, { lines });
  xSetStatus('wtask', id, 'work');
  finish(now('wtask', { id }));
  expect(said()).toMatch(message);
  expect(both()).toEqual(stock);
  // Reopened, reloaded and finished again, the task must end at the same stock. The restart in
  // between shows that what was booked is remembered in storage.
  xSetStatus('wtask', id, 'work');
  await restart();
  finish(now('wtask', { id }));
  expect(now('wtask', { id }).st).toBe('done');
  expect(both()).toEqual(stock);
});

test('what was counted holds, and two differences that even out are still reported', () => {
  const r = task('count', { lines: [line('EL-1042', 42), line('EL-1188', 18)] });
  // The differences are +3 and -3. Their sum is zero, so a report based on the sum alone would
  // wrongly say that nothing differed.
  xUpdate('wtask', r.id, { lines: [line('EL-1042', 42, 45), line('EL-1188', 18, 15)] });
  expect(r.prog).toBe('2 из 2');
  finish(r);
  expect([stockOf('EL-1042'), stockOf('EL-1188')]).toEqual([45, 15]);
  expect(said()).toContain('Остатки скорректированы');
});

const COFFEE = 'Кофе в зёрнах, эфиопия 1 кг';

/** An order of coffee for Kazan, which has its own item of that name, and of something that no warehouse knows. */
function orderCoffee(): PurchaseOrder {
  const item = SKUS.find(({ n }) => n === COFFEE)!;
  // The same name now exists under two codes in two warehouses. The 5 pieces in Kazan are the base
  // for the sums in the tests below.
  xCreate('sku', { ...item, sku: 'CF-6001', wh: 'Казань', qty: 5 });
  const lines = [
    { n: COFFEE, q: 30, p: 100 },
    { n: 'Вывеска', q: 1, p: 900 },
  ];
  return xCreate('po', { sup: 'PackPro', wh: 'Казань', eta: '5 мар', st: 'sent', lines });
}

test('goods on their way are expected once; the warehouse takes them in, and the order with them', async () => {
  const order = orderCoffee();
  xSetStatus('po', order.id, 'transit');
  // New tasks are put at the front, so the first one is the task the order has just caused.
  const [{ id }] = WTASKS;
  expect(said()).toBe(`Склад получил задание на приёмку ${id}`);
  // Progress counts pieces over all lines: 30 of coffee and 1 sign make 31.
  expect(now('wtask', { id })).toMatchObject({ kind: 'recv', wh: 'Казань', ref: order.id, due: '5 мар', prog: '0 из 31' });
  // Coffee is matched by name within the ordering warehouse. Goods unknown there keep a dash for a
  // code, but still get a line and a cell.
  expect(now('wtask', { id }).lines.map(({ sku, cell }) => [sku, cell])).toEqual([
    ['CF-6001', 'A-01-1'],
    ['—', 'A-02-1'],
  ]);
  // Sending the order off a second time must find the task that is already waiting instead of
  // adding another.
  xUpdate('po', order.id, { st: 'sent' });
  xSetStatus('po', order.id, 'transit');
  expect(WTASKS.filter(({ ref }) => ref === order.id)).toHaveLength(1);

  finish(now('wtask', { id }));
  // 5 in stock and 30 received make 35; the sign has no stock item and changes nothing.
  expect(stockOf('CF-6001')).toBe(35);
  expect(now('po', order).st).toBe('recv');
  // Somebody takes the status back by hand, and the goods in once more.
  xUpdate('po', order.id, { st: 'transit' });
  await restart();
  xSetStatus('po', order.id, 'recv');
  expect(stockOf('CF-6001')).toBe(35);
});

test('goods that were taken in with their order are not received again', () => {
  const order = orderCoffee();
  xSetStatus('po', order.id, 'transit');
  const [r] = WTASKS;
  // Receiving the order by hand also completes its open task, with all the lines filled in.
  xSetStatus('po', order.id, 'recv');
  expect(r).toMatchObject({ st: 'done', prog: '31 из 31' });
  // A further task for the same order, besides the reopened one, must find nothing left to take
  // in, so the stock stays at 35.
  const second = task('recv', { ref: order.id, lines: [line('CF-6001', 30)] });
  for (const one of [r, second]) {
    xUpdate('wtask', one.id, { st: 'work' });
    finish(one);
  }
  expect(said()).toContain('уже были на складе');
  expect(stockOf('CF-6001')).toBe(35);
});

test('a lorry that brings a part of an order leaves the rest to come', async () => {
  const [first] = WTASKS.filter(({ kind }) => kind === 'recv');
  const order = xGet('po', first.ref)!;
  // Sums the stock by name over all warehouses, so it does not matter which item the goods were
  // booked to.
  const both = () => order.lines.map(({ n }) => sum(SKUS.filter((item) => item.n === n).map(({ qty }) => qty)));
  const [coffee, cups] = both();
  finish(first);
  expect(both()).toEqual([coffee + 120, cups + 40]);
  await restart();
  expect(now('po', order).st).toBe('transit');
  // The same again: of the cups, no more were ordered.
  finish(xDup('wtask', first.id) as unknown as WarehouseTask);
  // The copy brings another 120 of coffee, but the 40 cups were all that had been ordered.
  expect(both()).toEqual([coffee + 240, cups + 40]);
  // Receiving the order itself books only the remainder: 60 more of coffee, up to 300.
  xSetStatus('po', order.id, 'recv');
  expect(both()).toEqual([coffee + 300, cups + 40]);
});

/** The same lines, of which no more than `f` of the first was found. */
const lacking = (lines: readonly TaskLine[], f: number) => lines.map((one, i) => (i ? one : { ...one, f, short: true }));

test('what a lorry lacked is still to come, also when the task was opened again or the order corrected', async () => {
  const order = orderCoffee();
  xSetStatus('po', order.id, 'transit');
  const [{ id, lines }] = WTASKS;
  const once = () => now('wtask', { id });
  xUpdate('wtask', id, { lines: lacking(lines, 18) });
  // with() returns a new array, so the order's own lines stay as they are until xUpdate replaces
  // them.
  xUpdate('po', order.id, { lines: order.lines.with(0, { ...order.lines[0], q: 40 }) });
  // Corrected to 40, the order expects 41 pieces with the sign. Found are 18 and 1, so 22 are
  // missing and the stock is 5 + 18 = 23. The second round must repeat these numbers, not add to
  // them.
  for (let i = 0; i < 2; i++) {
    finish(once());
    expect(said()).toBe(`Приёмка завершена, не хватает 22 шт. Заказ ${order.id} ждёт остальное`);
    expect([once().prog, stockOf('CF-6001'), now('po', order).st]).toEqual(['19 из 41', 23, 'transit']);
    xSetStatus('wtask', id, 'work');
    await restart();
  }
  finish(once());
  // The copy brings what is still missing: 23 + 22 = 45, which is the first 5 and the 40 ordered.
  finish(xDup('wtask', id) as unknown as WarehouseTask);
  expect([stockOf('CF-6001'), now('po', order).st]).toEqual([45, 'recv']);
});

test('an order is received as long as the goods are there that tasks have taken in for it, and takes them along', async () => {
  const order = orderCoffee();
  xSetStatus('po', order.id, 'transit');
  const [{ id }] = WTASKS;
  finish(now('wtask', { id }));
  // Reopening takes the goods out again and sets the order back to being on its way; a single undo
  // has to reverse both.
  xSetStatus('wtask', id, 'work');
  expect([now('po', order).st, stockOf('CF-6001')]).toEqual(['transit', 5]);
  undo();
  expect([now('po', order).st, stockOf('CF-6001')]).toEqual(['recv', 35]);
  // Once its goods are booked, a task can't turn into another kind, which would give the booked
  // quantities a different meaning.
  expect(xSetField('wtask', id, 'kind', 'wo')).toBe('Это поле уже нельзя изменить');

  const [tid] = xDelete('po', order.id);
  expect(stockOf('CF-6001')).toBe(5);
  await restart();
  xRestore(tid);
  expect(stockOf('CF-6001')).toBe(35);
  // Only 10 are left, fewer than the 30 that deleting the order would take out again, so the order
  // has to be kept.
  xUpdate('sku', 'CF-6001', { qty: 10 });
  expect(isKept('po', now('po', order) as unknown as Row)).toBe(true);
});

test('goods come to the warehouse that has ordered them, where only another one has kept any, and lies in the trash', () => {
  const cups = 'CF-5002';
  const { n } = SKUS.find(({ sku }) => sku === cups)!;
  // With the only item of that name in the trash, the receipt must create one for Moscow.
  // Restoring the old item afterwards brings back its own 12, unmixed with the 40.
  const [tid] = xDelete('sku', cups);
  finish(task('recv', { lines: [{ ...line(cups, 40), n }] }));
  expect(SKUS.filter((item) => item.n === n).map(({ wh, qty }) => [wh, qty])).toEqual([['Москва', 40]]);
  xRestore(tid);
  expect(stockOf(cups)).toBe(12);
});

test('the warehouse expects what an order says that was corrected on its way', () => {
  const order = orderCoffee();
  xSetStatus('po', order.id, 'transit');
  const [r] = WTASKS;
  // Here 18 are entered without the mark for a shortage, so they are an interim figure and not a
  // final one.
  xUpdate('wtask', r.id, { lines: r.lines.map((one, i) => (i ? one : { ...one, f: 18 })) });
  xUpdate('po', order.id, { eta: '7 мар', lines: order.lines.with(0, { ...order.lines[0], q: 20 }) });
  expect(r).toMatchObject({ due: '7 мар', prog: '18 из 21' });
  finish(r);
  // Finishing therefore takes in all 20 of the corrected order, 5 + 20 = 25, and nothing is left
  // to come.
  expect(stockOf('CF-6001')).toBe(25);
  expect(now('po', order).st).toBe('recv');
});

test('nobody waits for the goods of a deleted order, until it is restored', async () => {
  const order = orderCoffee();
  xSetStatus('po', order.id, 'transit');
  const [r] = WTASKS;
  // One piece of each line is marked as found, so the restored task can be told from one created
  // anew: 2 of 31 instead of 0.
  xUpdate('wtask', r.id, { lines: r.lines.map((one) => ({ ...one, f: 1 })) });
  const [tid] = xDelete('po', order.id);
  expect(xGet('wtask', r.id)).toBeNull();
  await restart();
  xRestore(tid);
  expect(now('wtask', r)).toMatchObject({ ref: order.id, prog: '2 из 31' });
});

/**
 * The empty address is intended: the delivery then has to make do with the city and a remark that
 * the address is still open.
 */
const sale = (values: Partial<Order> = {}): Order =>
  xCreate('order', {
    cust: 'Марина О.',
    ph: '+7 (916) 204-81-35',
    city: 'Казань',
    addr: '',
    st: 'pick',
    lines: [{ n: COFFEE, q: 1, p: 700 }],
    ...values,
  });

// Only cash to the courier leaves something to collect, here the order's 700; with the other two
// ways the courier asks for 0.
test.each([
  ['Наличные курьеру', 700, 'Только наличные'],
  ['Безнал по счёту', 0, 'По счёту'],
  ['СБП', 0, 'Оплачено онлайн'],
])('a picked order paid by "%s" goes to the couriers, who ask for %d', (pay, cod, how) => {
  const order = sale({ pay });
  finish(task('pick', { ref: order.id }));
  const delivery = DELIVS.find(({ ord }) => ord === order.id)!;
  expect(delivery).toMatchObject({ st: 'new', cust: 'Марина О.', addr: 'Казань, адрес уточняется', cod, pay: how });
  expect(now('order', order).st).toBe('ship');
  expect(said()).toBe(`Заказ ${order.id} собран. Создана доставка ${delivery.id}, диспетчер назначит курьера`);
});

test('nobody brings or pays for what the pickers have not found', () => {
  const lines = [
    { n: 'Наушники TWS Pro, чёрные', q: 3, p: 1000 },
    { n: 'Смарт-часы Fit 5', q: 1, p: 500 },
  ];
  const order = sale({ pay: 'Наличные курьеру', lines, note: 'Позвонить' });
  const ref = order.id;
  const pick = task('pick', { ref, lines: [line('EL-1042', 3), line('EL-1188', 1)] });
  xUpdate('wtask', pick.id, { lines: lacking(pick.lines, 1) });
  // Looked up anew at each call, because finishing the task again may change the delivery.
  const brought = () => DELIVS.find(({ ord }) => ord === ref);
  for (let i = 0; i < 2; i++) {
    finish(pick);
    expect(said()).toContain(`Заказ ${ref} собран, не хватает 2 шт.`);
    // One of three headphones at 1000 and the watch at 500 come to 1500. Reopening and finishing
    // again must give the same delivery, not a second shortage.
    expect(brought()).toMatchObject({ cod: 1500, cmt: 'Позвонить', lack: 'Наушники TWS Pro, чёрные, 2 шт.' });
    xSetStatus('wtask', pick.id, 'work');
  }

  // Of what isn't there at all, there is no parcel either.
  xUpdate('wtask', pick.id, { lines: lacking(pick.lines, 0) });
  finish(pick);
  // items counts lines that have something in them, not pieces: without headphones it is 1, and
  // with all three of them and the watch it is 2.
  expect(brought()).toMatchObject({ cod: 500, items: 1, lack: 'Наушники TWS Pro, чёрные, 3 шт.' });
  // The goods turn up.
  xUpdate('wtask', pick.id, { st: 'work', lines: pick.lines.map((one) => ({ ...one, f: one.q, short: false })) });
  finish(pick);
  expect(brought()).toMatchObject({ cod: 3500, items: 2, lack: '' });

  const other = sale();
  const vain = task('pick', { ref: other.id, lines: [line('EL-1042', 3)] });
  xUpdate('wtask', vain.id, { lines: lacking(vain.lines, 0) });
  finish(vain);
  expect(said()).toBe(`Заказ ${other.id} не собран: товаров нет на складе`);
  // With nothing found there is no delivery, and the order stays in picking.
  expect([other.st, DELIVS.some(({ ord }) => ord === other.id)]).toEqual(['pick', false]);
});

test('an order leaves once, and not when the customer has it or gave it back', () => {
  const count = DELIVS.length;
  for (const st of ['done', 'ret'] as const) {
    const order = sale({ st });
    finish(task('pick', { ref: order.id }));
    expect(now('order', order).st).toBe(st);
  }
  // Counted before the next part, so a parcel for a finished or returned order would show here.
  expect(DELIVS).toHaveLength(count);
  const { id: ref } = sale();
  // Two picking tasks for one order, both finished, must share a single delivery.
  const halves = [task('pick', { ref }), task('pick', { ref })];
  for (const half of halves) finish(half);
  expect(DELIVS).toHaveLength(count + 1);
});

test.each([
  ['Казань', 'pick', [1, 1]],
  ['Казань', 'count', [210, 23]],
  ['Тула', 'count', []],
] as const)('a new task in %s (%s) is about the first two items there', (wh, kind, quantities) => {
  // The status given is ignored, as a new task begins as new. Picking proposes one piece of each
  // item, counting takes the quantities in the books, and a warehouse without items gives no
  // lines.
  const { lines, st } = task(kind, { wh, st: 'done' });
  expect(lines.map(({ q }) => q)).toEqual(quantities);
  expect(st).toBe('new');
});

test('a task that becomes a count has nothing counted yet, and compares with the books', () => {
  const r = task('pick', { lines: [line('EL-1042', 2)] });
  xUpdate('wtask', r.id, { lines: [line('EL-1042', 2, 1)] });
  xSetField('wtask', r.id, 'kind', 'count');
  // Progress changes its unit: a picking counts pieces, 1 of 2, while a count counts lines, 0 of
  // 1. The planned 2 gives way to the 42 in the books, and null keeps "not counted" apart from a
  // counted zero.
  expect([r.prog, r.lines[0]]).toMatchObject(['0 из 1', { q: 42, f: null }]);
  // Undo must bring back the lines together with the kind, otherwise the picked piece would be
  // lost.
  undo();
  expect([r.prog, r.kind]).toEqual(['1 из 2', 'pick']);
});

test('a copy has the same goods, of which nothing is done', () => {
  const done = WTASKS.find(({ st }) => st === 'done')!;
  const copy = xDup('wtask', done.id) as unknown as WarehouseTask;
  // The copy keeps the goods of the finished task but starts with f at 0, so finishing it later is
  // work of its own.
  expect(copy).toMatchObject({ st: 'new', prog: '0 из 1', lines: [{ ...done.lines[0], f: 0 }] });
});
