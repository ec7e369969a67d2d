/*
 * Checks stock items in a real browser page: their state and articles, writing off, moving between
 * warehouses, renaming, copying and reordering. `item()` makes a fresh product for a test, the
 * dialogs are filled in through the page, and `errors()` and `past()` read back the messages and
 * the history. Many tests depend on the same product being kept in several warehouses as separate
 * items that share a name. Others follow goods from a purchase order or a transfer into the stock.
 */
import { afterEach, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { MOVES, type PurchaseOrder, SKUS, type Sku, skuTone } from '#data';
import { $, $$, closeModal, dateStr, MODALS } from '#kit';
import '#kit/styles.css';
import { xStockMove, xStockTransfer } from '#record-types/stock/movements.ts';
import { orderGoods, toOrder } from '#record-types/stock/reorder.ts';
import '#record-types/stock/stock-item.ts';
import '#record-types/supply/purchase-order.ts';
import '#record-types/supply/supplier.ts';
import {
  ENT,
  ownActs,
  type Row,
  undo,
  xCreate,
  xDelete,
  xDup,
  xEnter,
  xMeta,
  xNew,
  xPurge,
  xRestore,
  xSetField,
  xSetStatus,
  xUpdate,
} from '#records';
import '#records/styles.css';
import '#trade/warehouse/transfer.ts';

// Labels and buttons are looked up in the whole page, so a dialog or toast left open would be
// found by the next test.
afterEach(() => {
  while (MODALS.length) closeModal(true);
  $('.toasts')?.remove();
});

let made = 0;
/**
 * Articles are ten apart, ZZ-110 and then ZZ-120, which leaves room for a copy to take the next
 * number. The name is unique too, because items of one name count as one product.
 */
const item = (values: Partial<Sku> = {}): Sku =>
  xCreate('sku', {
    sku: `ZZ-${100 + 10 * ++made}`,
    n: `Термос ${made}`,
    cat: 'Дом',
    wh: 'Москва',
    qty: 10,
    min: 10,
    price: 1000,
    cost: 600,
    sup: 'PackPro',
    unit: 'шт.',
    bar: '46001234',
    sold: 2,
    ...values,
  });

/**
 * The exact match keeps a button with a longer name from being pressed instead.
 */
const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
const errors = () => $$('.field.err .fh').map((el) => el.textContent);
/**
 * The latest entry comes first. A change without a text of its own is shown as its old and new
 * value.
 */
const past = ({ sku }: Sku) => xMeta('sku', sku).h.map(({ text, from, to }) => text ?? `${from} → ${to}`);

// The two limits differ: at exactly the minimum the item counts as in stock, yet ordering is
// already offered. An item with 0 and a minimum of 0 has run out but is not offered for order.
test.each([
  [0, 0, 'Нет в наличии', false],
  [9, 10, 'Мало', true],
  [10, 10, 'В наличии', true],
  [15, 10, 'В наличии', false],
])('%d with a minimum of %d: %s', (qty, min, label, isOrdered) => {
  const r = item({ qty, min });
  expect(skuTone(r)[0]).toBe(label);
  expect(ownActs('sku', r as unknown as Row).some(({ l }) => l === 'Заказать у поставщика')).toBe(isOrdered);
});

test.each([
  ['EL-1500', true],
  ['аб-123', true],
  ['EL-12', false],
  ['EL1500', false],
  ['EL-123456', false],
])('the article %s is right: %s', (sku, isRight) => {
  xNew('sku', { sku, n: `Плед ${sku}`, price: 10 });
  $('[data-a=xSubmit].pri')!.click();
  // A saved item goes to the front of the list, so a refused one leaves another article there.
  expect(SKUS[0].sku === sku).toBe(isRight);
});

test('an item that would be sold at a loss is not saved', () => {
  xNew('sku', { sku: 'EL-1501', n: 'Плед', price: 10, cost: 11 });
  $('[data-a=xSubmit].pri')!.click();
  expect(errors()).toEqual(['Себестоимость больше цены: продажа будет в убыток']);
});

test('goods are written off as far as there are any, and the history says why', async () => {
  const r = item();
  xStockMove(r, -1);
  await page.getByLabelText('Количество, шт.').fill('11');
  await press('Списать');
  // The refused dialog stays open, and the next lines correct the quantity in it.
  expect(errors()).toEqual(['На складе только 10']);
  await page.getByLabelText('Количество, шт.').fill('10');
  await page.getByLabelText('Комментарий').fill('Упала полка');
  await press('Списать');
  expect(r.qty).toBe(0);
  // One writing off leaves two entries: the reason with the comment, and above the older ones the
  // change of the quantity.
  expect(past(r).slice(0, 2)).toEqual(['Списано 10 шт.: брак. Упала полка', '10 → 0']);
});

test.each([
  ['Списать', 'Количество, уп.', (r: Sku) => xStockMove(r, -1)],
  ['Оприходовать', 'Количество, уп.', (r: Sku) => xStockMove(r, 1)],
  ['Создать перемещение', 'Количество', xStockTransfer],
])('nobody takes a package apart: %s', async (name, label, ask) => {
  const r = item({ unit: 'уп.' });
  ask(r);
  await page.getByLabelText(label).fill('1,5');
  await press(name);
  expect(errors()).toEqual(['Введите целое число']);
  expect(r.qty).toBe(10);
});

test.each([
  ['Списать', 'Количество, шт.', (r: Sku) => xStockMove(r, -1)],
  ['Создать перемещение', 'Количество', xStockTransfer],
])('what another window has taken meanwhile is gone: %s', async (name, label, ask) => {
  const r = item({ qty: 15 });
  ask(r);
  await page.getByLabelText(label).fill('12');
  // The dialog was opened with 15 in stock, where 12 would do. The check has to use the quantity
  // at the moment of pressing, which is 3.
  xUpdate('sku', r.sku, { qty: 3 });
  await press(name);
  expect(errors()).toEqual(['На складе только 3']);
  await page.getByLabelText(label).fill('2');
  // Counted before the deletion, so that the last line shows that pressing the button has not
  // brought the item back.
  const count = SKUS.length;
  xDelete('sku', r.sku, { quiet: true });
  await press(name);
  expect($('.toast p')!.textContent).toBe('Запись не найдена');
  expect(SKUS.length).toBe(count - 1);
});

// In plain floating-point numbers 2.3 - 1.1 is 1.1999999999999997, and taking 1.2 from that does
// not give 0. The item must still count as out of stock.
test('parts of a unit leave no crumbs', async () => {
  const r = item({ qty: 2.3, unit: 'кг' });
  for (const q of ['1,1', '1,2']) {
    xStockMove(r, -1);
    await page.getByLabelText('Количество, кг').fill(q);
    await press('Списать');
  }
  expect(skuTone(r)[0]).toBe('Нет в наличии');
  expect(past(r)[0]).toBe('Списано 1,2 кг: брак');
});

/**
 * Returns the item that the target warehouse keeps under the same name, whether the transfer has
 * made it or found it.
 */
async function transfer(r: Sku, to: string, q: string): Promise<Sku> {
  xStockTransfer(r);
  expect($$('[data-fk=to] option').map((el) => el.textContent)).not.toContain(r.wh);
  await page.getByLabelText('На склад').selectOptions(to);
  await page.getByLabelText('Количество').fill(q);
  await press('Создать перемещение');
  return SKUS.find(({ n, wh }) => n === r.n && wh === to)!;
}

test('goods that move to another warehouse are there afterwards, also when nobody has kept any there', async () => {
  const r = item();
  const there = await transfer(r, 'Казань', '4');
  expect(there).toMatchObject({ qty: 4, price: 1000, cost: 600, sup: 'PackPro', bar: '46001234' });
  expect(there.sku).toMatch(/^ZZ-\d+$/);
  expect(there.sku).not.toBe(r.sku);
  // A few goods in a new place are no shortage.
  expect(skuTone(there)[0]).toBe('В наличии');
  // The second transfer has to find the very object that the first one made, not add another item
  // beside it.
  expect(await transfer(r, 'Казань', '6')).toBe(there);
  expect([r.qty, there.qty]).toEqual([0, 10]);
  expect(past(r)[0]).toBe('Перемещено 6 шт. на склад Казань');
  // It stands among the transfers, has a waybill like them, and goes back with its document.
  const snt = expect.stringMatching(/^ЭТрН \d+$/);
  // The sum is taken at cost: 6 pieces at 600 make 3600.
  expect(MOVES[0]).toMatchObject({ date: dateStr(0), from: 'Москва', to: 'Казань', st: 'done', sum: 3600, snt });
  // Deleting the document undoes only its own transfer, so 6 go back and the 4 of the first one
  // stay.
  xDelete('move', MOVES[0].id);
  expect([r.qty, there.qty]).toEqual([6, 4]);
});

test('a product has its new name in all warehouses, and what is on its way finds its place', async () => {
  const r = item();
  const old = r.n;
  const there = item({ n: old, wh: 'Казань' });
  const order = (st: PurchaseOrder['st']) => xCreate('po', { sup: 'PackPro', wh: 'Казань', st, lines: [{ n: old, q: 5, p: 600 }] });
  // Receiving the second order at once brings 5 to Казань, so that item already stands at 15.
  const [coming, arrived] = [order('transit'), order('recv')];

  // The new name has to reach the item in the other warehouse and the lines of both orders, since
  // an order finds its goods by name.
  xEnter('sku', r.sku, { n: `${old}, синий` }, () => '');
  expect([there.n, coming.lines[0].n, arrived.lines[0].n]).toEqual([r.n, r.n, r.n]);
  expect(past(there)[0]).toBe(`${old} → ${r.n}`);
  undo();
  expect([r.n, there.n, coming.lines[0].n]).toEqual([old, old, old]);

  xUpdate('sku', there.sku, { n: `${old}, красный` });
  // The order was made under the old name and is received under the new one. It must add its 5 to
  // the item in Казань and not to the one in Москва.
  xSetStatus('po', coming.id, 'recv');
  // Either order has brought five.
  expect([r.qty, there.qty]).toEqual([10, 20]);
});

test('another product keeps its name, also when one has borne the same for a moment', () => {
  const [r, other] = [item(), item({ wh: 'Казань' })];
  const { n } = other;
  xEnter('sku', r.sku, { n }, () => '');
  // Taking the name back from `r` must not carry `other` along, although both may have shared it.
  undo();
  expect(other.n).toBe(n);

  // This twin lies in the same warehouse as `r`, so it is a product of its own and its renaming
  // must not spread.
  const twin = item({ n: r.n });
  xUpdate('sku', twin.sku, { n: 'Термос детский' });
  expect(r.n).not.toBe(twin.n);
});

test('no product takes an article that documents know from another one, but any other', () => {
  const [r, gone] = [item(), item()];
  const order = xCreate('po', { sup: 'PackPro', wh: 'Москва', st: 'recv', lines: [{ n: gone.n, q: 5, p: 600 }] });
  // Purged, the item is not even in the trash. Only the order still knows its article, and that is
  // enough to keep it taken, even once the order itself is deleted.
  xPurge(xDelete('sku', gone.sku)[0]);
  expect(xSetField('sku', r.sku, 'sku', gone.sku)).toContain('Занято');
  xDelete('po', order.id);
  expect(xSetField('sku', r.sku, 'sku', gone.sku)).toContain('Занято');
  const { sku } = r;
  // The second round returns to the first article, which the item itself has given up just before.
  for (const article of ['ZZ-999', sku]) expect(xSetField('sku', r.sku, 'sku', article)).toBe('');
});

test('a warehouse keeps a product once', () => {
  const r = item();
  const there = item({ n: r.n, wh: 'Казань' });
  expect(xSetField('sku', there.sku, 'wh', r.wh)).toBe(`Этот товар там уже есть: ${r.sku}`);
});

test('a product is renamed also where it lies in the trash, and never to the name of another one', () => {
  const [r, other] = [item(), item()];
  const there = item({ n: r.n, wh: 'Казань' });
  const [tid] = xDelete('sku', there.sku);
  expect(xSetField('sku', r.sku, 'n', other.n)).toBe(`Так уже называется ${other.sku}`);
  expect(xSetField('sku', r.sku, 'n', `${r.n}, синий`)).toBe('');
  // The item was in the trash while the product was renamed, and comes back with the new name.
  expect(xRestore(tid)?.n).toBe(r.n);
});

test('a copy is another product, of which there is none yet', () => {
  const r = item();
  expect(xDup('sku', r.sku)).toMatchObject({ sku: `ZZ-${Number(r.sku.slice(3)) + 1}`, qty: 0, price: 1000 });
});

// The expected amounts fit twice the minimum less the stock: 2 × 120 - 0 = 240, and 40 - 2.3 =
// 37.7 becomes 38. Where that falls below 10, 10 are ordered. Without a cost the price is 550,
// which is 55% of the selling price of 1000.
test.each([
  [{ qty: 50, min: 20 }, 10, 600],
  [{ qty: 0, min: 120 }, 240, 600],
  [{ qty: 2.3, min: 20, unit: 'кг' }, 38, 600],
  [{ qty: 0, min: 120, cost: undefined }, 240, 550],
])('of %o, %d are ordered for %d each', (values, q, p) => {
  expect(toOrder(item(values))).toMatchObject({ q, p });
});

test('an order offers each product once, for what it costs, however many warehouses keep it', () => {
  const r = item();
  item({ n: r.n, wh: 'Казань' });
  xNew('po', {});
  // The list offers other products too, so only the options with this name are counted.
  const offers = $$<HTMLOptionElement>('.modal datalist option').filter(({ value }) => value === r.n);
  expect(offers.map((el) => el.textContent)).toEqual([expect.stringMatching(/600\s₽/)]);
});

test('a low item is ordered, arrives and is low no more', async () => {
  const r = item({ qty: 1, min: 20 });
  // The second item has another supplier, which brings up the warning. The order then goes to the
  // supplier of the first.
  orderGoods([r, item({ sup: 'FitGear' })]);
  expect($('.toast p')!.textContent).toContain('разных поставщиков');
  await press('Создать');
  const [order] = ENT.po!.rows();
  expect(order).toMatchObject({ sup: 'PackPro', wh: 'Москва', lines: [{ n: r.n, q: 39, p: 600 }, { q: 10 }] });
  // The order passes through its states one by one, and only the last brings the goods: 1 + 39 =
  // 40.
  for (const st of ['appr', 'sent', 'transit', 'recv']) xSetStatus('po', order.id, st);
  await expect.poll(() => r.qty).toBe(40);
  expect(past(r)[0]).toBe(`Поступление по ${order.id}: +39 шт.`);
});
