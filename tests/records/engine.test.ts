import { beforeEach, expect, test, vi } from 'vitest';
import { rnd } from '#kit';
import {
  DB,
  ent,
  META,
  mkey,
  type Row,
  TRASH,
  undo,
  xCreate,
  xDelete,
  xGet,
  xMeta,
  xPurge,
  xRefGet,
  xRestore,
  xUpdate,
} from '#records';

interface Thing {
  id: string;
  name: string;
  n: number;
  tags?: string[];
}

const THINGS: Thing[] = [];
const SEED: Thing[] = Array.from({ length: 12 }, (_, i) => ({ id: `T-${i + 1}`, name: `Вещь ${i + 1}`, n: i }));

const thing = ent<Thing>({
  type: 'thing',
  one: 'Вещь',
  many: 'Вещи',
  forms: ['вещь', 'вещи', 'вещей'],
  icon: 'box',
  rows: () => THINGS,
  newId: 'T-',
  title: (r) => r.name,
  fields: [
    { k: 'name', l: 'Название' },
    { k: 'n', l: 'Число', t: 'number' },
    { k: 'tags', l: 'Метки', t: 'tags' },
  ],
  cols: ['name', 'n'],
});

const copy = <T>(value: T): T => JSON.parse(JSON.stringify(value));

/** What a start of the page does with the stored document. */
function reload() {
  DB.flush();
  DB.merge('thing', copy(SEED));
  for (const key in META) delete META[key];
  TRASH.length = 0;
  DB.load();
}

beforeEach(() => {
  localStorage.clear();
  DB.merge('thing', copy(SEED));
  for (const key in META) delete META[key];
  TRASH.length = 0;
  thing.prep = undefined;
});

test('thousands of changes, undos and restarts lose nothing', () => {
  const next = rnd(2026);
  const any = <T>(list: readonly T[]): T => list[Math.floor(next() * list.length)];
  /** What must be there: each record's fields, comment and number of history entries, in the order of the table. */
  let model = THINGS.map((r) => ({ r: copy(r), comment: '', changes: 0 }));
  const trash = new Map<string, { entry: (typeof model)[number]; at: number }>();
  let before: typeof model | null = null;

  for (let step = 0; step < 4000; step++) {
    const dice = next();
    const id = any(THINGS)?.id;
    const entry = model.find(({ r }) => r.id === id);
    if (dice < 0.25 || !entry) {
      const r = xCreate('thing', { name: `Новая ${step}`, n: step });
      xMeta('thing', r.id).c.push({ id: `c${step}`, who: 'Тест', at: step, text: `о ${step}`, re: {} });
      model.unshift({ r: copy(r) as unknown as Thing, comment: `о ${step}`, changes: 0 });
      before = null;
    } else if (dice < 0.6) {
      xUpdate('thing', id, { n: -step - 1, tags: [String(step)] });
      entry.r = { ...entry.r, n: -step - 1, tags: [String(step)] };
      entry.changes += 2;
    } else if (dice < 0.75) {
      const ids = new Set([id, any(THINGS).id, any(THINGS).id]);
      before = [...model];
      xDelete('thing', [...ids]);
      model = model.filter(({ r }) => !ids.has(r.id));
      for (const gone of TRASH.slice(0, ids.size)) {
        const at = before.findIndex(({ r }) => r.id === gone.r.id);
        trash.set(gone.tid, { entry: before[at], at });
      }
    } else if (dice < 0.85 && before) {
      undo();
      model = before;
      before = null;
    } else if (dice < 0.93 && TRASH.length) {
      const { tid } = any(TRASH);
      const { entry: back, at } = trash.get(tid)!;
      xRestore(tid, true);
      model.splice(at, 0, back);
      before = null;
    } else if (dice < 0.95 && TRASH.length) {
      xPurge(any(TRASH).tid);
      before = null;
    } else if (dice > 0.98) {
      // Only the newest 120 survive a restart; an undo doesn't.
      reload();
      before = null;
      expect(THINGS).toEqual(model.map(({ r }) => r));
      for (const { r, comment, changes } of model) {
        const meta = xMeta('thing', r.id);
        expect(meta.c.map((c) => c.text).join()).toBe(comment);
        expect(meta.h.filter((h) => h.k === 'upd').length).toBe(Math.min(changes, meta.h.length));
      }
    }
  }
  expect(THINGS.length).toBeGreaterThan(100);
});

test('a number that was in use never brings its comments to another record', () => {
  const last = xCreate('thing', { name: 'Последняя' });
  xMeta('thing', last.id).c.push({ id: 'c', who: 'Тест', at: 1, text: 'личное', re: {} });
  xDelete('thing', last.id);
  const later = xCreate('thing', { name: 'Другая' });
  const same = xCreate('thing', { id: last.id, name: 'С тем же номером' });
  expect(new Set([last.id, later.id, same.id]).size).toBe(3);
  expect(xMeta('thing', later.id).c).toEqual([]);
  undo();
  expect(xMeta('thing', last.id).c).toHaveLength(1);
  expect(xCreate('thing', { id: 'all' }).id).not.toBe('all');
});

test('undoing a deletion brings back every record, also more than the trash holds', () => {
  for (let i = 0; i < 500; i++) xCreate('thing', { name: `Вещь ${i}` });
  const all = copy(THINGS);
  xDelete(
    'thing',
    all.map((r) => r.id),
  );
  expect([THINGS.length, TRASH.length]).toEqual([0, 200]);
  undo();
  expect(THINGS).toEqual(all);
  expect(TRASH).toEqual([]);
});

test('what came back from the trash is left alone when its deletion is undone', () => {
  const all = copy(THINGS);
  const [first] = xDelete('thing', ['T-1', 'T-2', 'T-3']);
  xRestore(first, true);
  undo();
  expect(THINGS).toEqual(all);
  expect(TRASH).toEqual([]);
});

test('a record whose deletion upsets another section is in the trash all the same', () => {
  const silent = vi.spyOn(console, 'error').mockImplementation(() => {});
  thing.onDelete = () => {
    throw new Error('нельзя');
  };
  xDelete('thing', 'T-1');
  thing.onDelete = undefined;
  silent.mockRestore();
  expect(TRASH.map(({ r }) => r.id)).toEqual(['T-1']);
});

test('a failing rule leaves the record as it was', () => {
  const row = xGet('thing', 'T-1')!;
  const was = copy(row);
  thing.prep = (r: Row) => {
    r.name = 'испорчено';
    r.extra = 1;
    throw new Error('нельзя');
  };
  expect(() => xUpdate('thing', 'T-1', { n: 99 })).toThrow('нельзя');
  expect(row).toEqual(was);
  expect(() => xCreate('thing', { name: 'Новая' })).toThrow('нельзя');
  expect(THINGS).toHaveLength(12);
});

test('a new record stands in front, unless it is to stand elsewhere', () => {
  xCreate('thing', { name: 'Первая' });
  xCreate('thing', { name: 'Последняя' }, { end: true });
  xCreate('thing', { name: 'Вторая' }, { at: 1 });
  expect(THINGS.map((r) => r.name).filter((name) => !name.startsWith('Вещь'))).toEqual([
    'Первая',
    'Вторая',
    'Последняя',
  ]);
  expect([THINGS[1].name, THINGS.at(-1)!.name]).toEqual(['Вторая', 'Последняя']);
  expect(new Set(THINGS.map((r) => r.id)).size).toBe(15);
});

test('what has not changed leaves no trace', () => {
  xUpdate('thing', 'T-2', { n: '1', tags: undefined });
  expect(META[mkey('thing', 'T-2')]).toBeUndefined();
  expect(xUpdate('thing', 'нет такой', { n: 1 })).toBeNull();
});

test('a document that can not be read, or is of another version, is put aside', () => {
  for (const text of ['{"v":8,"data":{"thing":[]}}', 'не JSON']) {
    localStorage.setItem(DB.key, text);
    expect(DB.load()).toBe(false);
    expect(THINGS).toHaveLength(12);
    expect(Object.values({ ...localStorage })).toContain(text);
    expect(localStorage.getItem(DB.key)).toBeNull();
  }
});

test('what another window saves is kept by the next save here', () => {
  DB.init();
  xUpdate('thing', 'T-1', { n: 100 });
  DB.flush();
  localStorage.setItem(DB.key, localStorage.getItem(DB.key)!.replace('Вещь 2', 'Из другого окна'));
  dispatchEvent(new StorageEvent('storage', { key: DB.key }));
  xUpdate('thing', 'T-1', { n: 200 });
  DB.flush();
  expect(JSON.parse(localStorage.getItem(DB.key)!).data.thing.slice(0, 2)).toMatchObject([
    { n: 200 },
    { name: 'Из другого окна' },
  ]);
});

test('rows of the same id stay different rows', () => {
  const twins = [
    { id: 'T-1', name: 'Один', n: 1 },
    { id: 'T-1', name: 'Два', n: 2 },
  ];
  for (let i = 0; i < 2; i++) DB.merge('thing', copy(twins));
  expect(THINGS).toEqual(twins);
});

test('when the storage is full, the last good document stays and the next change tries again', () => {
  xUpdate('thing', 'T-1', { n: 1000 });
  expect(DB.flush()).toBe(true);
  const good = localStorage.getItem(DB.key);
  const full = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError');
  });
  const silent = vi.spyOn(console, 'error').mockImplementation(() => {});
  xUpdate('thing', 'T-1', { n: 2000 });
  expect(DB.flush()).toBe(false);
  full.mockRestore();
  silent.mockRestore();
  expect(localStorage.getItem(DB.key)).toBe(good);
  expect(DB.flush()).toBe(true);
  expect(localStorage.getItem(DB.key)).toContain('2000');
});

test('a record that a section has replaced by hand is the one that changes', async () => {
  xUpdate('thing', 'T-5', { n: 5 });
  await Promise.resolve();
  THINGS[4] = { ...THINGS[4], name: 'Другая' };
  xUpdate('thing', 'T-5', { n: 55 });
  expect(THINGS[4]).toEqual({ id: 'T-5', name: 'Другая', n: 55 });
});

test('a reference by name follows every change at once', () => {
  const f = { k: 'part', l: 'Часть', t: 'ref', ref: 'thing', vkey: 'name' } as const;
  const found = (name: string) => xRefGet(f, name)?.id;
  expect(found('Вещь 2')).toBe('T-2');
  xUpdate('thing', 'T-2', { name: 'Вещь 1' });
  expect([found('Вещь 1'), found('Вещь 2')]).toEqual(['T-1', undefined]);
  const made = xCreate('thing', { name: 'Вещь 2' });
  expect(found('Вещь 2')).toBe(made.id);
  xDelete('thing', [made.id, 'T-1']);
  expect([found('Вещь 1'), found('Вещь 2')]).toEqual(['T-2', undefined]);
});

test('records keep the place in memory that others hold on to', () => {
  const held = xGet('thing', 'T-3')!;
  xUpdate('thing', 'T-3', { n: 33 });
  DB.flush();
  held.n = 0;
  DB.load();
  expect(xGet('thing', 'T-3')).toBe(held);
  expect(held.n).toBe(33);
});
