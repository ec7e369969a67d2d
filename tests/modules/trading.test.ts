/*
 * Drives the trading screen in a browser through its own buttons, fields and keys, and compares
 * what the page shows with the shared data behind it: MKT, POSITIONS, ORDERS_T and CASH_USD.
 * Before each test the records, the quotes and the choices in S return to one starting point,
 * which is why figures such as 1.8 BTC or 2,270,000 of free money can be written out. The market
 * moves when a test sets a price and then calls liveTick or the LIVE_HOOKS. An order takes two
 * presses, one in the form and one in the dialog, and several tests change something between the
 * two.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { MKT, NOTIFS, ORDERS_T, PERMS, POSITIONS } from '#data';
import { $, $$, fnum, parseNum, refill, S, usd } from '#kit';
import '#kit/styles.css';
import '#modules/styles.css';
import { bars, genBars, TF } from '#modules/trading/terminal/bars.ts';
import { exact } from '#modules/trading/terminal/figures.ts';
import '#modules/trading/trading.ts';
import { DB, XS } from '#records';
import '#records/styles.css';
import { CASH_USD, cmdItems, go, LIVE_HOOKS, liveTick, portfolioValue, refresh } from '#shell';
import '#shell/styles.css';
import { drawn } from '../page/drawn.ts';
import { pause } from '../page/pause.ts';
import { start } from '../page/start.ts';
import { restart } from '../records/restart.ts';

/**
 * Taken while the module loads, before a test has changed anything. The tests compare with these
 * three copies, so nothing may write to them.
 */
const held = structuredClone(POSITIONS);
const placed = structuredClone(ORDERS_T);
const quotes = structuredClone(MKT);

beforeAll(() => DB.init());

beforeEach(() => {
  DB.reset();
  // Cloned once more, because tests write to MKT.BTC.px directly. Without the second clone they
  // would change the snapshot, and the next test would begin at their price.
  Object.assign(MKT, structuredClone(quotes));
  Object.assign(S, { sym: 'BTC', tf: '1ч', side: 'buy', otype: 'limit', deals: 'positions' });
  start('trading');
});
afterEach(() => {
  XS.asRole = null;
});

/**
 * The last match in the document wins when a label occurs twice. Without a match the result is
 * undefined despite the "!", so press throws at once, while a test can still ask with "!!" whether
 * a button is there.
 */
const button = (label: string, root: ParentNode = document) =>
  $$('button', root).findLast((el) => el.textContent.trim() === label || el.ariaLabel === label)!;
const press = (label: string, root?: ParentNode) => button(label, root).click();
const input = (id: string) => $<HTMLInputElement>(`#${id}`)!;
/**
 * Setting a value from a script fires no event, so the form would not hear of it. Tests that set
 * .value alone do without this event.
 */
function type(id: string, text: string): void {
  input(id).value = text;
  input(id).dispatchEvent(new Event('input', { bubbles: true }));
}
const toasts = () => $$('.toast p').map((el) => el.textContent);
const fact = (name: string, root: ParentNode = document) =>
  $$('dt', root).findLast((el) => el.textContent === name)!.nextElementSibling!.textContent;

test.each(Object.keys(TF))('bars of %s lead to the current price, in the same shape at any price', (tf) => {
  for (const k of Object.keys(MKT)) {
    const all = genBars(k, tf);
    expect(all).toHaveLength(90);
    expect(all[89].c).toBe(MKT[k].px);
    for (const { o, h, l, c } of all) expect(l <= Math.min(o, c) && h >= Math.max(o, c)).toBe(true);
    // Both sides are divided by their own current price, so the comparison is of shape alone. A
    // bar that opened at 0.98 of the price must still open at 0.98 of it when the price is 1.37
    // times as high.
    MKT[k].px *= 1.37;
    for (const [i, { o }] of genBars(k, tf).entries()) expect(o / MKT[k].px).toBeCloseTo(all[i].o / all[89].c, 9);
  }
});

test('whatever happens on the market, all that shows a price shows the same, and results can be reckoned from it', async () => {
  press('Рыночный');
  type('ordQty', '0,123456');
  press('Купить BTC');
  press('Подтвердить');
  // The chart is drawn some time after the screen, and its last price is among the texts compared
  // below.
  await expect.poll(() => $('.market svg .last text')).not.toBeNull();
  for (let i = 0; i < 60; i++) {
    liveTick();
    // True at 10, 30 and 50, so a full redraw falls between ordinary ticks and must leave the same
    // figures behind.
    if (i % 20 === 10) refresh();
    const now = fnum(MKT.BTC.px, 2);
    const shown = [...$$('[data-px=BTC]'), $('.market .last text')!, $$('.ohlc b')[3]].map((el) => el.textContent);
    // As a set, equal texts shrink to one. A single place that lags behind adds a second member
    // and fails the test.
    expect(new Set(shown)).toEqual(new Set([now]));
    expect(bars().at(-1)!.c).toBe(MKT.BTC.px);
    for (const row of $$('.deals tbody tr')) {
      const [, side, qty, entry, price, earned, percent] = [...row.children].map((cell) => cell.textContent);
      // Reckoned from the printed figures, not from POSITIONS, as a reader would do it. Long 2 at
      // 100, now 110: 10 × 2 = 20, and 20 / 100 / 2 is 10%. A short position turns the sign.
      const result = (parseNum(price) - parseNum(entry)) * parseNum(qty) * (side === 'Шорт' ? -1 : 1);
      // Leaves room for an amount rounded to whole units, which may be half a unit off, and a
      // trace more for floating point.
      expect(Math.abs(parseNum(earned) - result)).toBeLessThan(0.5001);
      expect(parseNum(percent)).toBeCloseTo((result / parseNum(entry) / parseNum(qty)) * 100, 1);
    }
  }
  expect(bars()).toHaveLength(90);
});

// 59,999 ms is one short of a minute, so no bar begins. 900,000 ms are three times five minutes. A
// day holds 96 quarters of an hour, but the chart keeps 90 bars, so there the whole list is new.
test.each([
  ['1м', 59_999, 0],
  ['5м', 900_000, 3],
  ['1Д', 86_400_000, 1],
  ['15м', 86_400_000, 90],
])('on the chart of %s, %i milliseconds begin %i new bars', (tf, pause, begun) => {
  // Only Date is replaced, and it stands still until it is set. Other timers run as usual.
  vi.useFakeTimers({ toFake: ['Date'] });
  S.tf = tf;
  // A copy of the list with the same bar objects in it. The filter below goes by identity, so a
  // bar that has merely been updated in place doesn't count as new.
  const before = [...bars()];
  vi.setSystemTime(Date.now() + pause);
  MKT.BTC.px *= 1.1;
  liveTick();
  vi.useRealTimers();
  const made = bars().filter((bar) => !before.includes(bar));
  expect(made).toHaveLength(begun);
  // Each begins where the one before has ended, and what nobody has watched is no flat line.
  for (const bar of begun < 90 ? made : []) expect(bar.o).toBe(bars()[bars().indexOf(bar) - 1].c);
  // The newest bar is left out, as it has only just begun and may still be flat.
  for (const { h, l } of made.slice(0, -1)) expect(h).toBeGreaterThan(l);
  expect(bars()).toHaveLength(90);
});

test.each([
  ['terminal', '.book td'],
  ['terminal', '.ohlc span:nth-of-type(4) b'],
  ['terminal', '.market [data-px]'],
  ['portfolio', '[data-live=earned]'],
])(
  'on the screen %s, the price %s stays marked until somebody has copied it, and then moves on',
  async (tab, selector) => {
    go('trading', tab);
    const price = $(selector)!;
    // The browser reports a changed selection a little later, not during the call that changes it.
    // That is why the listener can be added after the change and still hear of it.
    const noticed = () => new Promise((done) => document.addEventListener('selectionchange', done, { once: true }));
    const next = () => {
      MKT.BTC.px *= 1.1;
      liveTick();
      return price.textContent;
    };
    const marked = price.textContent;
    getSelection()!.setBaseAndExtent(price.firstChild!, 0, price.firstChild!, marked.length);
    await noticed();
    // The order inside the array matters: next() moves the market first, and then the selection is
    // read, to see that it has survived the tick.
    expect([next(), getSelection()!.toString()]).toEqual([marked, marked]);
    getSelection()!.removeAllRanges();
    await noticed();
    expect(next()).not.toBe(marked);
  },
);

test('a half-typed order outlives everything but the choice of another market', () => {
  type('ordPx', '103 999,5');
  type('ordQty', '1.5');
  // Set without an input event, so the form has not been told of this value, and still it must
  // outlast the tick and the refresh.
  input('ordLev').value = '3x';
  $('.order details')!.setAttribute('open', '');
  const field = input('ordQty');
  field.focus();
  field.setSelectionRange(1, 2);
  liveTick();
  POSITIONS.pop();
  refresh();
  expect(document.activeElement).toBe(field);
  expect([field.value, field.selectionStart, field.selectionEnd]).toEqual(['1.5', 1, 2]);
  expect([input('ordPx').value, input('ordLev').value]).toEqual(['103 999,5', '3x']);
  expect($('.order details[open]')).not.toBeNull();
  // 103,999.5 × 1.5 = 155,999.25. One field has a decimal comma and the other a point, and both
  // are understood. The page puts no-break spaces between the digits, hence the replacement.
  expect(fact('Сумма')).toBe('155 999,25 $'.replaceAll(' ', '\u00a0'));
  press('Продать');
  press('Рыночный');
  // A market order has no price of its own: the field is emptied and locked, while the quantity
  // stays.
  expect([input('ordPx').value, input('ordPx').disabled, field.value]).toEqual(['', true, '1.5']);
  expect(parseNum(fact('Сумма'))).toBeCloseTo(MKT.BTC.px * 1.5, 1);
  // The sum of a market order has to follow the price with no further typing.
  MKT.BTC.px += 1000;
  liveTick();
  expect(parseNum(fact('Сумма'))).toBeCloseTo(MKT.BTC.px * 1.5, 1);
  $('[data-a=symSel][data-v=NVDA]')!.click();
  expect(input('ordQty').value).toBe('50');
  expect(parseNum(fact('Сумма'))).toBeCloseTo(MKT.NVDA.px * 50, 1);
});

test('what is typed for a market is there again after another one, another type or another screen, until it is placed', () => {
  const order = () => ['ordPx', 'ordQty', 'ordLev'].map((id) => input(id).value);
  const market = (k: string) => $(`[data-a=symSel][data-v=${k}]`)!.click();
  type('ordPx', '100000');
  type('ordQty', '1,5');
  type('ordLev', '3x');
  // Moves the market away from where it was when the order was typed, so that the typed values are
  // checked against a form whose own suggestion has changed.
  MKT.BTC.px += 1000;
  for (const leave of [() => market('ETH'), () => press('Рыночный'), () => go('trading', 'portfolio')]) {
    leave();
    go('trading', 'terminal');
    press('Лимит');
    market('BTC');
    expect(order()).toEqual(['100000', '1,5', '3x']);
  }
  press('Купить BTC');
  press('Подтвердить');
  // Once placed, the draft is gone and the form suggests the current price, 0,25 and 1x again.
  expect(order()).toEqual([fnum(MKT.BTC.px, 2), '0,25', '1x']);
});

test('Ctrl+Z brings back the quantity that a share of the money has replaced', async () => {
  // Filled as a user would type, so that the browser has an editing history to undo. A value set
  // by script would leave none.
  await userEvent.fill(input('ordQty'), '1,5');
  press('100%');
  // 100% stands for 227,000 here, a tenth of the 2,270,000 of free money, divided by the price and
  // shown with three decimals.
  expect(input('ordQty').value).toBe(fnum(227_000 / MKT.BTC.px, 3));
  // The redraw must keep the very same field, since a new one would have nothing to undo.
  refresh();
  await userEvent.keyboard('{Control>}z{/Control}');
  expect(input('ordQty').value).toBe('1,5');
  expect(parseNum(fact('Сумма'))).toBeCloseTo(MKT.BTC.px * 1.5, 1);
});

// The number of decimals is a minimum: 999.5 with 0 keeps its half, and 104,250 with 2 gets two
// zeros. Floating-point noise is dropped, so 0.30000000000000004 becomes 0,30.
test.each([
  [999.5, 0, '999,5'],
  [9.9996, 3, '9,9996'],
  [99_999.999, 2, '99 999,999'],
  [104_250, 2, '104 250,00'],
  [0.1 + 0.2, 2, '0,30'],
])('%s with %s decimals is %s', (value, decimals, shown) => {
  expect(exact(value, decimals).replace('\u00a0', ' ')).toBe(shown);
});

test('whoever comes to buy Bitcoin finds the terminal ready for that, however it was left', () => {
  Object.assign(S, { sym: 'ETH', side: 'sell' });
  go('trading', 'risk');
  cmdItems()
    .find(({ label }) => label === 'Купить BTC')!
    .run();
  expect([$('.market h3')!.textContent, !!button('Купить BTC')]).toEqual(['BTC/USDT', true]);
});

test('the order book falls from top to bottom, at every moment', () => {
  for (let i = 0; i < 30; i++) {
    const prices = $$('.book tbody td:first-child').map((el) => parseNum(el.textContent));
    expect(prices).toHaveLength(17);
    // toSorted returns a copy, so the order on the page is compared with a sorted twin. Two equal
    // neighbours would pass.
    expect(prices).toEqual(prices.toSorted((a, b) => b - a));
    liveTick();
  }
});

test('an order needs no mouse', async () => {
  $('[data-a=symSel][data-v=BTC]')!.focus();
  await userEvent.keyboard('{ArrowDown}');
  expect((document.activeElement as HTMLElement).dataset.v).toBe('ETH');
  $('[data-a=ordSide].on')!.focus();
  // Right turns buying into selling, Left turns the limit order into a market order. The next Tab
  // skips the price, which is disabled for that type, and lands on the quantity.
  await userEvent.keyboard('{ArrowRight}{Tab}{ArrowLeft}{Tab}');
  expect([S.side, S.otype, document.activeElement]).toEqual(['sell', 'market', input('ordQty')]);
  await userEvent.keyboard('2{Enter}');
  expect($('.modal h2')!.textContent).toBe('Продажа ETH/USDT');
  // Otherwise the Enter that confirms would count as the second half of the one that opened the
  // dialog.
  await pause();
  await userEvent.keyboard('{Enter}');
  expect(toasts().at(-1)).toContain('Исполнено: продажа 2,000 ETH/USDT');
  // 24 were held and 2 are sold. The other positions must be as they were.
  expect(POSITIONS).toEqual(held.map((one) => (one.k === 'ETH' ? { ...one, qty: 22 } : one)));
});

test('a market order is carried out at the price of the moment when it is confirmed, which the question follows', () => {
  Object.assign(POSITIONS[0], { qty: 1.8, entry: 98_640 });
  press('Рыночный');
  for (const px of [100_000, 110_000]) {
    MKT.BTC.px = 90_000;
    type('ordQty', '1');
    press('Купить BTC');
    // With open at the same price and vol at 0 the tick leaves the price where it is, so the
    // dialog can be checked for an exact figure.
    Object.assign(MKT.BTC, { px, open: px, vol: 0 });
    liveTick();
    expect(fact('Цена', $('.modal')!)).toContain(fnum(px, 2));
    press('Подтвердить');
    expect(toasts().at(-1)).toContain(fnum(px, 2));
  }
  expect(POSITIONS[0].qty).toBe(3.8);
  // The entry becomes the average weighted by quantity: (98,640 × 1.8 + 100,000 + 110,000) / 3.8,
  // about 101,987.37. The 90,000 at which the dialog opened must not come into it.
  expect(POSITIONS[0].entry).toBeCloseTo((98_640 * 1.8 + 210_000) / 3.8, 3);
  $('[data-a=symSel][data-v=AAPL]')!.click();
  input('ordLev').value = '2x';
  press('Купить AAPL');
  press('Подтвердить');
  expect(POSITIONS.at(-1)).toMatchObject({ k: 'AAPL', side: 'long', qty: 50, entry: MKT.AAPL.px, lev: 2 });
});

// 250 × 100 is exactly 25,000 and still within the limit; 250.0001 × 100 is one cent more and is
// not.
test.each([
  ['250', '100', 'в пределах лимитов'],
  ['250,0001', '100', 'Сумма больше 25 000 $'],
  ['2840', '100', 'доля BTC в портфеле станет 43%'],
  ['100000', '20', 'доля BTC в портфеле станет 100%'],
])('the risk controller on %s × %s', (px, qty, said) => {
  type('ordPx', px);
  type('ordQty', qty);
  press('Купить BTC');
  expect($('.modal .note')!.textContent.replaceAll('\u00a0', ' ')).toContain(said);
});

// 1e999 is too large for a number and becomes Infinity. A sign such as % or $, or a letter after
// the digits, is refused rather than skipped. With both fields empty, the quantity is what the
// message asks for.
test.each([
  ['', '', 'Укажите количество'],
  ['', '-1', 'Укажите количество'],
  ['', '1e999', 'Укажите количество'],
  ['', '5%', 'Укажите количество'],
  ['', '$100', 'Укажите количество'],
  ['-5', '1', 'Укажите цену'],
  ['10о', '1', 'Укажите цену'],
])('the price "%s" with the quantity "%s" is refused', (px, qty, said) => {
  type('ordPx', px);
  type('ordQty', qty);
  press('Купить BTC');
  expect([toasts().at(-1), $('.modal')]).toEqual([said, null]);
});

test('a limit order joins the list until it is cancelled, and the form begins anew', async () => {
  press('Стоп');
  type('ordPx', '99 000,5');
  type('ordQty', '0,125');
  press('Купить BTC');
  press('Подтвердить');
  expect(ORDERS_T.at(-1)).toMatchObject({
    k: 'BTC',
    side: 'buy',
    type: 'Стоп',
    px: 99_000.5,
    qty: 0.125,
    st: 'Открыт',
  });
  expect(input('ordQty').value).toBe('0,25');
  $('[data-t=orders]')!.click();
  expect($('.deals tbody tr')!.textContent).toContain('0,125');
  // The second half of a double click cancels nothing more.
  await userEvent.dblClick(button('Отменить', $('.deals tbody tr')!));
  expect(ORDERS_T).toEqual(placed);
  // A separate click does cancel again, this time one of the orders that were there from the
  // beginning.
  $('.deals [data-a=ordCancel]')!.click();
  expect(ORDERS_T).toHaveLength(placed.length - 1);
});

test('the next day, an order is one of yesterday', () => {
  // The time has no zone and is therefore local, so the list shows 10:00 wherever the test runs.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-03-01T10:00') });
  DB.newDay();
  press('Купить BTC');
  press('Подтвердить');
  const placed = () => $$('.deals tbody tr:first-child td').map((el) => el.textContent);
  $('[data-t=orders]')!.click();
  expect(placed()).toContain('сегодня, 10:00');
  vi.setSystemTime(new Date('2027-03-02T11:00'));
  DB.newDay();
  refresh();
  expect(placed()).toContain('вчера, 10:00');
  vi.useRealTimers();
  // Called once more after the real clock is back, or the following tests would go on with the day
  // of 2027.
  DB.newDay();
});

test('what was bought, ordered, closed and cancelled is so after a restart, until the demo data are reset', async () => {
  const desk = () => structuredClone([POSITIONS, ORDERS_T]);
  const buy = (sym: string) => {
    $(`[data-a=symSel][data-v=${sym}]`)!.click();
    press(`Купить ${sym}`);
    press('Подтвердить');
  };
  // Still a limit order, so TSLA joins the orders. The next two are market orders and go straight
  // to the positions.
  buy('TSLA');
  press('Рыночный');
  for (const sym of ['BTC', 'AAPL']) buy(sym);
  $('[data-a=posClose][data-id=p2]')!.click();
  press('Закрыть позицию');
  $('[data-t=orders]')!.click();
  $('[data-a=ordCancel][data-id=o2]')!.click();
  const left = desk();
  expect(left.map((rows) => rows.map(({ k }) => k))).toEqual([
    ['BTC', 'SOL', 'NVDA', 'KSPI', 'XAU', 'AAPL'],
    ['TSLA', 'BTC', 'TSLA'],
  ]);
  // 1.8 held and the suggested 0.25 bought.
  expect(POSITIONS[0].qty).toBe(2.05);
  // Puts the demo rows back into both lists, so that what is found afterwards must come from the
  // stored data and not from memory.
  await restart(() => {
    refill(POSITIONS, structuredClone(held));
    refill(ORDERS_T, structuredClone(placed));
  });
  expect(desk()).toEqual(left);
  DB.reset();
  expect(desk()).toEqual([held, placed]);
});

test('an order is carried out once the market has come to its price, and its position ends where somebody has said', async () => {
  // Sets an exact price and runs the hooks directly. liveTick could move the price away from the
  // figure that the test is about.
  const goTo = (px: number) => {
    MKT.AAPL.px = px;
    for (const hook of LIVE_HOOKS) hook();
  };
  const [news] = NOTIFS;
  // Titles of the notices that are newer than the first one at the start, the latest in front.
  const told = () => NOTIFS.slice(0, NOTIFS.indexOf(news)).map(({ t }) => t);
  $('[data-a=symSel][data-v=AAPL]')!.click();
  type('ordPx', '200');
  type('ordQty', '10');
  type('ordLev', '2x');
  $('.order details')!.setAttribute('open', '');
  // Below the buying price of 200, where a take-profit would be a loss.
  type('ordTp', '190');
  press('Купить AAPL');
  expect(toasts().at(-1)).toBe('Тейк-профит должен быть выше цены');
  type('ordTp', '220');
  type('ordSl', '');
  press('Купить AAPL');
  expect(fact('Закрыть позицию', $('.modal')!)).toBe('TP 220,00');
  press('Подтвердить');
  // One above the limit, so nothing may happen yet. The order then has to survive a restart and
  // still be waiting.
  goTo(201);
  expect(POSITIONS.map(({ k }) => k)).not.toContain('AAPL');
  await restart();
  goTo(199);
  expect(ORDERS_T.slice(placed.length)).toMatchObject([{ side: 'sell', type: 'Тейк-профит', px: 220, qty: 10 }]);
  // Bought at 199, the price that the market had come to, and not at the limit of 200.
  expect(POSITIONS.at(-1)).toMatchObject({ k: 'AAPL', qty: 10, entry: 199, lev: 2, acc: 'Interactive Brokers' });
  expect(told()).toEqual(['Ордер исполнен']);
  await drawn();
  expect($('.deals tbody tr:last-child .exit')!.textContent).toBe('TP 220,00 × 10');
  // The stop-loss was left empty, so even half the price sells nothing. At 221 the take-profit of
  // 220 does.
  goTo(100);
  goTo(221);
  expect([POSITIONS, told()[0]]).toEqual([held, 'Сработал тейк-профит']);
  // 10 × (221 − 199) = 220 earned, less a thousandth of 1,990 for buying and of 2,210 for selling.
  expect(CASH_USD).toBeCloseTo(2_270_000 + 220 - 1.99 - 2.21, 4);
});

test.each([1.1, 0.9])('at %d times its price, what was bought is sold again, and no more than that', (times) => {
  const ether = () => POSITIONS.find(({ k }) => k === 'ETH')?.qty;
  const buy = () => {
    press('Рыночный');
    type('ordQty', '1');
    $('.order details')!.setAttribute('open', '');
    press('Купить ETH');
    press('Подтвердить');
  };
  $('[data-a=symSel][data-v=ETH]')!.click();
  buy();
  // The purchase adds one to the 24 and brings two exit orders, one above the price and one below
  // it.
  expect([ether(), ORDERS_T.length]).toEqual([25, placed.length + 2]);
  const before = MKT.ETH.px;
  MKT.ETH.px *= times;
  for (const hook of LIVE_HOOKS) hook();
  MKT.ETH.px = before;
  // Whichever exit is reached sells the one that was bought, and the other exit goes with it. Left
  // behind, it would sell from the older 24.
  expect([ether(), ORDERS_T]).toEqual([24, placed]);
  buy();
  $('[data-a=posClose][data-id=p2]')!.click();
  press('Закрыть позицию');
  // Closing the whole position by hand must take its exit orders away as well.
  expect([ether(), ORDERS_T]).toEqual([undefined, placed]);
});

test('trades move money between the positions and the free money, and only the fee is lost', async () => {
  const market = (k: string) => $(`[data-a=symSel][data-v=${k}]`)!.click();
  const worth = portfolioValue();
  press('Рыночный');
  type('ordQty', '10');
  press('Купить BTC');
  press('Подтвердить');
  const bought = MKT.BTC.px * 10;
  expect(CASH_USD).toBeCloseTo(2_270_000 - bought * 1.001, 4);
  expect(fact('Доступно')).toBe(usd(CASH_USD, 0));
  market('NVDA');
  press('Продать');
  type('ordQty', '600');
  press('Продать NVDA');
  press('Подтвердить');
  // A long position and a short one.
  for (const id of ['p2', 'p3']) {
    $(`[data-a=posClose][data-id=${id}]`)!.click();
    press('Закрыть позицию');
  }
  // Only the two orders from the form cost a thousandth. Closing p2 and p3 adds nothing to the
  // fees.
  const fees = (bought + MKT.NVDA.px * 600) / 1000;
  expect(portfolioValue()).toBeCloseTo(worth - fees, 4);
  expect(POSITIONS.map(({ k }) => k)).toEqual(['BTC', 'KSPI', 'XAU']);
  $('[data-t=trades]')!.click();
  const traded = () => $$('.deals tbody tr b').map((el) => el.textContent);
  expect(traded().slice(0, 4)).toEqual(['SOL/USDT', 'ETH/USDT', 'NVDA', 'BTC/USDT']);
  const left = [CASH_USD, traded()];
  await restart();
  refresh();
  expect([CASH_USD, traded()]).toEqual(left);
  DB.reset();
  refresh();
  expect([CASH_USD, traded().length]).toEqual([2_270_000, 4]);
});

test('nobody buys for more than there is, or sells what isn’t there', () => {
  const said = () => toasts().at(-1)!.replaceAll('\u00a0', ' ');
  // 22.7 × 100,000 is exactly the free 2,270,000, so it is the fee on top that makes it too much.
  type('ordPx', '100000');
  type('ordQty', '22,7');
  press('Купить BTC');
  expect([said(), $('.modal')]).toEqual(['Не хватает свободных денег: доступно 2 270 000 $', null]);
  press('Продать');
  type('ordQty', '1,9');
  press('Продать BTC');
  expect([said(), $('.modal')]).toEqual(['Продать можно не больше, чем есть в позиции: 1,8', null]);
  press('Купить');
  press('Рыночный');
  type('ordQty', '20');
  press('Купить BTC');
  // It has become too dear while the question was open.
  MKT.BTC.px *= 1.2;
  // The money is checked again at this press, since the check that opened the dialog was made at
  // the old price.
  press('Подтвердить');
  expect(said()).toContain('Не хватает');
  expect([CASH_USD, POSITIONS]).toEqual([2_270_000, held]);
});

test('whoever sells chooses a share of what is held', () => {
  press('Рыночный');
  press('Продать');
  // For a sale, 100% means the quantity held, not a share of the money as for a purchase. Nothing
  // of BTC is left afterwards.
  press('100%');
  press('Продать BTC');
  expect($('.modal .note')!.textContent).toContain('просит подтвердить продажу');
  press('Подтвердить');
  expect(POSITIONS).toEqual(held.slice(1));
});

test('closing a position tells what it has brought, and warns of a loss', () => {
  const close = (sym: string) => $$('.deals tbody tr').find((row) => row.textContent.startsWith(sym))!;
  MKT.ETH.px = 3700;
  refresh();
  $('[data-a=posClose]', close('ETH/USDT'))!.click();
  expect($('.modal .dangerfill')).not.toBeNull();
  press('Закрыть позицию');
  // 24 are held, so −240 is a price 10 below the entry.
  expect(toasts().at(-1)!.replace('\u00a0', ' ')).toBe('Позиция закрыта, результат −240 $');
  expect(POSITIONS.some(({ k }) => k === 'ETH')).toBe(false);
});

test('who may only look trades nothing, not even in a dialog that is still open', () => {
  press('Купить BTC');
  // The role changes after the dialog has opened, so the permission has to be checked again when
  // it is confirmed.
  XS.asRole = PERMS.Трейдинг.indexOf('read');
  press('Подтвердить');
  expect(ORDERS_T).toEqual(placed);
  refresh();
  for (const tab of ['positions', 'orders']) {
    $(`[data-t=${tab}]`)!.click();
    expect($$('.desk :is([data-a=ordSubmit], [data-a=posClose], [data-a=ordCancel]):enabled')).toEqual([]);
  }
});

test('the bar under the pointer is told until the pointer leaves, whatever the price does', async () => {
  await expect.poll(() => $('.market svg .last text')).not.toBeNull();
  const chart = $('.market .chart')!;
  const { left, top } = chart.getBoundingClientRect();
  const at = { clientX: left + 40, clientY: top + 40, bubbles: true };
  chart.dispatchEvent(new PointerEvent('pointermove', at));
  // The same way from a pointer to a bar as on the chart: 6 pixels lie before the first bar, and
  // the width less 76 is split into 90. At a width of 976 each bar gets 10 pixels, and 34 / 10
  // leads to bar 3.
  const bar = bars()[Math.floor((40 - 6) / ((chart.clientWidth - 76) / 90))];
  expect($('.ohlc')!.textContent).toContain(fnum(bar.o, 2));
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
  liveTick();
  vi.restoreAllMocks();
  expect($('.ohlc')!.textContent).toContain(fnum(bar.o, 2));
  expect($('.market svg.on')).not.toBeNull();
  // A move over something else on the page is what ends the pointing. From then on the latest bar
  // is told again.
  $('#top')!.dispatchEvent(new PointerEvent('pointermove', { bubbles: true }));
  expect($('.ohlc')!.textContent).toContain(fnum(MKT.BTC.px, 2));
});
