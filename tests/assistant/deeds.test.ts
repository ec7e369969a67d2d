/*
 * Runs the deeds that the assistant offers as buttons, and checks what they change in the records.
 * A deed is a function that also has can(), which tells whether there is anything left to do; the
 * table CHANGES pairs each deed's name with a reading of the state it affects, so that common
 * rules can be tested for all of them in the same way. Later tests check single deeds more
 * closely. Data, role and permissions are reset before each test.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import '#assistant/deeds/deeds.ts';
import { runningOut } from '#assistant/deeds/purchase.ts';
import {
  CAMPAIGNS,
  DEALS,
  HOST,
  INCIDENTS,
  INVOICES,
  isIdleDeal,
  isOverdue,
  PERMS,
  PO,
  type PurchaseOrder,
  SKUS,
  TASKS,
} from '#data';
import { $$, S } from '#kit';
import '#modules/index.ts';
import { replicas } from '#modules/infra/kubernetes.ts';
import '#record-types/index.ts';
import { DB, undo, XS, xMeta, xUpdate } from '#records';
import { DO, deedOf } from '#shell';
import '../records/restart.ts';

const OPERATOR = 5;
const perms = structuredClone(PERMS);

beforeAll(() => DB.init());
beforeEach(() => {
  DB.reset();
  document.body.innerHTML = '<div id="app"></div>';
  S.biz = 'all';
  XS.asRole = null;
  Object.assign(PERMS, structuredClone(perms));
});

/**
 * The text of the newest message on the screen; older ones may still be there.
 */
const said = () => $$('.toast p').at(-1)!.textContent;
/**
 * Gives the number of reminders in each record's history, in the order of the rows, so a reminder
 * to the wrong record shows as well.
 */
const entries = (type: string, rows: readonly { id: string }[]) =>
  rows.map(({ id }) => xMeta(type, id).h.filter(({ text }) => text?.includes('напоминание')).length);
const budgets = () => CAMPAIGNS.map(({ budget }) => budget);

/** What each deed changes, as text. */
const CHANGES: Record<string, () => unknown> = {
  scaleGpu: () => replicas.get(),
  remindDeals: () => entries('deal', DEALS),
  dunning: () => entries('invoice', INVOICES),
  createPO: () => PO.map(({ id }) => id),
  rebalance: budgets,
  taskToLogistics: () => TASKS.map(({ id }) => id),
  'runPlan:Посчитай: сколько стоит склад?': () => TASKS.map(({ t }) => t),
  'sendKp:D-1044': () => DEALS.map(({ id }) => xMeta('deal', id).h.length),
};

test.each(Object.entries(CHANGES))('%s does something, but not twice, and a reset takes it back', (what, state) => {
  // Holds the state before the deed, after it and after its repetition. Text is kept because the
  // records change in place and references would all show the last state.
  const steps = [JSON.stringify(state())];
  // The key "sendKp:D-1044" gives the deed sendKp and the deal D-1044 that it is about.
  const [deed, about] = deedOf(what);
  for (const isLeft of [true, false]) {
    expect(deed!.can(about)).toBe(isLeft);
    // Also called the second time, when can() has said no: the deed itself must do nothing then,
    // not just its button be hidden.
    deed!(about);
    steps.push(JSON.stringify(state()));
  }
  expect(steps[1]).not.toBe(steps[0]);
  expect(steps[2]).toBe(steps[1]);
  DB.reset();
  expect(JSON.stringify(state())).toBe(steps[0]);
});

test('the second half of a double click presses nothing that has come in place of the button', () => {
  const next = document.body.appendChild(document.createElement('button'));
  next.onclick = vi.fn();
  DO.scaleGpu!();
  // A detail of 2 marks the second click of a double click. It comes right after the deed, on a
  // button that wasn't there for the first click.
  next.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 2 }));
  expect(next.onclick).not.toHaveBeenCalled();
});

test.each(['scaleGpu', 'remindDeals', 'dunning', 'createPO', 'rebalance', 'sendKp:D-1044'])(
  '%s does nothing for those who may only look, and is not offered to them',
  (name) => {
    // Lowers this role to reading in all modules at once, whichever of them a deed depends on.
    for (const levels of Object.values(PERMS)) levels[OPERATOR] = 'read';
    XS.asRole = OPERATOR;
    const before = JSON.stringify(CHANGES[name]());
    const [deed, about] = deedOf(name);
    expect(deed!.can(about)).toBe(false);
    deed!(about);
    expect(JSON.stringify(CHANGES[name]())).toBe(before);
    expect(said()).toContain('может только просматривать');
  },
);

test('all that runs out is ordered from its supplier for its warehouse, unless it is on the way there', () => {
  const before = [...PO];
  // Read before ordering, since goods that are on the way no longer count as running out.
  const missing = runningOut();
  DO.createPO!();
  const made = PO.filter((order) => !before.includes(order));
  const ordered = made.flatMap(({ sup, wh, lines }) => lines.map(({ n }) => [n, wh, sup]));
  // Orders may group the goods differently from the list, so both sides are sorted before they are
  // compared.
  expect(ordered.sort()).toEqual(missing.map(({ n, wh, sup }) => [n, wh, sup]).sort());
  expect(new Set(made.map(({ st }) => st))).toEqual(new Set(['appr']));
  for (const item of SKUS.filter(({ qty, min }) => qty < min)) {
    // An order counts if it isn't received yet and brings the same item to the same warehouse; one
    // for another warehouse doesn't help.
    const isComing = ({ st, wh, lines }: PurchaseOrder) =>
      st !== 'recv' && wh === item.wh && lines.some(({ n }) => n === item.n);
    // An item that was already coming gets no new order, and one that wasn't gets exactly one.
    expect(made.filter(isComing)).toHaveLength(before.some(isComing) ? 0 : 1);
  }
});

test('reminders go to the owners of idle deals and to clients who are late, and stand in the histories of these alone', () => {
  DO.remindDeals!();
  // A record that is due must have 1 entry and any other 0, so this also proves that nobody else
  // was reminded.
  expect(entries('deal', DEALS)).toEqual(DEALS.map((deal) => Number(isIdleDeal(deal))));
  DO.dunning!();
  expect(entries('invoice', INVOICES)).toEqual(INVOICES.map((invoice) => Number(isOverdue(invoice))));
  expect(said()).toBe('Напоминания отправлены 2 клиентам');
  // Fakes the date alone, because the deed may be repeated on another day.
  vi.useFakeTimers({ toFake: ['Date'] });
  vi.setSystemTime(Date.now() + 86_400_000);
  DO.dunning!();
  vi.useRealTimers();
  // Today's reminder and tomorrow's make 2 for each overdue invoice and still 0 for the rest. The
  // real clock is back by now, so the same invoices are overdue as before.
  expect(entries('invoice', INVOICES)).toEqual(INVOICES.map((invoice) => 2 * Number(isOverdue(invoice))));
});

test('money that moves between campaigns is neither spent yet nor lost, and comes back', () => {
  const before = budgets();
  DO.rebalance!();
  const total = (all: number[]) => all.reduce((a, b) => a + b, 0);
  expect(total(budgets())).toBe(total(before));
  // A campaign can't give away what it has already spent.
  for (const { budget, spent } of CAMPAIGNS) expect(budget).toBeGreaterThanOrEqual(spent);
  undo();
  expect(budgets()).toEqual(before);
});

test('a server that is down has one open incident', () => {
  const open = () => INCIDENTS.filter(({ srv, st }) => srv === HOST.backup && st !== 'Решён');
  const [known] = open();
  DO.incident!();
  // With an incident open the deed creates none and names the known one instead.
  expect([open(), said()]).toEqual([[known], expect.stringContaining(`${known.id} уже открыт`)]);
  xUpdate('incident', known.id, { st: 'Решён' });
  // Once the old incident is solved, the first call opens a new one and the second finds it.
  for (let i = 0; i < 2; i++) DO.incident!();
  expect(open()).toHaveLength(1);
  expect(open()[0]).toMatchObject({ sev: 'err', who: known.who });
});
