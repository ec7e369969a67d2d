/*
 * Checks that a shelf's number follows the loads that refer to it, with two small record types
 * registered just for these tests. A done load adds its own number to the shelf that it names, and
 * a negative number takes from it. The tests change loads and shelves through the record calls and
 * then read the shelf back, in places after a restart or after a message from a second window.
 * SHELVES and LOADS are the demo data behind the two types, and the store is reset before each
 * test, so the sums start from 10 and 5.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { $, $$, closeModal, MODALS } from '#kit';
import {
  DB,
  ENT,
  ent,
  undo,
  xCreate,
  xDelete,
  xEnterAll,
  xForm,
  xGet,
  xMeta,
  xPurge,
  xRestore,
  xSet,
  xSetField,
  xUpdate,
} from '#records';
import { FORMER_KEY } from '#records/storage/former.ts';
import { restart } from './restart.ts';

interface Shelf {
  id: string;
  n: string;
  q: number;
}

/** Something that was put on a shelf, or taken from it. */
interface Load {
  id: string;
  on: string;
  q: number;
  st: 'plan' | 'done';
}

declare module '#records/descriptor/field.ts' {
  interface Rows {
    shelf: Shelf;
    load: Load;
  }
}

const SHELVES: Shelf[] = [
  { id: 'П-1', n: 'Верхняя', q: 10 },
  { id: 'П-2', n: 'Нижняя', q: 5 },
];
/** The upper shelf has these three among its ten. */
const LOADS: Load[] = [{ id: 'Г-1', on: 'Верхняя', q: 3, st: 'done' }];

const common = { icon: 'box', cols: [] };

ent<Shelf>({
  ...common,
  type: 'shelf',
  one: 'Полка',
  many: 'Полки',
  rows: () => SHELVES,
  newId: 'П-',
  tk: 'n',
  fields: [
    { k: 'n', l: 'Название', uniq: true },
    { k: 'q', l: 'Вещей', t: 'number', min: 0, short: (left, { n }) => `${n}: только ${left}` },
  ],
});

ent<Load>({
  ...common,
  type: 'load',
  one: 'Груз',
  many: 'Грузы',
  g: 'm',
  rows: () => LOADS,
  newId: 'Г-',
  fields: [
    { k: 'on', l: 'Полка', t: 'ref', ref: 'shelf', vkey: 'n' },
    { k: 'q', l: 'Сколько', t: 'number' },
    { k: 'st', l: 'Статус', t: 'select', opts: ['plan', 'done'], def: 'done' },
  ],
  // Gives what a load adds as a list of type, reference and figures. A plan gives an empty list,
  // so its number doesn't count on any shelf. The reference may be an id or a name, since the
  // tests use both П-1 and «Верхняя» for the same shelf.
  adds: ({ on, q, st }) => (st === 'done' ? [['shelf', on, { q }]] : []),
  takes: 'q',
});

const load = (on: string, q: number): string => xCreate('load', { on, q, st: 'done' }).id;
const shelf = (id = 'П-1'): number => xGet('shelf', id)!.q;
const said = () => $$('.toast p').at(-1)?.textContent;

beforeAll(() => DB.init());
// Dialogs are closed by force, so that unsaved input can't raise a question and keep the loop
// going. Old toasts have to go because said() reads the last one on the page.
beforeEach(async () => {
  while (MODALS.length) closeModal(true);
  for (const el of $$('.toast')) el.remove();
  DB.reset();
  await DB.flush();
});

test('a figure has what others add to it by id or by name, and its history says which of them', async () => {
  const id = load('Верхняя', 4);
  expect(shelf()).toBe(14);
  expect(xMeta('shelf', 'П-1').h[0]).toMatchObject({ f: 'q', from: '10', to: '14', text: `Груз «${id}»` });
  xUpdate('shelf', 'П-1', { n: 'Чердак' });
  expect([shelf(), xGet('load', id)?.on]).toEqual([14, 'Чердак']);
  // The move takes 4 from one shelf and gives it to the other: 14 - 4 = 10 and 5 + 4 = 9.
  xUpdate('load', id, { on: 'Нижняя' });
  expect([shelf(), shelf('П-2')]).toEqual([10, 9]);
  await restart();
  expect([shelf(), shelf('П-2')]).toEqual([10, 9]);
  DB.reset();
  expect([shelf(), shelf('П-2')]).toEqual([10, 5]);
});

test("a type's own hooks find what the record adds with the others, whatever its history tells", () => {
  const d = ENT.load!;
  const found: number[] = [];
  // Reads the shelf at the moment a hook runs, so the sums prove that the figure is already up to
  // date by then: 10 + 2 = 12, then 14 with a load of 4, 10 without it, and 14 once it is back.
  const look = () => void found.push(shelf());
  Object.assign(d, { onCreate: look, onUpdate: look, onDelete: look, onRestore: look });
  d.F.q!.nolog = true;
  const id = load('П-1', 2);
  xUpdate('load', id, { q: 4 });
  const [tid] = xDelete('load', id);
  xRestore(tid);
  d.F.q!.nolog = false;
  // The descriptor is shared by the whole file, so hooks left on it would run in the later tests
  // too.
  for (const hook of ['onCreate', 'onUpdate', 'onDelete', 'onRestore'] as const) delete d[hook];
  expect(found).toEqual([12, 14, 10, 14]);
});

test('one that lay in the trash makes up for what it has missed', async () => {
  const [tid] = xDelete('shelf', 'П-1');
  load('П-1', 2);
  xDelete('load', 'Г-1');
  await restart();
  // The shelf left with 10. Since then 2 came and the 3 of Г-1 went, so it returns with 10 + 2 - 3
  // = 9.
  xRestore(tid);
  expect(shelf()).toBe(9);
});

test('one that was deleted gives back what came from a record that is gone by then, also after a restart', async () => {
  const id = load('П-2', 2);
  const [tid] = xDelete('shelf', 'П-2');
  xDelete('load', ['Г-1', id]);
  await restart();
  xRestore(tid);
  expect(shelf('П-2')).toBe(5);
});

test('a namesake of a deleted one has its own figures', () => {
  load('Нижняя', 3);
  xDelete('shelf', 'П-2');
  const { id } = xCreate('shelf', { n: 'Нижняя', q: 1 });
  expect(shelf(id)).toBe(1);
  load('Нижняя', 3);
  expect(shelf(id)).toBe(4);
});

test('what documents say of one that is gone for good never means a new one', () => {
  const id = load('П-2', 3);
  xPurge(xDelete('shelf', 'П-2')[0]);
  const made = xCreate('shelf', { id: 'П-2', n: 'Другая', q: 10 });
  // The load still names П-2. Had the new shelf been given that id again, this would take 3 from
  // its 10.
  xDelete('load', id);
  expect([made.id, made.q]).toEqual(['П-3', 10]);
});

test('an undo leaves what others have added since then', () => {
  xEnterAll('shelf', 'n', [['П-1', { n: 'Чердак', q: 12 }]], () => 'Изменено');
  load('П-1', 4);
  // The entry made 12 of 10, and the load made 16 of that. Undo takes back the difference of 2,
  // because writing the old 10 would lose the 4.
  undo();
  expect(xGet('shelf', 'П-1')).toMatchObject({ n: 'Верхняя', q: 14 });
});

test('nobody takes more than there is, in whatever way', () => {
  const id = load('П-1', -7);
  // What a load already takes is free for itself: 3 are left on the shelf, and with its own 7 it
  // may take 10.
  expect(xSetField('load', id, 'q', -11)).toBe('Верхняя: только 10');
  const form = xForm('load', id)!;
  xSet(form, 'q', -11);
  $('[data-a=xSubmit].pri')!.click();
  expect($('.field.err .fh')!.textContent).toBe('Верхняя: только 10');
  closeModal(true);

  const brought = [load('П-1', 2), load('П-1', 2)];
  load('П-1', -5);
  // By now the shelf has 3 + 2 + 2 - 5 = 2, so this load may take 2 + 7 = 9. Each attempt must be
  // refused as a whole, with both shelves and the load as they were.
  const tries: [() => unknown, string][] = [
    [() => xUpdate('load', id, { q: -10 }), 'Верхняя: только 9'],
    [() => xUpdate('load', id, { on: 'П-2' }), 'Нижняя: только 5'],
    [() => xEnterAll('load', 'q', [[id, { q: -12 }]], () => 'Изменено'), 'Верхняя: только 9'],
    // Either of them could go, but not both.
    [() => xDelete('load', brought), 'Верхняя: только 2'],
  ];
  for (const [attempt, message] of tries) {
    attempt();
    expect(said()).toBe(message);
    expect([shelf(), shelf('П-2'), xGet('load', id)?.q]).toEqual([2, 5, -7]);
  }
});

test('two windows that change the same figure at once agree in the end', async () => {
  load('П-1', 4);
  const other = new BroadcastChannel(FORMER_KEY);
  const n = Date.now() + 1000;
  // The other one had ten as well, and hasn't heard of the four yet.
  const changes = [
    { t: 'load', id: 'Г-9', u: 1, n, at: Date.now(), r: { id: 'Г-9', on: 'П-1', q: 5, st: 'done' } },
    {
      t: 'shelf',
      id: 'П-1',
      n,
      at: Date.now(),
      r: { id: 'П-1', n: 'Верхняя', q: 15, added: { q: 8 }, demoAdded: { q: 3 } },
    },
  ];
  other.postMessage({ changes: JSON.stringify(changes), n });
  // Neither total is right by itself, 14 here and 15 there. The 8 added there are the 3 of the
  // demo load and 5 new ones, so 10 + 4 + 5 = 19.
  await expect.poll(() => shelf()).toBe(19);
  other.close();
});

test('what people did with an older version stands, although the demo data now tell more of it', async () => {
  const old = { t: 'shelf', id: 'П-1', n: Date.now(), at: Date.now() };
  // Its demo data had ten on the shelf as well, but none of the records that add to it. Then four came.
  const shelves = [{ ...old, r: { id: 'П-1', n: 'Под окном', q: 14, added: { q: 4 } } }];
  const loads = [{ ...old, t: 'load', id: 'Г-8', u: 1, r: { id: 'Г-8', on: 'Под окном', q: 4, st: 'done' } }];
  const other = new BroadcastChannel(FORMER_KEY);
  other.postMessage({ changes: JSON.stringify([...shelves, ...loads]), n: old.n });
  await expect.poll(() => xGet('load', 'Г-8')?.q).toBe(4);
  other.close();
  // Adding the 3 of Г-1 would give 17, but they were among the ten already. The demo load still
  // follows the shelf to its new name.
  expect([shelf(), xGet('load', 'Г-1')!.on]).toEqual([14, 'Под окном']);
});
