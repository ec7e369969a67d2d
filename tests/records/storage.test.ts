/*
 * Checks that records and what belongs to them survive closing the window, a new day, the takeover
 * of a former document and other windows at work. The type 'thing' has twelve demo records whose
 * dates are counted from today. restart() writes out, forgets and reads again, so what is compared
 * afterwards comes from storage. Before each test DB.reset() brings back the demo data, but the
 * clock stays where an earlier test set it, so tests about days set their own first.
 */
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { AUDIT } from '#data';
import { $$, daily, dateStr, dStore, rnd, store } from '#kit';
import {
  DB,
  demoValue,
  ent,
  replaceName,
  TRASH,
  undo,
  xAudit,
  xCreate,
  xDelete,
  xGet,
  xMeta,
  xPurge,
  xRestore,
  xUpdate,
} from '#records';
import { FORMER_KEY } from '#records/storage/former.ts';
import { DB_VER, type Kept } from '#records/storage/kept.ts';
import { pack } from '#records/storage/pack.ts';
import { restart } from './restart.ts';

interface Thing {
  id: string;
  name: string;
  n: number;
  tags?: string[];
  due?: string;
  who?: string;
}

/**
 * Made anew at each call, since dates are counted from the day of the call: T-1 was due three days
 * ago, T-4 is due today, T-12 in eight days.
 */
const SEED = (): Thing[] =>
  Array.from({ length: 12 }, (_, i) => ({
    id: `T-${i + 1}`,
    name: `Вещь ${i + 1}`,
    n: i,
    due: dateStr(i - 3),
    who: i % 2 ? 'Анна' : 'Пётр',
  }));
const THINGS = daily(SEED);

ent<Thing>({
  type: 'thing',
  one: 'Вещь',
  many: 'Вещи',
  icon: 'box',
  rows: () => THINGS,
  newId: 'T-',
  title: (r) => r.name,
  fields: [
    { k: 'name', l: 'Название' },
    { k: 'n', l: 'Число', t: 'number' },
    { k: 'tags', l: 'Метки', t: 'tags' },
    { k: 'due', l: 'Срок', t: 'date' },
    { k: 'who', l: 'Кто', t: 'user' },
  ],
  cols: ['name', 'n'],
});

beforeAll(() => {
  // Only the date is faked, as storing and polling need timers that run.
  vi.useFakeTimers({ toFake: ['Date'] });
  return DB.init();
});
beforeEach(async () => {
  DB.reset();
  await DB.flush();
});

test('thousands of changes, undos and restarts lose nothing', async () => {
  // Ctrl+Z has no limit of time here, so that the same happens on every machine.
  const { setTimeout } = window;
  // Timeouts of 8000 ms are swallowed, so the chance to undo doesn't run out; others go to the
  // real function, which was taken before the stub replaced it.
  vi.stubGlobal('setTimeout', (work: () => void, ms?: number, ...its: unknown[]) =>
    ms === 8000 ? 0 : setTimeout(work, ms, ...its),
  );
  onTestFinished(() => void vi.unstubAllGlobals());
  const next = rnd(2026);
  const any = <T>(list: readonly T[]): T => list[Math.floor(next() * list.length)];
  /** What must be there: each record's fields, comment and number of history entries, in the order of the table. */
  const commentsOf = ({ id }: { id: string }) =>
    xMeta('thing', id)
      .c.map(({ text }) => text)
      .join();
  // Deleted ones keep their places in it.
  const model = THINGS.map((r) => ({ r: structuredClone(r), comment: commentsOf(r), changes: 0, gone: false }));
  const trash = new Map<string, (typeof model)[number]>();
  let last: typeof model = [];

  for (let step = 0; step < 4000; step++) {
    await Promise.resolve();
    const dice = next();
    const id = any(THINGS)?.id;
    const entry = model.find(({ r, gone }) => r.id === id && !gone);
    // The dice share the steps out: 25% create, 35% update, 15% delete, 10% undo, 8% restore, 2%
    // purge, 4% do nothing and 1% restart, about 40 times in 4000 steps. An empty table leads to
    // creating, and with an empty trash restoring and purging are passed over.
    if (dice < 0.25 || !entry) {
      const r = xCreate('thing', { name: `Новая ${step}`, n: step });
      xMeta('thing', r.id).c.push({ id: `c${step}`, who: 'Тест', at: step, text: `о ${step}`, re: {} });
      const made = structuredClone(r) as unknown as Thing;
      model.unshift({ r: made, comment: `о ${step}`, changes: 0, gone: false });
    } else if (dice < 0.6) {
      xUpdate('thing', id, { n: -step - 1, tags: [String(step)] });
      entry.r = { ...entry.r, n: -step - 1, tags: [String(step)] };
      // One update touches two fields and leaves a history entry for each.
      entry.changes += 2;
    } else if (dice < 0.75) {
      // A set, as the three picks may hit the same record. Its members go to the trash in the
      // order of the table, so the i-th of last is TRASH[i].
      const ids = new Set([id, any(THINGS).id, any(THINGS).id]);
      last = model.filter(({ r, gone }) => ids.has(r.id) && !gone);
      xDelete('thing', [...ids]);
      last.forEach((one, i) => {
        one.gone = true;
        trash.set(TRASH[i].tid, one);
      });
    } else if (dice < 0.85) {
      if (undo()) for (const one of last) one.gone = false;
    } else if (dice < 0.93 && TRASH.length) {
      const { tid } = any(TRASH);
      xRestore(tid, true);
      trash.get(tid)!.gone = false;
    } else if (dice < 0.95 && TRASH.length) {
      const { tid } = any(TRASH);
      // What was deleted last is spared: an undo would bring it back in the model, though it had
      // been purged.
      if (!last.includes(trash.get(tid)!)) xPurge(tid);
    } else if (dice > 0.99) {
      await restart();
      const there = model.filter(({ gone }) => !gone);
      expect(THINGS).toEqual(there.map(({ r }) => r));
      for (const { r, comment, changes } of there) {
        const meta = xMeta('thing', r.id);
        expect(commentsOf(r)).toBe(comment);
        // A history may be shorter than the number of changes. Three updates make six entries; if
        // more are counted than the history holds, each entry left must be an update.
        expect(meta.h.filter((h) => h.k === 'upd').length).toBe(Math.min(changes, meta.h.length));
      }
    }
  }
  expect(THINGS.length).toBeGreaterThan(100);
});

test('150 000 records are there again, with all that belongs to them', async () => {
  for (let i = 0; i < 150_000; i++) xCreate('thing', { name: `Вещь ${i}` }, { silent: true, end: true });
  const { id } = THINGS[50_000];
  xMeta('thing', id).c.push({ id: 'c', who: 'Тест', at: 1, text: 'Важное', re: {} });
  xMeta('thing', id).f.push({ id: 'f', name: 'Договор.pdf', size: 1, who: 'Тест', at: 1 });
  const all = structuredClone(THINGS);
  const meta = structuredClone(xMeta('thing', id));
  await restart();
  expect(THINGS).toHaveLength(150_012);
  expect(JSON.stringify(THINGS) === JSON.stringify(all)).toBe(true);
  expect(xMeta('thing', id)).toEqual(meta);
});

/** Another day comes. */
const goTo = (day: string) => vi.setSystemTime(new Date(`${day}T10:00`));

test('dates keep their year, and what nobody touched follows the day, in a page that is never closed', async () => {
  goTo('2026-12-28');
  DB.newDay();
  xUpdate('thing', 'T-1', { due: dStore(new Date('2026-08-05')) });
  xDelete('thing', 'T-2');
  // The word for tomorrow is turned into a date when it is entered: 29 December. The next day it
  // reads as today, and in the new year it is shown with its year, as is 5 August.
  const { id } = xCreate('thing', { name: 'завтра', due: 'завтра' });
  await Promise.resolve();
  expect(xGet('thing', 'T-1')!.due).toBe('5 авг');
  for (const [day, due, tomorrow] of [
    ['2026-12-29', '5 авг', 'сегодня'],
    ['2027-01-07', '5 авг 2026', '29 дек 2026'],
    ['2027-12-27', '5 авг 2026', '29 дек 2026'],
  ]) {
    goTo(day);
    DB.newDay();
    expect([xGet('thing', 'T-1')!.due, xGet('thing', id)]).toMatchObject([due, { name: 'завтра', due: tomorrow }]);
    expect(THINGS.map((r) => r.id)).toEqual([
      id,
      'T-1',
      ...SEED()
        .slice(2)
        .map((r) => r.id),
    ]);
    // Untouched records must equal demo data made for the new day. Two are cut off on each side:
    // here the created record and T-1, there T-1 and the deleted T-2.
    expect(THINGS.slice(2)).toEqual(SEED().slice(2));
  }
});

test('what changes after the clock was set back is kept', async () => {
  // The entry claims an erasure 1e9 ms ahead, about eleven and a half days, as a clock set back
  // would leave it. Changes made now must not be taken for older ones.
  localStorage.setItem(`kolmo.left.${DB_VER}.x`, JSON.stringify({ erased: Date.now() + 1e9, changes: pack([]) }));
  await restart();
  const { id } = xCreate('thing', { name: 'Новая' });
  await restart();
  expect(xGet('thing', id)?.name).toBe('Новая');
});

test('the document of former versions is taken over', async () => {
  goTo('2028-10-01');
  const [first, , ...others] = SEED();
  const made = { id: 'T-99', name: 'Своя', n: 1, due: '5 окт' };
  const meta = { h: [], c: [], f: [], fav: true, fol: false, seed: true };
  const data = { thing: [made, { ...first, due: '7 окт' }, ...others], unknown: [{ id: 1 }] };
  const trash = [{ tid: 'x', t: 'thing', r: { id: 'T-2', name: 'Ненужная' }, at: Date.now(), idx: 1, who: 'Тест' }];
  // Written while the clock stands in October 2028. The dates in it have no year, and taken over
  // in 2029 they must get 2028 from the time of the document, not from the day of reading.
  const text = JSON.stringify({
    v: 9,
    at: Date.now(),
    data,
    meta: { 'thing:T-1': meta, 'thing:T-3': meta },
    trash,
  });

  goTo('2029-03-20');
  DB.newDay();
  localStorage.setItem(FORMER_KEY, text);
  await restart();
  // The first round checks the takeover itself, the second what was stored of it, for by then the
  // old document is gone.
  for (let i = 0; i < 2; i++) {
    expect(THINGS).toEqual([{ ...made, due: '5 окт 2028' }, { ...first, due: '7 окт 2028' }, ...SEED().slice(2)]);
    expect([TRASH.map(({ r }) => r.id), xMeta('thing', 'T-1').fav, xMeta('thing', 'T-3').fav]).toEqual([
      ['T-2'],
      true,
      true,
    ]);
    await restart();
    expect(localStorage.getItem(FORMER_KEY)).toBeNull();
  }

  for (const other of ['{"v":8,"data":{"thing":[]}}', 'не JSON']) {
    localStorage.setItem(FORMER_KEY, other);
    await restart();
    expect(THINGS).toHaveLength(12);
    expect(Object.values({ ...localStorage })).toContain(other);
  }
});

test('when nothing more fits, the person is told, and the next change tries again', async () => {
  // Browsers throw this error when the room for storage is used up. IndexedDB and localStorage
  // both fail, so neither can step in for the other.
  const full = () => {
    throw new DOMException('full', 'QuotaExceededError');
  };
  const mocks = [
    vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(full),
    vi.spyOn(Storage.prototype, 'setItem').mockImplementation(full),
    vi.spyOn(console, 'error').mockImplementation(() => {}),
  ];
  xUpdate('thing', 'T-1', { n: 2000 });
  expect(await DB.flush()).toBe(false);
  expect($$('.toast').at(-1)!.textContent).toContain('Изменения не сохраняются');
  for (const mock of mocks) mock.mockRestore();
  expect(await DB.flush()).toBe(true);
  await restart();
  expect(xGet('thing', 'T-1')!.n).toBe(2000);
});

test('what is kept beside the records is there again, follows the switch for storing, and ends with a reset', async () => {
  const plan = demoValue('plan', 'как было');
  plan.set('А');
  await restart();
  expect(plan.get()).toBe('А');
  DB.off();
  expect(plan.get()).toBe('А');
  plan.set('Б');
  // What was set while storing was off is written once it is on again, so the value survives the
  // restart.
  DB.on();
  await restart();
  expect(plan.get()).toBe('Б');
  DB.off();
  await restart();
  expect(plan.get()).toBe('как было');
  DB.on();
  plan.set('В');
  DB.reset();
  await restart();
  expect(plan.get()).toBe('как было');
});

test('what other windows make of things beside the records is known here, and a reset there ends what is being written', async () => {
  const [plan, text, plans] = [demoValue('plan', ''), demoValue('text', ''), demoValue('plans', {})];
  // The first reset is caught to write a text right before the real one runs, as if it came in the
  // middle of writing.
  const reset = vi.spyOn(DB, 'reset').mockImplementationOnce(() => {
    text.set('Недописанное');
    reset.mockRestore();
    DB.reset();
  });
  plans.set({ a: 1, b: 1 });
  const other = new BroadcastChannel(FORMER_KEY);
  let n = Date.now() + 1e6;
  const tell = (id: string, value: unknown, part?: true) =>
    other.postMessage({ changes: JSON.stringify([{ t: '', id, n: ++n, at: Date.now(), part, r: { value } }]), n });
  // That window couldn't read yet what is stored.
  tell('plans', { b: 2 }, true);
  // A partial change is merged key by key: a stays 1, b becomes 2.
  await expect.poll(plans.get).toEqual({ a: 1, b: 2 });
  other.postMessage({ reset: true, n: ++n });
  // Messages arrive in order, so once this one shows, the reset before it has been dealt with.
  tell('plan', 'Б');
  await expect.poll(plan.get).toBe('Б');
  expect([text.get(), plans.get()]).toEqual(['', {}]);
  await restart();
  expect(text.get()).toBe('');
  other.close();
});

test('what former versions have kept beside the records is taken over, and never replaces what is newer', async () => {
  const limit = demoValue('aiLimit', 1500);
  store.set('aiLimit', 900);
  await restart();
  // Taking the value over leaves the old entry in place. Once a newer value is kept, that one wins
  // and the old entry is removed.
  expect([limit.get(), localStorage.getItem('kolmo.aiLimit')]).toEqual([900, '900']);
  limit.set(700);
  store.set('aiLimit', 900);
  await restart();
  await DB.flush();
  expect([limit.get(), localStorage.getItem('kolmo.aiLimit')]).toEqual([700, null]);
});

test('the audit log goes on over a restart, in order and with its days, until the demo data are reset', async () => {
  goTo('2027-03-01');
  DB.newDay();
  xAudit('Проверил', 'Вещь 1');
  goTo('2027-03-02');
  await restart();
  DB.newDay();
  xAudit('Проверил', 'Вещь 2');
  await restart();
  const own = () => AUDIT.flatMap(({ what, obj, t }) => (what === 'Проверил' ? `${obj}: ${t}` : []));
  expect(own()).toEqual(['Вещь 2: сегодня, 10:00', 'Вещь 1: вчера, 10:00']);
  expect(AUDIT[0].obj).toBe('Вещь 2');
  // Of 400 more entries the newest 300 stay, from 399 down to 100, so the two from before are
  // pushed out.
  for (let i = 0; i < 400; i++) xAudit('Проверил', `Вещь ${i}`);
  await restart();
  expect([own().length, own()[0]]).toEqual([300, 'Вещь 399: сегодня, 10:00']);
  DB.reset();
  await restart();
  expect(own()).toEqual([]);
});

test('records keep the place in memory that others hold on to', async () => {
  const made = xCreate('thing', { name: 'Новая' });
  const held = [xGet('thing', 'T-3'), made];
  xUpdate('thing', 'T-3', { n: 33 });
  goTo('2027-05-05');
  DB.newDay();
  expect([xGet('thing', 'T-3'), xGet('thing', made.id)]).toEqual(held);
  // The comparison above would also accept equal copies; includes asks for the very same objects.
  expect(held.every((r) => THINGS.includes(r as never))).toBe(true);
});

test('records of two windows that got the same id stay two, and have the same ids in both', async () => {
  const other = new BroadcastChannel(FORMER_KEY);
  const told: Kept[] = [];
  other.onmessage = ({ data }) => told.push(...JSON.parse(data.changes ?? '[]'));
  const tell = (id: string, name: string, n: number) => {
    const changes = JSON.stringify([{ t: 'thing', id, u: 1, n, at: Date.now(), r: { id, name } }]);
    other.postMessage({ changes, n });
  };
  const names = () =>
    Object.fromEntries(THINGS.flatMap(({ id, name }) => (name.startsWith('Окно') ? [[name, id]] : [])));

  xCreate('thing', { name: 'Окно 1' });
  // Both windows gave out T-13. This one gives way, moves its record to T-14 and tells the other
  // so.
  tell('T-13', 'Окно 2', Date.now());
  await expect.poll(names).toEqual({ 'Окно 1': 'T-14', 'Окно 2': 'T-13' });
  await expect.poll(() => told.at(-1)).toMatchObject({ id: 'T-14', r: { name: 'Окно 1' } });
  tell('T-20', 'Окно 2', Date.now() + 1000);
  await expect.poll(names).toEqual({ 'Окно 1': 'T-14', 'Окно 2': 'T-20' });
  other.close();
});

test('no number comes twice, also after the trash was emptied and the window closed, until the demo data are reset', async () => {
  const make = () => xCreate('thing', { name: 'Новая' }).id;
  const [first, second] = [make(), make()];
  // After this neither the table nor the trash holds T-13 and T-14, so the next number can't be
  // worked out from the records that are left.
  for (const id of [second, first]) xPurge(xDelete('thing', id, { quiet: true })[0]);
  expect(make()).toBe('T-15');
  await restart();
  xPurge(xDelete('thing', 'T-15', { quiet: true })[0]);
  await restart();
  expect([first, second, make()]).toEqual(['T-13', 'T-14', 'T-16']);
  DB.reset();
  expect(make()).toBe('T-13');
});

test('a demo record in which only a name was replaced goes on following the day', async () => {
  goTo('2027-06-01');
  DB.newDay();
  for (const [from, to] of [
    ['Анна', 'Мария'],
    ['Мария', 'Ольга'],
  ]) {
    // Replacing a name must not count as touching the record, even twice with restarts between, or
    // its date would no longer move on with the day.
    replaceName({ holds: ({ k }) => k === 'who', from, to });
    await restart();
  }
  goTo('2027-06-02');
  DB.newDay();
  expect(THINGS).toEqual(SEED().map((r) => ({ ...r, who: r.who!.replace('Анна', 'Ольга') })));
});
