import { beforeEach, expect, test, vi } from 'vitest';
import { PERMS } from '#data';
import { $, $$, closeModal, DRAWER, element, MODALS } from '#kit';
import '#record-types/index.ts';
import { ENT, type Ent, idOf, MODES, xForm, xl, xOpen, xOpts, xView } from '#records';
import { start } from '../shell/frame.ts';

const types = Object.values(ENT) as Ent[];

beforeEach(start);

test.each(types)('$type: records have ids of their own and survive being stored; the rights know its section', (d) => {
  const ids = d.rows().map((r) => idOf(d.type, r));
  expect(new Set(ids).size).toBe(ids.length);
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
    if (ref && vkey && ENT[ref]) expect(ENT[ref].F).toHaveProperty([vkey]);
  }

  const { need, next, hideBoard = [] } = status ?? {};
  const table = typeof next === 'object' ? Object.entries(next).flat(2) : [];
  const named = [...table, ...hideBoard, ...Object.keys(need ?? {}), ...acts.flatMap(({ to }) => to ?? [])];
  const statuses = status ? xOpts(F[status.k]!).map(([id]) => id) : [];
  expect(statuses).toEqual(expect.arrayContaining(named));
});

test.each(types)('$type: everything that shows a record has something to say', ({ type, rows }) => {
  const errors = vi.spyOn(console, 'error');
  const unknownIcons = vi.spyOn(console, 'warn');
  const wrong = (root: Element) => /undefined|NaN|\[object/.exec(root.textContent)?.input;

  for (const mode of MODES) {
    xl(type).mode = mode;
    const list = element(xView(type));
    document.body.append(list);
    expect(wrong(list)).toBeUndefined();
    list.remove();
  }
  for (const r of rows()) {
    xOpen(type, idOf(type, r));
    for (const { dataset } of $$('.strip [data-a]')) {
      $(`.strip [data-t="${dataset.t}"]`)!.click();
      expect(wrong(DRAWER!)).toBeUndefined();
    }
    xForm(type, idOf(type, r));
    expect(wrong(MODALS[0])).toBeUndefined();
    closeModal(true);
  }
  xForm(type);
  if (MODALS[0]) expect(wrong(MODALS[0])).toBeUndefined();
  expect(errors).not.toHaveBeenCalled();
  expect(unknownIcons).not.toHaveBeenCalled();
});
