import { beforeAll, beforeEach, expect, test } from 'vitest';
import { rnd } from '#kit';
import { DB, ent, TRASH, undo, xCreate, xDelete, xMeta, xPurge, xRestore, xUpdate } from '#records';
import { restart } from './restart.ts';

interface Thing {
  id: string;
  name: string;
  n: number;
  tags?: string[];
  due?: string;
}

const SEED: Thing[] = Array.from({ length: 12 }, (_, i) => ({ id: `T-${i + 1}`, name: `Вещь ${i + 1}`, n: i }));
const THINGS = structuredClone(SEED);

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
  ],
  cols: ['name', 'n'],
});

beforeAll(() => DB.init());
beforeEach(async () => {
  DB.reset();
  await DB.flush();
});

test('thousands of changes, undos and restarts lose nothing', async () => {
  const next = rnd(2026);
  const any = <T>(list: readonly T[]): T => list[Math.floor(next() * list.length)];
  /** What must be there: each record's fields, comment and number of history entries, in the order of the table. */
  const commentsOf = ({ id }: { id: string }) =>
    xMeta('thing', id)
      .c.map(({ text }) => text)
      .join();
  let model = THINGS.map((r) => ({ r: structuredClone(r), comment: commentsOf(r), changes: 0 }));
  const trash = new Map<string, { entry: (typeof model)[number]; at: number }>();
  let before: typeof model | null = null;

  for (let step = 0; step < 4000; step++) {
    const dice = next();
    const id = any(THINGS)?.id;
    const entry = model.find(({ r }) => r.id === id);
    if (dice < 0.25 || !entry) {
      const r = xCreate('thing', { name: `Новая ${step}`, n: step });
      xMeta('thing', r.id).c.push({ id: `c${step}`, who: 'Тест', at: step, text: `о ${step}`, re: {} });
      model.unshift({ r: structuredClone(r) as unknown as Thing, comment: `о ${step}`, changes: 0 });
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
      // An undo doesn't survive a restart.
      await restart();
      before = null;
      expect(THINGS).toEqual(model.map(({ r }) => r));
      for (const { r, comment, changes } of model) {
        const meta = xMeta('thing', r.id);
        expect(commentsOf(r)).toBe(comment);
        expect(meta.h.filter((h) => h.k === 'upd').length).toBe(Math.min(changes, meta.h.length));
      }
    }
  }
  expect(THINGS.length).toBeGreaterThan(100);
});
