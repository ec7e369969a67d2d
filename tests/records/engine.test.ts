/*
 * Tries creating, changing, deleting and restoring records on a small type of its own, 'thing'.
 * `THINGS` is the live array that the engine works on through `rows()`, and `DB.reset()` brings
 * back its 12 seed records before each test, so that the tests may count on them. Deleted records
 * go to `TRASH`, their history and comments are in `META`, and `undo()` takes back a deletion.
 * Rules such as `prep`, `onDelete` and `uniq` are set on the shared type by single tests and
 * removed again.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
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
  xRefGet,
  xRestore,
  xUpdate,
} from '#records';
import { replaceRows } from '#records/storage/demo.ts';
import { restart } from './restart.ts';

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

const copy = structuredClone;

beforeAll(async () => {
  // The seed has to be in place before `DB.init()`, and as a copy, so that changes to the rows
  // don't reach `SEED`.
  THINGS.push(...copy(SEED));
  await DB.init();
});

beforeEach(async () => {
  DB.reset();
  await DB.flush();
  // A test that sets a failing rule doesn't remove it itself; left in place, it would break the
  // next one.
  thing.prep = undefined;
});

test('a number that was in use never brings its comments to another record', () => {
  const last = xCreate('thing', { name: 'Последняя' });
  xMeta('thing', last.id).c.push({ id: 'c', who: 'Тест', at: 1, text: 'личное', re: {} });
  xDelete('thing', last.id);
  const later = xCreate('thing', { name: 'Другая' });
  // Asking for the number of the deleted record gives another one, since its comments are still
  // kept under the old number.
  const same = xCreate('thing', { id: last.id, name: 'С тем же номером' });
  expect(new Set([last.id, later.id, same.id]).size).toBe(3);
  expect(xMeta('thing', later.id).c).toEqual([]);
  // Two records were created since, but what is undone is the deletion, and the comment is there
  // again.
  undo();
  expect(xMeta('thing', last.id).c).toHaveLength(1);
  // 'all' can't be the number of a record, even when it is asked for.
  expect(xCreate('thing', { id: 'all' }).id).not.toBe('all');
});

test('undoing a deletion brings back every record, also more than the trash holds', () => {
  // With the 12 seed records this makes 512, while the trash holds 200. The other 312 can come
  // back only if the undo step keeps them itself.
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
  // `xDelete` returns the numbers of the trash entries, not those of the records. T-1 is restored
  // alone, so the undo may bring back only T-2 and T-3, or T-1 would be there twice.
  const [first] = xDelete('thing', ['T-1', 'T-2', 'T-3']);
  xRestore(first, true);
  undo();
  expect(THINGS).toEqual(all);
  expect(TRASH).toEqual([]);
});

test('a record stays in the trash while another has its name', () => {
  thing.F.name!.uniq = true;
  const [tid] = xDelete('thing', 'T-1');
  // The name differs from that of T-1 only in its capital letter, which is enough to be the same
  // for `uniq`.
  xUpdate('thing', 'T-2', { name: 'вещь 1' });
  expect(xRestore(tid)).toBeNull();
  expect(document.querySelector('.toast:last-child')?.textContent).toContain('Уже есть: «вещь 1»');
  xUpdate('thing', 'T-2', { name: 'Иная' });
  expect(xRestore(tid)?.id).toBe('T-1');
  thing.F.name!.uniq = undefined;
});

test('what was deleted in passing leaves a full trash before what people have deleted', async () => {
  xDelete('thing', ['T-1', 'T-2']);
  const made = Array.from({ length: 250 }, () => xCreate('thing', { name: 'Много' }).id);
  // Two own entries and 250 spare ones make 252, so 52 have to go, all of them spare, although T-1
  // and T-2 are the oldest.
  xDelete('thing', made, { quiet: true, spare: true });
  const own = () => TRASH.filter(({ spare }) => !spare).map(({ r }) => r.id);
  expect([TRASH.length, own()]).toEqual([200, ['T-1', 'T-2']]);
  // The trash is full, but the entry that has just arrived must not be the one that goes, or its
  // deletion couldn't be taken back.
  const [latest] = xDelete('thing', xCreate('thing', { name: 'Последняя' }).id, { quiet: true, spare: true });
  expect(xRestore(latest, true)?.name).toBe('Последняя');
  await restart();
  xDelete('thing', 'T-3');
  // The mark `spare` has to outlast the restart; without it `own()` would list the other entries
  // too. The newest entry stands first.
  expect([TRASH.length, own()]).toEqual([200, ['T-3', 'T-1', 'T-2']]);
});

test('records that are not kept between runs come back to their places, too, one by one', () => {
  const all = ['А', 'Б', 'В', 'Г', 'Д'];
  const notes = all.map((id) => ({ id }));
  ent({
    type: 'note',
    one: 'Заметка',
    many: 'Заметки',
    icon: 'box',
    persist: false,
    rows: () => notes,
    fields: [],
    cols: [],
  });
  const [, second, third] = xDelete('note', ['А', 'Б', 'В']);
  const restored = (tid: string) => {
    xRestore(tid, true);
    return notes.map(({ id }) => id).join('');
  };
  // Г and Д are left after the deletion. В comes back in front of them, and then Б in front of В,
  // although А, which stood before both, is still missing.
  expect([restored(third), restored(second)]).toEqual(['ВГД', 'БВГД']);
});

test('a record whose deletion upsets another section is in the trash all the same', () => {
  const silent = vi.spyOn(console, 'error').mockImplementation(() => {});
  // The hook fails in the middle of a deletion, which has to be completed all the same.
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
  // The rule spoils the row before it throws, so it isn't enough to drop the new values: the old
  // name has to come back and `extra` has to go. A creation that fails leaves no row behind, hence
  // 12.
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
  // Position 1 is counted from 0, so this one stands right behind Первая. With the seed there are
  // then 15 records, each with a number of its own.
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
  // T-2 has n = 1 and no tags. The text '1' is the same number, and both undefined and an empty
  // list equal missing tags, so no history is begun for it.
  xUpdate('thing', 'T-2', { n: '1', tags: undefined });
  xUpdate('thing', 'T-2', { tags: [] });
  expect(META.has(mkey('thing', 'T-2'))).toBe(false);
  expect(xUpdate('thing', 'нет такой', { n: 1 })).toBeNull();
});

test('rows of the same id stay different rows', () => {
  const twins = [
    { id: 'T-1', name: 'Один', n: 1 },
    { id: 'T-1', name: 'Два', n: 2 },
  ];
  // The second round meets rows that already have these ids. Matching them by id alone would put
  // one twin in the place of both.
  for (let i = 0; i < 2; i++) replaceRows('thing', copy(twins));
  expect(THINGS).toEqual(twins);
});

test('a record that a section has replaced by hand is the one that changes', async () => {
  xUpdate('thing', 'T-5', { n: 5 });
  await Promise.resolve();
  // The first change may have left the engine with the old object of T-5. The next one must reach
  // the object that is in the array now.
  THINGS[4] = { ...THINGS[4], name: 'Другая' };
  xUpdate('thing', 'T-5', { n: 55 });
  expect(THINGS[4]).toEqual({ id: 'T-5', name: 'Другая', n: 55 });
});

test('a reference by name follows every change at once', () => {
  const f = { k: 'part', l: 'Часть', t: 'ref', ref: 'thing', vkey: 'name' } as const;
  const found = (name: string) => xRefGet(f, name)?.id;
  expect(found('Вещь 2')).toBe('T-2');
  xUpdate('thing', 'T-2', { name: 'Вещь 1' });
  // Both T-1 and T-2 are called Вещь 1 now, and the one that stands first is found. Once T-1 is
  // deleted, the name leads to T-2.
  expect([found('Вещь 1'), found('Вещь 2')]).toEqual(['T-1', undefined]);
  const made = xCreate('thing', { name: 'Вещь 2' });
  expect(found('Вещь 2')).toBe(made.id);
  xDelete('thing', [made.id, 'T-1']);
  expect([found('Вещь 1'), found('Вещь 2')]).toEqual(['T-2', undefined]);
});
