/*
 * Checks what a type leaves for later: orders executed 2600 ms after they are sent, and papers
 * whose state and reminders follow the clock. Fake timers move time, and `restartAfter` plays a
 * window that closes and opens again. The balance shows how often `run` has happened, since each
 * run takes 100 from it. The tests count on `DB.reset` to give them an empty list of orders.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { A, closeModal, daily, dateStr, element, html, MODALS } from '#kit';
import { DB, ent, momentOf, undo, xCreate, xDelete, xDup, xl, xSetStatus, xUpdate } from '#records';
import { LIVE_HOOKS } from '#shell';
import { restart } from './restart.ts';

interface Order {
  id: string;
  st: 'draft' | 'sent' | 'done';
  sum?: number;
}

const ORDERS: Order[] = [];
const account = { balance: 0 };

const order = ent<Order>({
  type: 'payorder',
  one: 'Поручение',
  many: 'Поручения',
  icon: 'send',
  rows: () => ORDERS,
  newId: 'ПП-',
  fields: [
    { k: 'st', l: 'Статус', t: 'select', opts: ['draft', 'sent', 'done'] },
    { k: 'sum', l: 'Сумма', t: 'money' },
  ],
  cols: ['st'],
  status: { k: 'st' },
  later: {
    transfer: {
      ms: 2600,
      when: (r) => r.st === 'sent',
      // Setting `done` ends the state that `when` asks for, so an order that has run does not wait
      // again.
      run(r) {
        account.balance -= r.sum ?? 0;
        xUpdate('payorder', r.id, { st: 'done' });
      },
    },
  },
});

const pay = (st: Order['st'] = 'sent') => xCreate('payorder', { st, sum: 100 }) as unknown as Order;
const states = () => ORDERS.map(({ st }) => st);

/** The window closes, and another one opens so much later. */
const restartAfter = (pause: number) =>
  restart(() => {
    // A closed window takes its timers with it. Setting the system time then moves the clock
    // without firing anything, so only what was stored can bring the order back.
    vi.clearAllTimers();
    vi.setSystemTime(Date.now() + pause);
  });

beforeAll(() => DB.init());
beforeEach(async () => {
  vi.useFakeTimers();
  DB.reset();
  await DB.flush();
  account.balance = 1000;
});
afterEach(() => void vi.useRealTimers());

test('the bank executes an order once, when its time has come', () => {
  pay();
  const draft = pay('draft');
  vi.advanceTimersByTime(2599);
  // New orders stand at the front, so the draft comes first though it was made second.
  expect(states()).toEqual(['draft', 'sent']);
  vi.advanceTimersByTime(1);
  expect([states(), account.balance]).toEqual([['draft', 'done'], 900]);
  xSetStatus('payorder', draft.id, 'sent');
  // A whole minute passes, many times the delay, and the balance falls by 100 just once more.
  vi.advanceTimersByTime(60_000);
  expect([states(), account.balance]).toEqual([['done', 'done'], 800]);
});

test.each([0, 1000, 86_400_000])(
  'it does so although the window closes, and opens again %i ms later',
  async (pause) => {
    pay();
    vi.advanceTimersByTime(500);
    for (let i = 0; i < 2; i++) {
      await restartAfter(pause);
      // However long the window was closed, an overdue order is not executed in the moment of
      // opening but after some time in the open window.
      expect(states()).toEqual(['sent']);
    }
    vi.advanceTimersByTime(10_000);
    await restartAfter(0);
    vi.advanceTimersByTime(10_000);
    expect([states(), account.balance]).toEqual([['done'], 900]);
  },
);

test('once the bank has executed an order, its sending can no longer be taken back', () => {
  const r = pay('draft');
  xSetStatus('payorder', r.id, 'sent');
  vi.advanceTimersByTime(2600);
  undo();
  expect([states(), account.balance]).toEqual([['done'], 900]);

  // Of several that were sent together, the one that still waits comes back.
  const [held, other] = [pay('draft'), pay('draft')];
  xl('payorder').sel = new Set([held.id, other.id]);
  A.xlBulkValue!(element(html`<i data-t="payorder" data-k="st" data-v="sent"></i>`));
  // One of the two goes on by itself after the joint change. Taking that change back must pass it
  // over and still return the other.
  xUpdate('payorder', other.id, { st: 'done' });
  undo();
  expect([held.st, other.st]).toEqual(['draft', 'done']);
});

test('a copy is not paid before someone has agreed to it', () => {
  const { id } = pay();
  // `prep` puts the copy into the very state that starts the wait. The copy therefore has to open
  // in a dialog and must not be in the list yet.
  order.prep = (r) => {
    r.st = 'sent';
  };
  xDup('payorder', id);
  order.prep = undefined;
  expect([ORDERS.length, MODALS.length]).toEqual([1, 1]);
  closeModal(true);
});

test('of two windows, one finishes it', async () => {
  pay();
  await DB.flush();
  // What another window saves meanwhile is read here, and what waits with it.
  await DB.read();
  vi.advanceTimersByTime(10_000);
  expect([states(), account.balance]).toEqual([['done'], 900]);
});

test('what no longer waits is left alone, and a deleted order waits until it is back', () => {
  const [taken, deleted] = [pay('draft'), pay()];
  xSetStatus('payorder', taken.id, 'sent');
  undo();
  // Deleting does not cancel the order for good: the money stays while it is gone, and once `undo`
  // has brought it back it is executed.
  xDelete('payorder', deleted.id);
  vi.advanceTimersByTime(5000);
  expect(account.balance).toBe(1000);
  undo();
  vi.advanceTimersByTime(5000);
  expect([states(), account.balance]).toEqual([['done', 'draft'], 900]);
});

test('an order that was sent before anyone waited for it stays so, whatever else changes in it', () => {
  // Pushed past the engine, the order was never seen to become `sent`. Changing its sum must not
  // be mistaken for that.
  ORDERS.push({ id: 'ПП-1', st: 'sent' });
  xUpdate('payorder', 'ПП-1', { sum: 5 });
  vi.advanceTimersByTime(10_000);
  expect(states()).toEqual(['sent']);
});

interface Paper {
  id: string;
  n: string;
  until: string;
  st?: 'valid' | 'over';
}

const papers: Paper[] = daily(() => [
  { id: 'Б-1', n: 'Лицензия', until: dateStr(3) },
  { id: 'Б-2', n: 'Пропуск', until: 'сегодня, 15:00' },
]);

const reminded: string[] = [];

ent<Paper>({
  type: 'paper',
  one: 'Бумага',
  many: 'Бумаги',
  icon: 'file',
  rows: () => papers,
  newId: 'Б-',
  tk: 'n',
  fields: [
    { k: 'n', l: 'Название' },
    { k: 'until', l: 'До' },
    { k: 'st', l: 'Статус', t: 'select', opts: ['valid', 'over'], ro: true },
  ],
  cols: ['n'],
  status: { k: 'st' },
  // The state is derived from `until` and the clock, which is why a person cannot edit it, and why
  // moving the date reports a second change, of `st`.
  now: ({ until }) => ({ st: momentOf(until)! < Date.now() ? 'over' : 'valid' }),
  later: { remind: { on: (r) => r.until, when: () => true, run: (r) => reminded.push(r.n) } },
});

test('the clock changes records, and does once what a day or hour brings, whoever has saved them or not', async () => {
  // The hooks are run by hand for the new moment. `splice` empties the reminders, so each call
  // returns only those that this step has brought.
  const goTo = (moment: string) => {
    vi.setSystemTime(new Date(moment));
    for (const hook of LIVE_HOOKS) hook();
    const told = reminded.splice(0);
    return [papers.map(({ st }) => st), told];
  };
  goTo('2027-03-01T14:00');
  expect(papers.map(({ st }) => st)).toEqual(['valid', 'valid']);
  const { id } = xCreate('paper', { n: 'Справка', until: '4 мар' });
  expect(goTo('2027-03-01T16:00')).toEqual([['valid', 'valid', 'over'], ['Пропуск']]);
  expect(goTo('2027-03-01T17:00')[1]).toEqual([]);

  // What nobody has touched follows the day: the pass is one of today again, and the licence never ends.
  expect(goTo('2027-03-05T16:00')).toEqual([
    ['over', 'valid', 'over'],
    ['Справка', 'Пропуск'],
  ]);
  // What has been reminded of has to outlast the window, or the next look at the clock would
  // repeat it.
  await restart();
  expect(goTo('2027-03-05T17:00')[1]).toEqual([]);

  const changes = xUpdate('paper', id, { until: '7 мар' })!;
  expect(changes.map(({ k, to }) => [k, to])).toEqual([
    ['until', '7 мар'],
    ['st', 'valid'],
  ]);
  // A new date earns a new reminder. The pass lasts until 15:00 and is still valid at ten.
  expect(goTo('2027-03-08T10:00')).toEqual([['over', 'valid', 'valid'], ['Справка']]);
});
