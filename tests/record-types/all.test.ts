/*
 * Puts the record types in ENT through shared checks, first on the description of a type (ids,
 * field keys, statuses), then on the forms, lists and panels that are built from it. Each check is
 * one test per type, and `seen` leaves out the types marked `inner`. The tests work on one page
 * and on the live demo records, so what is open gets closed before each of them. The last test
 * empties PEOPLE but for one person and doesn't refill it, so it has to stay last.
 */
import { beforeEach, expect, test } from 'vitest';
import { ME, PEOPLE, PERMS } from '#data';
import { $, $$, DRAWER, element, menuHTML, place, tabStops, topModal } from '#kit';
import {
  ENT,
  type Ent,
  emptyOf,
  formFields,
  idOf,
  MODES,
  type Row,
  xActs,
  xCreate,
  xForm,
  xl,
  xOpen,
  xOpts,
  xSetStatus,
  xView,
} from '#records';
import { closeAll } from '#shell';
import { expectSound, opened } from '../page/sound.ts';
import { expectUsable } from '../page/usable.ts';
import '../page/whole.ts';

const types = Object.values(ENT) as Ent[];
/** Those that people come to. */
const seen = types.filter(({ inner }) => !inner);

beforeEach(closeAll);

test.each(types)('$type: records have ids of their own and survive being stored; the rights know its section', (d) => {
  const ids = d.rows().map((r) => idOf(d.type, r));
  expect(new Set(ids).size).toBe(ids.length);
  // A value that JSON can't carry, such as a Date or a Map, comes back as something else and fails
  // here. A key whose value is undefined is lost too, but toEqual overlooks that.
  expect(JSON.parse(JSON.stringify(d.rows()))).toEqual(d.rows());
  if (d.perm) expect(PERMS).toHaveProperty([d.perm]);
});

test.each(types)('$type: what it names is there', (d) => {
  const { status, F, fields, cols, sort, views, acts = [] } = d;
  const shown = [...cols.map(({ k }) => k), ...fields.map(({ k }) => k)];
  for (const k of [sort?.k, ...views.map((view) => view.sort?.k)]) if (k) expect(shown).toContain(k);
  for (const { k, t, opts, ref, vkey } of fields) {
    if (t === 'select') expect(opts, k).toBeDefined();
    if (t === 'ref') expect(ref, k).toBeDefined();
    // The key goes in as an array, so that a dot in it isn't read as a path.
    if (ref && vkey && ENT[ref]) expect(ENT[ref].F).toHaveProperty([vkey]);
  }

  const { need, next, hideBoard = [] } = status ?? {};
  // Takes the statuses on both sides of the table: { a: ['b', 'c'] } becomes a, b, c. A `next`
  // that isn't an object adds nothing.
  const table = typeof next === 'object' ? Object.entries(next).flat(2) : [];
  const named = [...table, ...hideBoard, ...Object.keys(need ?? {}), ...acts.flatMap(({ to }) => to ?? [])];
  const statuses = status ? xOpts(F[status.k]!).map(([id]) => id) : [];
  // Order and repeats don't matter here. For a type without a status the list is empty, so an
  // action of it that names a target status fails.
  expect(statuses).toEqual(expect.arrayContaining(named));
});

test.each(seen)('$type: demo records keep the rules of their own form', ({ type, rows, prep }) => {
  for (const r of rows()) {
    // Copied ahead of `prep`, so that a change made by `prep` counts as a difference too, not just
    // one made by saving an untouched form.
    const before = structuredClone(r);
    prep?.(r, 'update', []);
    xForm(type, idOf(type, r));
    const form = topModal();
    if (form) $('[data-a=xSubmit]', form)!.click();
    expect(topModal()?.textContent, idOf(type, r)).toBeUndefined();
    expect(r).toEqual(before);
  }
});

/** A record for each status, which tell as much as all of them, and one with no more filled in than has to be. */
function sampleOf(d: Ent): Row[] {
  const { type, rows, status, noCreate, form } = d;
  // The map keeps the last record of each status, as later ones replace earlier ones under the
  // same key.
  const sample = status ? [...new Map(rows().map((r) => [r[status.k], r])).values()] : rows().slice(0, 3);
  if (!sample.length || noCreate || form) return sample;
  // Required fields borrow their values from the first sample, and the others get what counts as
  // empty for them.
  const least = formFields(d, 'create').map((f) => [f.k, f.req ? sample[0][f.k] : emptyOf(f)]);
  return [...sample, xCreate(type, Object.fromEntries(least))];
}

test.each(seen)('$type: everything that shows a record is sound', async (d) => {
  const { type, status, noCreate } = d;
  const sample = sampleOf(d);

  const view = $('#view')!;
  xl(type).sel = new Set(sample.map((r) => idOf(type, r)));
  for (const mode of MODES) {
    xl(type).mode = mode;
    place(view, xView(type));
    expectSound(view);
    // For Tab, a record is one stop.
    expect($$('[data-x]', view).flatMap(tabStops)).toEqual([]);
  }

  for (const r of sample) {
    const id = idOf(type, r);
    xOpen(type, id);
    for (const { dataset } of $$('.record-tabs [data-a]')) {
      // Just the name of the tab comes from the list. The button is looked up anew, so a panel
      // that was redrawn by the last click does no harm.
      $(`.record-tabs [data-t="${dataset.t}"]`)!.click();
      expectSound(DRAWER!);
    }
    if (r === sample[0]) await expectUsable(DRAWER!);
    expectSound(element(menuHTML(xActs(type, r))));
    xForm(type, id);
    const form = topModal();
    if (form) expectSound(form);
    closeAll();
  }

  // Tries each status that asks for something first, on a record that isn't in it yet. Without
  // `need` the loop makes no pass.
  for (const to in status?.need) {
    const r = sample.find((r) => r[status.k] !== to);
    if (r) xSetStatus(type, idOf(type, r), to);
    expectSound(...opened());
    closeAll();
  }
  if (!noCreate) xForm(type);
  expectSound(...opened());
  await expectUsable(...opened());
});

test('the forms of new records open when everybody else has left', () => {
  // Changed in place, because other modules hold the same array.
  PEOPLE.splice(0, PEOPLE.length, ...PEOPLE.filter(({ name }) => name === ME.name));
  for (const { type, noCreate } of types) {
    if (!noCreate) xForm(type);
    closeAll();
  }
});
