/*
 * Checks the warehouse screen in a browser page, where changes to the stock must reach the list,
 * the figures and the badge in the side menu. Before each test start opens the screen with all
 * warehouses chosen. The tests share the stock and the acting role, so those that change either
 * put it back.
 */
import { beforeEach, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { PERMS, SKUS } from '#data';
import { $, $$, A } from '#kit';
import '#kit/styles.css';
import '#modules/erp/erp.ts';
import '#modules/styles.css';
import '#record-types/stock/stock-item.ts';
import '#record-types/supply/order.ts';
import { XS, xUpdate } from '#records';
import '#records/styles.css';
import { renderApp } from '#shell';
import '#shell/styles.css';
import '#trade/warehouse/counts/stock-count.ts';
import '#trade/warehouse/whdocs.ts';
import { figures } from '../page/read.ts';
import { start } from '../page/start.ts';

beforeEach(() => start('erp', { wh: 'all' }));

const badge = () => $('#side [data-r=erp] .cnt')!.textContent;

test('the warehouse narrows the list and its figures, the badge counts all', async () => {
  expect(figures()).toEqual(['1 284', '2,14 млрд ₽', '6', '38 дней']);
  await page.getByRole('combobox', { name: 'Склад' }).selectOptions('Санкт-Петербург');
  expect(figures()).toEqual(['488', '856 млн ₽', '1', '38 дней']);
  expect($$('record-list [data-x=sku]')).toHaveLength(3);
  expect(badge()).toBe('6');
  await page.getByRole('button', { name: 'Инвентаризация' }).click();
  expect($<HTMLSelectElement>('.modal select')!.value).toBe('Санкт-Петербург');
});

test('whoever may only look at the stock takes none', () => {
  XS.asRole = PERMS.ERP.indexOf('read');
  renderApp();
  expect($('#main [data-a=stockTake]')).toBeNull();
  // The action is called directly, without its button, so hiding the button alone would not pass
  // this test.
  A.stockTake!(document.body);
  expect($('.modal')).toBeNull();
  XS.asRole = null;
});

test('the badge and the figure follow the stock', async () => {
  const item = SKUS.find(({ qty, min }) => qty < min)!;
  const { qty } = item;
  // A quantity equal to the minimum is no longer short, so both counts fall from 6 to 5.
  xUpdate('sku', item.sku, { qty: item.min });
  await expect.poll(() => [badge(), figures()[2]]).toEqual(['5', '5']);
  xUpdate('sku', item.sku, { qty });
});
