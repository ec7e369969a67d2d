/*
 * Drives the record store through up to 3000 random steps and checks that stock, balances, debts
 * and pay still agree with the documents behind them. `BOOKS` states for each kind of figure what
 * it is now and what the documents add to it, and `beginnings()` subtracts the second from the
 * first. That difference is taken once before the first step and must come out the same at later
 * checks. Steps that change a figure without a document correct the kept difference themselves.
 * Choices come from a seeded generator, so a failing run can be repeated with its seed.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import {
  BANKS,
  CASHOPS,
  COURIERS,
  cashBal,
  DELIVS,
  INVOICES,
  JOURNAL,
  LEAVE_REQ,
  moved,
  OS_SHIFTS,
  OS_WORKERS,
  PAYMENTS,
  PEOPLE,
  PO,
  POS_RC,
  type Receipt,
  SKUS,
  WH,
  WTASKS,
} from '#data';
import { dateStr, rnd, sum } from '#kit';
import '#record-types/index.ts';
import '#record-types/departments.ts';
import '#industries/pos/receipts/record.ts';
import { acceptCash } from '#record-types/delivery/courier-cash.ts';
import {
  DB,
  lacking,
  type Row,
  TRASH,
  undo,
  xChanged,
  xCreate,
  xDelete,
  xEnter,
  xEnterAll,
  xGet,
  xRestore,
  xSetField,
  xSetStatus,
  xUpdate,
} from '#records';
import { restart } from '../records/restart.ts';

/**
 * An id may occur many times among the documents, where the amounts are added up, but should occur
 * once among the figures, where a later pair would replace an earlier one.
 */
type Amounts = readonly (readonly [id: string, amount: number])[];

/**
 * The living come first, so a search by name takes them before somebody in the trash who is called
 * the same.
 */
const everyone = () => [...PEOPLE, ...TRASH.filter(({ t }) => t === 'employee').map(({ r }) => r as unknown as (typeof PEOPLE)[0])];

/** Figures that others add to: what each is now, and what the documents say that it has got. */
const BOOKS: Record<string, { now(): Amounts; documents(): Amounts }> = {
  stock: {
    now: () => SKUS.map(({ sku, qty }) => [sku, qty]),
    // A received order of 5 gives +5 and a receipt for 3 gives -3. Orders and tasks in another
    // state add nothing, so taking one back from its final state must also take back its goods.
    documents: () => [
      ...PO.flatMap(({ st, goods = [] }) => (st === 'recv' ? goods.map(({ sku, q }) => [sku, q] as const) : [])),
      ...POS_RC.flatMap(({ goods = [] }) => goods.map(({ sku, q }) => [sku, -q] as const)),
      ...WTASKS.flatMap(({ st, kind, lines }) => (st === 'done' ? lines.map((line) => [line.sku, moved({ kind }, line)] as const) : [])),
    ],
  },
  'days of vacation': {
    now: () => PEOPLE.map(({ id, vac }) => [id, vac!]),
    // Leave is counted down: with 20 days left and 8 approved, the beginning is 20 - (-8) = 28.
    documents: () =>
      LEAVE_REQ.flatMap(({ who, type, st, days }) => {
        const person = everyone().find(({ name }) => name === who);
        return person && type === 'vac' && st === 'ok' ? [[person.id, -days] as const] : [];
      }),
  },
  'the cash desk': {
    now: () => [['', cashBal()]],
    // Operations that are not done still yield a pair, but with 0, so annulling one must remove
    // its sum from the desk.
    documents: () => CASHOPS.map(({ st, kind, sum }) => ['', st === 'done' ? (kind === 'in' ? sum : -sum) : 0]),
  },
  'debts of couriers': {
    now: () => COURIERS.map(({ id, cash }) => [id, cash]),
    // One done operation with a courier counts in two books: 3000 handed in raises the desk by
    // 3000 and lowers the debt of the courier by 3000.
    documents: () => [
      ...DELIVS.map(({ st, cour, cod }) => [cour, st === 'done' ? cod : 0] as const),
      ...CASHOPS.map(({ st, cour = '', sum }) => [cour, st === 'done' ? -sum : 0] as const),
    ],
  },
  'payments of invoices': {
    now: () => INVOICES.map(({ id, payAmt = 0 }) => [id, payAmt]),
    documents: () => JOURNAL.map(({ st, inv = '', sum }) => [inv, st === 'posted' ? sum : 0]),
  },
  'bank accounts': {
    now: () => BANKS.map(({ id, bal }) => [id, bal]),
    documents: () => PAYMENTS.map(({ st, from, sum }) => [from, st === 'done' ? -sum : 0]),
  },
  'pay of workers': {
    now: () => OS_WORKERS.map(({ id, earn }) => [id, earn]),
    // Shifts know the worker by name, while the figure is kept by id. Renaming or reassigning
    // therefore decides whose pay a shift is counted to.
    documents: () => OS_SHIFTS.map(({ who, earned = 0 }) => [OS_WORKERS.find(({ n }) => n === who)?.id ?? '', earned]),
  },
};

/** What every figure began with: what it is now, without what the documents have added. */
function beginnings(): Map<string, number> {
  const all = new Map<string, number>();
  for (const name in BOOKS) {
    const { now, documents } = BOOKS[name];
    const added = new Map<string, number>();
    for (const [id, amount] of documents()) added.set(id, (added.get(id) ?? 0) + amount);
    // Rounding to hundredths removes floating-point noise: 5.3 less 0.1 + 0.2 gives 5. Documents
    // whose target is no longer listed are ignored here, so the figures of a deleted record simply
    // drop out.
    for (const [id, amount] of now()) all.set(`${name} ${id}`, Math.round((amount - (added.get(id) ?? 0)) * 100) / 100);
  }
  return all;
}

beforeAll(async () => {
  // The clock is faked before the init, so that a timer set during it waits for the `wait` deed
  // and not for real time.
  vi.useFakeTimers();
  await DB.init();
});

test('whatever happens to records, every figure is what it began with and what the documents add', async () => {
  const next = rnd(Number(import.meta.env.VITE_SEED ?? 2027));
  // An empty list yields undefined in spite of the return type, because the index is then 0.
  // Callers whose list can run empty use `?.` or test the result.
  const any = <T>(list: readonly T[]): T => list[Math.floor(next() * list.length)];
  // Whole numbers from 1 to `most`: for `many(50)`, a draw of 0 gives 1 and a draw of 0.99 gives
  // 50.
  const many = (most: number) => 1 + Math.floor(next() * most);
  const quiet = { silent: true };
  const person = () => any(PEOPLE.slice(5, 12)).name;
  const goods = () => ({ n: any(SKUS).n, q: many(50), p: 100 });
  let day = 400;

  // `tables` holds the documents that move figures, `targets` the records that carry them. They
  // are apart because `deleteTarget` strikes less often than `deleteDocument`.
  const tables = { po: PO, wtask: WTASKS, delivery: DELIVS, cashop: CASHOPS, jentry: JOURNAL, leave: LEAVE_REQ, osshift: OS_SHIFTS };
  const targets = { sku: SKUS, courier: COURIERS, employee: PEOPLE, invoice: INVOICES, bank: BANKS, osworker: OS_WORKERS };
  const idOf = (type: string, r: object) => (r as Row)[type === 'sku' ? 'sku' : 'id'];
  // Gives nothing when the list drawn is empty. The callers then pass an id that is not meant to
  // match, so the deletion is tried all the same.
  const one = (all: Record<string, readonly object[]>): [string, unknown] | undefined => {
    const type = any(Object.keys(all));
    const r = any(all[type]);
    return r && [type, idOf(type, r)];
  };
  const began = beginnings();
  // An article in the trash can still come back with its old stock, so only one that is neither
  // listed nor in the trash counts as gone.
  const isGone = (sku: string) => !xGet('sku', sku) && !TRASH.some(({ t, r }) => t === 'sku' && r.sku === sku);

  // Each key has the same chance at a step, so `undo`, which stands here under two keys, comes up
  // twice as often as any other deed.
  const deeds: Record<string, () => unknown> = {
    order: () => xCreate('po', { sup: 'BeautyLab', wh: any(WH), eta: dateStr(3), st: 'sent', lines: [goods(), goods()] }, quiet),
    sendOrder: () => xSetStatus('po', any(PO).id, 'transit'),
    receiveOrder: () => xSetStatus('po', any(PO).id, 'recv'),
    // A received order that goes back to transit leaves the sum of the documents, so what it
    // brought has to leave the stock as well.
    orderBack: () => xUpdate('po', any(PO).id, { st: 'transit' }),
    task() {
      const { sku, n, wh } = any(SKUS);
      xCreate('wtask', { kind: any(['recv', 'wo', 'count']), wh, ref: 'Акт', lines: [{ sku, n, cell: 'A', q: many(40), f: 0 }] }, quiet);
    },
    finishTask: () => xSetStatus('wtask', any(WTASKS).id, 'done'),
    openTask: () => xUpdate('wtask', any(WTASKS).id, { st: 'work' }),
    finishAll: () =>
      xEnterAll(
        'wtask',
        'st',
        WTASKS.slice(0, 3).map(({ id }) => [id, { st: 'done' }]),
        () => '',
      ),
    move() {
      const { sku, qty } = any(SKUS);
      // What people count themselves, the documents don't know of.
      began.set(`stock ${sku}`, (began.get(`stock ${sku}`) ?? 0) + 5);
      // With a beginning of 10 and documents of 2, the quantity goes from 12 to 17 and the
      // beginning to 15, so the difference still holds.
      xUpdate('sku', sku, { qty: qty + 5 });
    },
    sell() {
      const goods = [{ sku: any(SKUS).sku, q: many(3), unit: 'шт.' }];
      if (lacking('receipt', [], [{ goods }])) return;
      // `done` grows by one before each deed, which makes its length a unique number. It is
      // declared further down, which works because the deeds run only after that.
      const id = `Ч-${done.length}`;
      POS_RC.unshift({ ...POS_RC.at(-1), id, goods } as Receipt);
      // The receipt was put into the list directly and not through `xCreate`, so the store has to
      // be told of it.
      xChanged('receipt', id);
    },
    delivery: () =>
      xCreate(
        'delivery',
        { cust: 'Имя', ph: '+7 916 204-81-35', addr: 'Дом', zone: 'Z2', cour: any(COURIERS)?.id, cod: many(9) * 1000 },
        quiet,
      ),
    deliver: () => xSetStatus('delivery', any(DELIVS).id, 'done'),
    correctDelivery: () => xSetField('delivery', any(DELIVS).id, 'cod', many(9) * 1000),
    otherCourier: () => xSetField('delivery', any(DELIVS).id, 'cour', any(COURIERS)?.id),
    handIn() {
      // Nobody may owe anything at the moment. `any` then gives undefined, and nothing is handed
      // in.
      const courier = any(COURIERS.filter(({ cash }) => cash > 0));
      if (courier) acceptCash(courier);
    },
    cash: () => xCreate('cashop', { kind: 'in', date: dateStr(0), cp: 'Имя', sum: many(900_000), basis: 'Акт' }, quiet),
    correctCash: () => xSetField('cashop', any(CASHOPS).id, 'sum', many(5_000_000)),
    annulCash: () => xEnter('cashop', any(CASHOPS).id, { st: 'void' }, () => ''),
    entry: () =>
      xCreate(
        'jentry',
        { date: dateStr(0), desc: 'Оплата', dt: '51', kt: '62', sum: many(90_000), st: 'posted', inv: any(INVOICES)?.id },
        quiet,
      ),
    correctEntry: () => xSetField('jentry', any(JOURNAL).id, 'sum', many(90_000)),
    reverseEntry: () => xUpdate('jentry', any(JOURNAL).id, { st: any(['posted', 'storno']) }),
    pay: () => xCreate('payment', { from: any(BANKS)?.id, to: 'ООО «Имя»', sum: many(900_000), purp: 'Оплата' }, quiet),
    wait: () => vi.advanceTimersByTime(3000),
    leave() {
      // Leaves made here cannot overlap: the first runs from day 440 to 449 at most, the next from
      // 480 to 489 at most.
      day += 40;
      xCreate('leave', { who: person(), type: 'vac', from: dateStr(day), to: dateStr(day + many(9)) }, quiet);
    },
    decideLeave: () => xSetStatus('leave', any(LEAVE_REQ).id, any(['ok', 'no'])),
    otherPerson: () => xSetField('leave', any(LEAVE_REQ).id, 'who', person()),
    work: () => xSetStatus('osshift', any(OS_SHIFTS).id, any(['done', 'confirmed'])),
    otherWorker: () => xSetField('osshift', any(OS_SHIFTS).id, 'who', any(OS_WORKERS)?.n),
    rename() {
      const { id, name } = any(PEOPLE.slice(5, 12));
      // Cutting the old suffix keeps names from growing: a name ending in №12 gets №857 in its
      // place. Leaves and shifts refer to people by name, which is what this deed puts to the
      // test.
      xUpdate('employee', id, { name: `${name.split(' №')[0]} №${many(999)}` });
    },
    renameGoods() {
      const { sku, n } = any(SKUS);
      xUpdate('sku', sku, { n: `${n.split(' №')[0]} №${many(999)}` });
    },
    otherArticle() {
      const { sku } = any(SKUS);
      const to = `XX-${1000 + many(8000)}`;
      // About four draws in five end here, as does an article that is already in use.
      if (next() > 0.2 || xGet('sku', to)) return;
      // The stock keeps its beginning under the new article. The entry of the old one stays until
      // the loop finds that article gone.
      began.set(`stock ${to}`, began.get(`stock ${sku}`) ?? 0);
      xUpdate('sku', sku, { sku: to });
    },
    deleteDocument: () => xDelete(...(one(tables) ?? ['po', ''])),
    // Runs in about three cases of ten, so the records that carry figures are not used up too
    // soon.
    deleteTarget: () => next() < 0.3 && xDelete(...(one(targets) ?? ['sku', ''])),
    restore: () => TRASH.length && xRestore(any(TRASH).tid, true),
    restoreSoon: () => TRASH.length && xRestore(TRASH[0].tid, true),
    undo,
    undoAgain: undo,
  };

  const wrong = new Map<string, string>();
  const done: string[] = [];
  for (let step = 1; step <= 3000 && !wrong.size; step++) {
    // What belongs to one moment ends with it.
    await Promise.resolve();
    const deed = any(Object.keys(deeds));
    done.push(deed);
    deeds[deed]();
    // Another one may get the article of what is gone for good.
    for (const key of began.keys()) if (key.startsWith('stock') && isGone(key.slice(6))) began.delete(key);
    // Figures and documents have to survive a restart too, so the same beginnings are compared on
    // both sides of it.
    if (step % 300 === 0) await restart(() => vi.clearAllTimers());
    // With VITE_EACH set, the check follows each step and so names the deed at fault. Otherwise it
    // comes every 50 steps, and step 3000 is still checked.
    if (step % (import.meta.env.VITE_EACH ? 1 : 50)) continue;
    for (const [key, amount] of beginnings()) {
      // A figure that was not there at the start must have begun with nothing.
      const due = began.get(key) ?? 0;
      if (Math.abs(amount - due) > 0.001) wrong.set(key, `${amount - due} more, after ${step}: ${done.slice(-3)}`);
    }
    // A figure below zero is wrong even where it agrees with the documents.
    for (const name in BOOKS) for (const [id, amount] of BOOKS[name].now()) if (amount < 0) wrong.set(`${name} ${id}`, `is ${amount}`);
  }
  expect(Object.fromEntries(wrong)).toEqual({});
  // Proves that the run has left plenty of documents, since a nearly empty store would pass the
  // comparison without showing much.
  expect(sum([PO, WTASKS, DELIVS, CASHOPS, JOURNAL, LEAVE_REQ].map(({ length }) => length))).toBeGreaterThan(300);
});
