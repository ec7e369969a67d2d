/*
 * Checks how much of an item has to be ordered, and how ticked needs become draft orders to
 * suppliers. The first half creates items, orders and a warehouse task and reads the computed
 * needs directly; the second half works through the page, its checkboxes, button and messages. The
 * tests share one database and one page, so both are set up anew before each test.
 */
import { beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import { PO, type PurchaseOrder, type Sku, SUPPLIERS } from '#data';
import { $, $$, dateStr, run } from '#kit';
import { DB, xCreate, xUpdate } from '#records';
import { personaSet } from '#roles/switching/switch.ts';
import { go } from '#shell';
import { trNeeds } from '#trade/needs/needed.ts';
import { figures, words } from '../page/read.ts';
import { start } from '../page/start.ts';

beforeEach(() => {
  DB.reset();
  start('trade', { tab: 'needs' });
});

/** Something new in the stock list, sold ten times a day by a supplier who takes 10 days. */
function item(values: Partial<Sku> = {}): Sku {
  // One test may create several items, and they have to share one supplier, so it is created only
  // the first time.
  if (!SUPPLIERS.some(({ n }) => n === 'Десять дней'))
    xCreate('supplier', { n: 'Десять дней', c: 'Россия, Тверь', lead: '10 дней' });
  return xCreate('sku', {
    n: 'Плед',
    wh: 'Москва',
    qty: 0,
    price: 200,
    cost: 100,
    sold: 10,
    sup: 'Десять дней',
    ...values,
  });
}
const order = (q: number, values: Partial<PurchaseOrder> = {}) =>
  xCreate('po', {
    sup: 'Десять дней',
    wh: 'Москва',
    eta: dateStr(3),
    st: 'sent',
    lines: [{ n: 'Плед', q, p: 100 }],
    ...values,
  });
/**
 * Throws in the caller when the item is not among the needs, because the result is used without a
 * check.
 */
const needOf = ({ sku }: Sku) => trNeeds().find((one) => one.item.sku === sku)!;

// The target is the delivery time plus 30 days of sales: (10 + 30) × 10 = 400. What is in stock
// and on its way is taken off, and the rest goes up to full tens, so 399 in stock still needs 10.
// Cover is in whole days. With 20 in stock the goods last 2 days and the delivery comes on day 3,
// so it does not prolong the cover, yet its 50 still lower the need to 330.
test.each<[string, Partial<Sku>, [q: number, values?: Partial<PurchaseOrder>][], cover: number, need: number]>([
  ['covers the delivery and a month', { qty: 100 }, [], 10, 300],
  ['is ordered by tens', { qty: 399 }, [], 39, 10],
  ['needs nothing when there is enough', { qty: 400 }, [], 40, 0],
  ['sells one a day when nobody has bought it yet', { sold: 0 }, [], 0, 40],
  ['waits two weeks for a supplier whom nobody knows', { sup: 'Никто' }, [], 0, 440],
  ['lasts longer with what comes in time', { qty: 100 }, [[50]], 15, 250],
  ['runs out before what comes too late', { qty: 20 }, [[50]], 2, 330],
  ['is not ordered twice while a draft holds it', { qty: 100 }, [[300, { st: 'draft' }]], 10, 0],
  ['is not there for another warehouse', { qty: 100 }, [[300, { wh: 'Казань' }]], 10, 300],
])('an item %s', (_, values, orders, cover, need) => {
  const plaid = item(values);
  for (const [q, more] of orders) order(q, more);
  expect(needOf(plaid)).toMatchObject({ cover, need });
});

test('what a delivery has brought so far is in the stock, and only the rest is still to come', () => {
  const plaid = item();
  const { id } = order(100, { st: 'transit' });
  const lines = [{ sku: plaid.sku, n: 'Плед', q: 60, f: 60, cell: 'A-01-1' }];
  // The task refers to the order by its id. Once it is done, its 60 are in the stock and must no
  // longer count as coming, or they would be reckoned twice.
  const task = xCreate('wtask', { kind: 'recv', ref: id, wh: 'Москва', lines });
  xUpdate('wtask', task.id, { st: 'done' });
  expect([needOf(plaid).item.qty, needOf(plaid).coming]).toEqual([60, 40]);
});

const button = () => $('[data-a=needOrder]')!;
/**
 * Gives null when the item has no checkbox, which is how the tests see that it cannot be chosen.
 */
const tick = ({ sku }: Sku) => $<HTMLInputElement>(`[data-ch=needTog][data-id="${sku}"]`);
const said = () => words($$('.toast').at(-1));
const chosen = () => words($('#view [role=status]'));

test('what is ticked becomes an order for each supplier, and the need is met', () => {
  const [plaid, lamp, far, lost] = [
    item(),
    item({ n: 'Лампа' }),
    item({ n: 'Ковёр', wh: 'Казань' }),
    item({ n: 'Ваза', sup: '' }),
  ];
  go('trade', 'needs');
  expect(tick(lost)).toBeNull();
  // Everything that can be ordered is ticked at first, so one click on the common checkbox clears
  // the choice.
  $<HTMLInputElement>('[data-ch=needAll]')!.click();
  expect(chosen()).toBe('Выбрано 0 позиций на 0 ₽');
  const before = PO.length;
  button().click();
  expect([said(), PO.length]).toEqual(['Отметьте товары, которые нужно заказать', before]);

  // Each of the three needs 400 at a cost of 100, which is 40 000, so together they make 120 000.
  for (const one of [plaid, lamp, far]) tick(one)!.click();
  // The ticks outlast a look at another tab.
  go('trade', 'reports');
  go('trade', 'needs');
  expect(chosen()).toBe('Выбрано 3 позиции на 120 тыс ₽');
  button().click();
  expect(said()).toContain('Создано 2 заказа поставщикам на 120 тыс ₽. Они ждут согласования в «Закупках»');
  // New orders are put at the front of the list, so the first ones, as many as the list has grown
  // by, are those just made. Goods of one supplier are split by warehouse, hence two orders.
  const made = PO.slice(0, PO.length - before);
  expect(
    made.map(({ wh, sup, st, eta, lines }) => [wh, sup, st, eta, lines.map(({ n, q }) => `${n} ${q}`).sort()]),
  ).toEqual([
    ['Москва', 'Десять дней', 'draft', dateStr(10), ['Лампа 400', 'Плед 400']],
    ['Казань', 'Десять дней', 'draft', dateStr(10), ['Ковёр 400']],
  ]);
  // The drafts already hold these goods, so the need falls to 0 and the checkboxes are gone.
  expect([plaid, lamp, far].map((one) => [needOf(one).need, tick(one)])).toEqual(Array(3).fill([0, null]));
});

test.each([
  ['buyer', 1],
  ['manager', 0],
])('a %s sees what is needed, and orders it so many times: %i', (persona, orders) => {
  item();
  personaSet(persona, { silent: true });
  go('trade', 'needs');
  const before = PO.length;
  expect([figures().length, !!$('[data-ch=needTog]'), button().matches(':enabled')]).toEqual([4, !!orders, !!orders]);
  // Calls the action past the button, so that a role without the right is refused by the action
  // itself and not just by a disabled button.
  run('needOrder');
  expect(PO.some(({ lines }, i) => i < PO.length - before && lines.some(({ n }) => n === 'Плед'))).toBe(!!orders);
  personaSet('owner', { silent: true });
});
