/*
 * Checks that the figures, the steps and the badge of the procurement overview follow its requests
 * and tenders. Changes made by xUpdate and xCreate are polled for; arrays emptied by hand need
 * renderApp() to show.
 */
import { beforeEach, expect, test } from 'vitest';
import { PRQS, RFQS } from '#data';
import { $, $$ } from '#kit';
import '#kit/styles.css';
import '#modules/procurement/procurement.ts';
import '#modules/styles.css';
import '#record-types/procurement/purchase-request.ts';
import '#record-types/procurement/tender.ts';
import '#record-types/supply/purchase-order.ts';
import '#record-types/supply/supplier.ts';
import { xCreate, xUpdate } from '#records';
import '#records/styles.css';
import { renderApp } from '#shell';
import '#shell/styles.css';
import { figures, words } from '../page/read.ts';
import { start } from '../page/start.ts';

/** How many requests stand at each step. */
const steps = () => $$('#view .item[data-t=requests] b').map(words);
/**
 * Undefined when there is no badge, which is how the menu shows that nothing waits.
 */
const badge = () => $('#side [data-r=procurement] .cnt')?.textContent;

beforeEach(() => start('procurement'));

test('the overview and the badge follow requests and tenders', async () => {
  expect(figures()).toEqual(['3', '3', '1,8 млн ₽', '91%']);
  expect(badge()).toBe('1');
  xUpdate('prq', 'ЗЗ-120', { st: 'appr' });
  const offer = { days: 5, r: 4, terms: '' };
  xCreate('rfq', {
    t: 'Форма',
    prq: 'ЗЗ-120',
    bids: [
      { ...offer, sup: 'PackPro', price: 3e6 },
      { ...offer, sup: 'FitGear', price: 2e6, win: true },
    ],
  });
  // One more tender is open, but the third figure stays: an offer marked as won doesn't count
  // before its tender is done.
  await expect.poll(figures).toEqual(['3', '4', '1,8 млн ₽', '91%']);
  expect(steps()).toEqual(['0', '1', '2', '1', '1']);
  expect(badge()).toBeUndefined();
  const [{ id, bids }] = RFQS;
  // Now the difference between the offers counts: 3 000 000 - 2 000 000 takes the figure from 1,8
  // to 2,8 млн. with() makes a new array, so the old record isn't changed behind the back of
  // xUpdate.
  xUpdate('rfq', id, { st: 'done', bids: bids.with(1, { ...bids[1], win: true }) });
  await expect.poll(() => figures()[2]).toBe('2,8 млн ₽');
});

test('with nothing to decide, the overview says so', () => {
  PRQS.length = 0;
  RFQS.length = 0;
  renderApp();
  expect(steps()).toEqual(['0', '0', '0', '0', '0']);
  expect($('#view')!.textContent).toContain('Открытых тендеров нет');
});
