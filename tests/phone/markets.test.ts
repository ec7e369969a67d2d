/*
 * Trades on the phone's market screens and checks the sheet, the positions, the free money and the
 * waiting orders against each other. An order opens a market, picks a side, fills in the quantity
 * and is sent with the Face ID button. Prices live in the shared MKT, which tests change directly
 * and liveTick carries to the page. Records and prices are therefore put back before each test,
 * and the copies made at the top serve as the state in which nothing has happened. The last tests
 * compare prices and figures between the phone and the desktop.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import '../page/whole.ts';
import { MKT, ORDERS_T, PERMS, POSITIONS } from '#data';
import { $, $$, parseNum, putText, S, usd } from '#kit';
import { PERIODS, pricesOver } from '#phone/screens/markets/prices.ts';
import { mgo } from '#phone/shell/navigation.ts';
import { DB, XS } from '#records';
import { CASH_USD, liveTick, portfolioValue, refresh } from '#shell';
import { text, words } from '../page/read.ts';
import { start } from '../page/start.ts';
import { restart } from '../records/restart.ts';

const held = structuredClone(POSITIONS);
const quotes = structuredClone(MKT);
/**
 * An import follows the variable of its module, so CASH_USD changes with each trade. This keeps
 * the amount from before the first one.
 */
const free = CASH_USD;

beforeEach(() => {
  DB.reset();
  // A new copy each time, because tests write into the entries of MKT and would otherwise spoil
  // the saved quotes too. MKT itself stays the same object for the modules that hold it.
  Object.assign(MKT, structuredClone(quotes));
  start('dashboard', { device: 'mobile' });
});
afterEach(() => {
  // Done here, so that a failing test can't leave its role to the next.
  XS.asRole = null;
});

/**
 * The last match wins, which prefers a button of the open sheet to one of the same name before it
 * in the page.
 */
const button = (name: string) => $$('button').findLast((el) => el.ariaLabel === name || words(el) === name)!;
const press = (name: string) => button(name).click();
const quantity = () => $<HTMLInputElement>('#moQty')!;
const sum = () => parseNum(text('.m-order .ends b')!.replace('$', ''));

function order(k: string, side: 'Купить' | 'Продать', qty?: string): void {
  mgo('asset', k);
  press(side);
  // An empty string is typed like any other quantity. Only when none is given does the sheet keep
  // its own.
  if (qty !== undefined) putText(quantity(), qty);
}

test('every quick press on the quantity counts, and what is bought joins the position and is paid for', async () => {
  order('BTC', 'Купить');
  // Three presses up and two down leave one step, so a single lost press would show in the result.
  await userEvent.tripleClick(button('Больше'));
  await userEvent.dblClick(button('Меньше'));
  expect([quantity().value, sum()]).toEqual(['0,11', Number((MKT.BTC.px * 0.11).toFixed(2))]);
  MKT.BTC.px = 110_000;
  liveTick();
  expect(sum()).toBeCloseTo(MKT.BTC.px * 0.11, 1);
  // Read after the tick, so that the sums below hold even if the tick has moved the price.
  const { px } = MKT.BTC;
  press('Купить с Face ID');
  expect([$('.modal'), words($$('.toast').at(-1))]).toEqual([null, expect.stringContaining('покупка 0,110 BTC/USDT')]);
  // The entry price is the average weighted by quantity. At a price of 110 000 it would be (177
  // 552 + 12 100) / 1.91, about 99 294.
  expect(POSITIONS[0]).toMatchObject({ qty: 1.91, entry: expect.closeTo((98_640 * 1.8 + px * 0.11) / 1.91, 3) });
  // Buying costs 0.1% on top. Selling, in the next test, brings 0.1% less.
  expect(CASH_USD).toBeCloseTo(free - px * 0.11 * 1.001, 4);
  expect(text('.m-body .facts dd')).toBe('1,91');
  await restart();
  expect(POSITIONS[0].qty).toBe(1.91);
});

test('what is sold leaves the position, and brings money', () => {
  order('NVDA', 'Продать');
  press('100%');
  const brings = MKT.NVDA.px * 600 * 0.999;
  press('Продать с Face ID');
  // A position sold in full disappears and is not kept with a quantity of zero.
  expect(POSITIONS).toEqual(held.filter(({ k }) => k !== 'NVDA'));
  expect(CASH_USD).toBeCloseTo(free + brings, 4);
});

// 1e999 is too large for a number and becomes Infinity, which is refused like an empty field. For
// SOL the missing position is reported before the zero quantity.
test.each([
  ['BTC', 'Купить', '', 'Укажите количество'],
  ['BTC', 'Купить', '-1', 'Укажите количество'],
  ['BTC', 'Купить', '1e999', 'Укажите количество'],
  ['BTC', 'Купить', '100', 'Не хватает свободных денег: доступно 2 270 000 $'],
  ['BTC', 'Продать', '1,9', 'Продать можно не больше, чем есть в позиции: 1,8'],
  ['SOL', 'Продать', '0', 'Продавать нечего: позиции «Лонг» нет'],
] as const)('%s, %s "%s": the sheet stays and says "%s"', (k, side, qty, said) => {
  order(k, side, qty);
  press(`${side} с Face ID`);
  expect([text('.modal .field.err .fh'), quantity().value]).toEqual([said, qty]);
  expect([CASH_USD, POSITIONS]).toEqual([free, held]);
});

// The quantity is rounded to what the market allows: 10% of 1,089 is shown as 0,109, and 10% of
// 674 as 67.
test.each([
  ['BTC', '10%', '0,109'],
  ['BTC', '100%', '1,089'],
  ['NVDA', '10%', '67'],
  ['NVDA', '100%', '674'],
])('%s: %s buys %s', (k, share, qty) => {
  order(k, 'Купить');
  press(share);
  expect([quantity().value, $$('.modal .chip.on').map(words)]).toEqual([qty, [share]]);
});

test('the button beside the phone opens the sheet for the market on the screen, each time anew', () => {
  const demo = () => $('.m-side [data-a=mOrderDemo]')!.click();
  mgo('markets');
  demo();
  expect($$('.modal h2').map(words)).toEqual(['Купить BTC/USDT']);
  mgo('asset', 'NVDA');
  demo();
  // A second press replaces the sheet, so one heading is found and not two.
  demo();
  expect([$$('.modal h2').map(words), S.m.p]).toEqual([['Купить NVDA'], 'NVDA']);
});

test('an order with a limit waits for its price, and can be taken back', () => {
  order('ETH', 'Купить');
  press('Лимит');
  putText($('#moPx')!, '3 500,5');
  // The sum goes by the limit and not by the market: 3500.5 × 0.1 = 350.05. No money or position
  // moves while the order waits.
  expect(sum()).toBe(350.05);
  press('Купить с Face ID');
  expect(ORDERS_T.at(-1)).toMatchObject({ k: 'ETH', side: 'buy', type: 'Лимит', px: 3500.5, qty: 0.1 });
  expect([CASH_USD, POSITIONS]).toEqual([free, held]);
  $$('[data-a=ordCancel]').at(-1)!.click();
  expect(ORDERS_T.filter(({ px }) => px === 3500.5)).toEqual([]);
});

test('who may only look finds nothing to trade with, not even in a sheet that is still open', () => {
  order('BTC', 'Купить');
  // The role is changed without a redraw, so the sheet opened by the owner is still there. The
  // right has to be checked again when the order is sent.
  XS.asRole = PERMS.Трейдинг.indexOf('read');
  press('Купить с Face ID');
  expect([CASH_USD, POSITIONS]).toEqual([free, held]);
  refresh();
  expect($('.m-foot')).toBeNull();
  expect($$('.m-body [data-a=posClose]:enabled')).toEqual([]);
});

test.each(Object.keys(PERIODS))('over %s, prices lead to the current one and follow it', (period) => {
  for (const k of Object.keys(MKT)) {
    const prices = () => pricesOver(k, period).series[0].values;
    const before = prices();
    expect(before.at(-1)).toBe(MKT[k].px);
    expect(before.every((price) => price! > 0)).toBe(true);
    expect(pricesOver(k, period).labels).toHaveLength(before.length);
    // The last point must equal the current price exactly, before and after the tick.
    liveTick();
    expect(prices().at(-1)).toBe(MKT[k].px);
  }
});

test('a price that leaves the range of the day takes that along, while somebody looks', () => {
  mgo('asset', 'BTC');
  const highest = () => parseNum(text('.m-body .stats > :nth-child(2) dd')!);
  // Twice the highest price is surely outside the range of the day.
  MKT.BTC.px = 2 * highest();
  liveTick();
  expect(highest()).toBe(MKT.BTC.px);
});

test('a market with a star comes first, on the phone and in the terminal', () => {
  mgo('asset', 'KSPI');
  press('В избранное');
  mgo('markets');
  expect(text('.m-quote b')).toContain('KSPI');
  start('trading', { device: 'desktop' });
  expect(text('.watch .item b')).toBe('KSPI');
});

test('the phone tells of the portfolio what the desktop does', () => {
  mgo('markets');
  const figures = () => ['earned', 'earnedPart', 'parts'].map((name) => text(`[data-live=${name}]`));
  const shown = figures();
  // text() gives ordinary spaces, while the formatted sum has non-breaking ones.
  expect(text('.value')).toBe(usd(portfolioValue(), 0).replaceAll('\u00a0', ' '));
  start('trading', { device: 'desktop', tab: 'portfolio' });
  expect(figures()).toEqual(shown);
});
