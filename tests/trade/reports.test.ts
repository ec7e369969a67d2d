/*
 * Runs the trade reports on small, known data and compares whole rows, so that a changed formula
 * or column order shows. The first tests fill SKUS with made-up items; the later ones change the
 * demo data, through the records or directly in the shared arrays, and call the report again to
 * see the effect. The last test goes through the screen, from choosing a report to the saved file.
 */
import { beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import { CHANNELS, ORDERS, SKUS, type Sku } from '#data';
import { $$, refill, run } from '#kit';
import { DB, xCreate, xUpdate } from '#records';
import { abcXyz } from '#trade/reports/abc-xyz.ts';
import { marketplaces } from '#trade/reports/channels.ts';
import { grossProfit } from '#trade/reports/gross-profit.ts';
import { stockTurnover } from '#trade/reports/turnover.ts';
import { words } from '../page/read.ts';
import { saved } from '../page/saved.ts';
import { start } from '../page/start.ts';

beforeEach(() => DB.reset());

/**
 * The warehouse is part of `sku`, so one product in two warehouses makes two items with the same
 * `n`.
 */
const item = (n: string, values: Partial<Sku> = {}): Sku => ({
  ...SKUS[0],
  sku: `${n}-${values.wh}`,
  n,
  price: 122,
  cost: 60,
  sold: 1,
  ...values,
});

test('gross profit is that of a month, and a product of two warehouses is one', () => {
  refill(SKUS, [item('Плед', { wh: 'Москва' }), item('Плед', { wh: 'Казань', sold: 2 }), item('Ваза', { sold: 0 })]);
  // 1 + 2 sold become 90 in a month. A price of 122 is 100 without 22 % VAT, so 9000 less 90 × 60
  // = 5400 leaves 3600, which is 40 %. Without sales the margin is 0, not the result of dividing
  // by zero.
  expect(grossProfit().rows).toEqual([
    ['Плед', 'Электроника', 90, 9000, 5400, 3600, 40],
    ['Ваза', 'Электроника', 0, 0, 0, 0, 0],
  ]);
});

// Prices are equal, so quantities stand for shares. Running totals of 40, 80, 95 and 100 give A,
// A, B, C; 70, 90 and 100 give A, B, C. In the third case 96 is past 95, yet the product stays in
// B.
test.each([
  ['by the share that is reached', [40, 40, 15, 5], 'AABC'],
  ['the one that crosses 80 % is in the next class', [70, 20, 10], 'ABC'],
  ['what most of the money comes from is never in the last one', [50, 46, 4], 'ABC'],
  ['so it is when there is nothing else', [100], 'A'],
  ['what nobody buys always is', [0, 0], 'CC'],
])('products are in the classes A, B and C %s', (_, shares, classes) => {
  refill(
    SKUS,
    shares.map((sold, i) => item(`Товар ${i}`, { sold })),
  );
  expect(
    abcXyz()
      .rows.map((row) => row[3])
      .join(''),
  ).toBe(classes);
});

test('what comes in raises the receipts and the stock; what stood there before stays, and every line adds up', () => {
  const line = (name: string) =>
    stockTurnover()
      .rows.find(([n]) => n === name)!
      .slice(2, 6) as number[];
  const { n, wh } = SKUS[0];
  const [first, got, gone, last] = line(n);
  const { id } = xCreate('po', { sup: 'PackPro', wh, st: 'transit', lines: [{ n, q: 30, p: 1 }] });
  xUpdate('po', id, { st: 'recv' });
  expect(line(n)).toEqual([first, got + 30, gone, last + 30]);
  for (const row of stockTurnover().rows) {
    const [from, came, went, to] = row.slice(2, 6) as number[];
    expect([from >= 0, went >= 0, from + came - went]).toEqual([true, true, to]);
  }
});

test('another marketplace has its line, at the usual commission', () => {
  CHANNELS.push('Новый рынок');
  ORDERS[0].ch = 'Новый рынок';
  ORDERS[0].sum = 1000;
  expect(marketplaces().rows.map(([name]) => name)).toEqual(['Яндекс Маркет', 'Wildberries', 'Ozon', 'Новый рынок']);
  // One order of 1000 stands for 38 of them: 38 000, less 12 % (4560) and 4.5 % (1710), leaves 31
  // 730.
  expect(marketplaces().rows.at(-1)).toEqual(['Новый рынок', 38, 38_000, 4560, 1710, 31_730]);
  CHANNELS.pop();
});

test('the report that is chosen is the one that is saved, and stays chosen', async () => {
  start('trade', { tab: 'reports' });
  $$('[data-a=trRep]')
    .find((el) => words(el) === 'Остатки и обороты')!
    .click();
  start('trade', { tab: 'reports' });
  const heads = $$('#view th').map(words);
  const file = await saved(() => run('trRepCsv'));
  // The byte order mark lets spreadsheet programs recognise UTF-8.
  expect(file.split('\r\n')[0]).toBe(`\uFEFF${heads.map((head) => `"${head}"`).join(';')}`);
  expect(file.split('\r\n')).toHaveLength(SKUS.length + 1);
  expect(words($$('.toast').at(-1))).toContain('Остатки_и_обороты.csv');
});
