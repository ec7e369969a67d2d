/*
 * Covers what changes on the page without a click: the feed of events, the ticking prices and
 * servers, the value of the portfolio and the live parts that follow their data. The tests work on
 * the shared arrays and objects S.events, MKT, SERVERS, LIVE_HOOKS and LIVE, place a small piece
 * of markup in #view and call the updating functions directly instead of waiting for a timer. What
 * a test adds to the hooks or live parts it takes out again, as those registries are module state.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { BOTS, HOST, MKT, SERVERS } from '#data';
import { $, $$, type FeedEvent, html, place, S } from '#kit';
import { feedItem, firstEvents, LIVE, LIVE_HOOKS, live, liveTick, portfolioValue, pushEvent, updateLive } from '#shell';
import { start, text } from './frame.ts';

beforeEach(start);

const event = (n: number): FeedEvent => ({
  id: `t${n}`,
  ic: 'box',
  sev: 'ok',
  ch: 'ops',
  t: `Событие ${n}`,
  d: '',
  at: Date.now(),
  route: 'crm',
});

test('the feed begins with one event of every kind that there can be, and keeps the last sixty', () => {
  const running = BOTS.filter(({ on }) => on);
  // With no bot running there is nothing that could trade, so the first events must leave that
  // channel out. The bots are switched on again before the full set of twelve is counted.
  for (const bot of running) bot.on = false;
  firstEvents();
  expect(S.events.map(({ ch }) => ch)).not.toContain('trade');
  for (const bot of running) bot.on = true;
  S.events = [];
  firstEvents();
  expect(S.events.map(({ id }) => id)).toEqual(Array.from({ length: 12 }, (_, i) => `s${i}`));
  expect(new Set(S.events.map(({ ic }) => ic)).size).toBe(12);
  // Sixty more events push out the twelve from the start. New ones go to the front, so number 59
  // ends up first and number 0 last.
  for (let i = 0; i < 60; i++) pushEvent(event(i));
  expect(S.events).toHaveLength(60);
  expect(S.events[0].t).toBe('Событие 59');
  expect(S.events.at(-1)!.t).toBe('Событие 0');
});

test('a list on the page takes live events on top and never grows', () => {
  place(
    document.querySelector('#view')!,
    html`<div data-feed="3">${S.events.slice(0, 3).map((e) => feedItem(e))}</div>`,
  );
  // Remembered before the pushes, because it has to be the one old row that is left: two live
  // events on top of three rows push the lower two out.
  const last = S.events[0].t;
  pushEvent(event(1));
  // Without the second argument an event is stored but does not enter lists already on the page.
  expect(text('[data-feed]')).not.toContain('Событие 1');
  pushEvent(event(2), true);
  pushEvent(event(3), true);
  expect($$('[data-feed] > * b').map((b) => b.textContent)).toEqual(['Событие 3', 'Событие 2', last]);
});

test('the tick moves prices and servers, shows them where they are shown, and survives a failing hook', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // A copy, since the server object itself is changed in place by ticks and would be equal to
  // itself whatever happened.
  const backup = { ...SERVERS.find(({ id }) => id === HOST.backup) };
  const busy = SERVERS.find(({ id }) => id === HOST.gpu2)!;
  place(
    document.querySelector('#view')!,
    html`<b data-px="BTC"></b><b data-px="nosuch">—</b><b data-chg="BTC"></b>
      <span data-srvm="${HOST.gpu2}:ram"></span><span data-srvm="${HOST.backup}:cpu"></span>`,
  );
  const after = vi.fn();
  // The failing hook stands before the counting one, so fifty calls of the latter prove that an
  // error neither stops the other hooks nor the tick.
  LIVE_HOOKS.push(() => {
    throw new Error('hook');
  }, after);
  // Starts at the lowest price that is accepted below, so that a step downwards would show at once
  // if nothing held it.
  MKT.XAU.px = 0.0001;
  for (let i = 0; i < 50; i++) {
    liveTick();
    expect(busy.ram).toBeGreaterThanOrEqual(92);
    expect(busy.cpu).toBeGreaterThanOrEqual(80);
  }
  LIVE_HOOKS.length -= 2;
  expect(after).toHaveBeenCalledTimes(50);
  expect(MKT.XAU.px).toBeGreaterThanOrEqual(0.0001);
  expect(MKT.BTC.hist).toHaveLength(48);
  // The history keeps its 48 entries while ticking, and its newest entry is the current price.
  expect(MKT.BTC.hist.at(-1)).toBe(MKT.BTC.px);
  expect(SERVERS.find(({ id }) => id === HOST.backup)).toEqual(backup);
  expect(text('[data-px=BTC]')).toMatch(/^\d{2,3}\s\d{3},\d{2}$/);
  expect(text('[data-px=nosuch]')).toBe('—');
  expect(text('[data-chg=BTC]')).toMatch(/^[+−]?\d+,\d{2}%$/);
  expect(text(`[data-srvm="${HOST.gpu2}:ram"]`)).toBe(`${Math.round(busy.ram)}%`);
  expect(text(`[data-srvm="${HOST.backup}:cpu"]`)).toBe('—');
});

test('a short position counts with its profit alone', () => {
  const before = portfolioValue();
  MKT.SOL.px -= 10;
  // The price falls by 10 and the value rises by 4200, as 420 pieces sold short would earn.
  // Counting the full worth of the position would give another difference.
  expect(portfolioValue() - before).toBeCloseTo(4200);
});

test.each([
  ['text', (n: number) => `${n} ₽`],
  ['markup', (n: number) => html`<b>${n}</b> ₽`],
])(
  'a live part of %s follows its data, waits while it is marked, and rights what was changed in it',
  async (_, part) => {
    let n = 1;
    LIVE.sum = () => part(n);
    place($('#view')!, html`${live('sum')}`);
    const el = $('[data-live=sum]')!;
    // Takes the expected number apart from n, so a test can also say that the old content is still
    // shown after n has changed.
    const shows = (sum: number) => {
      updateLive();
      expect(el.innerHTML).toBe(String(html`${part(sum)}`));
    };
    shows(1);
    n = 2;
    shows(2);
    // The data stay at 2 here, so comparing only the data with their last state would miss the
    // added mark. Three rounds show that the repair works repeatedly.
    for (let i = 0; i < 3; i++) {
      el.append('!');
      shows(2);
    }
    // The browser reports a changed selection later, not within the call. The listener therefore
    // has to be there before the selection is made, and the test waits for the event before it
    // goes on.
    const marked = new Promise((done) => document.addEventListener('selectionchange', done, { once: true }));
    getSelection()!.selectAllChildren(el);
    await marked;
    n = 3;
    // n is 3 already, but replacing the content would destroy the selection, so the 2 must stay
    // until the selection is gone.
    shows(2);
    const free = new Promise((done) => document.addEventListener('selectionchange', done, { once: true }));
    getSelection()!.removeAllRanges();
    await free;
    shows(3);
    delete LIVE.sum;
  },
);
