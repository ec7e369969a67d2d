import { beforeEach, expect } from 'vitest';
import '../records/anew.ts';
import { $, topModal } from '#kit';
import { ENT, type Ent, idOf, xForm, xGet } from '#records';

/** All records as they stand, by type and id. */
const all = (): Map<string, string> =>
  new Map(
    (Object.values(ENT) as Ent[]).flatMap(({ type, rows }) =>
      rows().map((r) => [`${type} ${idOf(type, r)}`, JSON.stringify(r)]),
    ),
  );

let before: Map<string, string>;
beforeEach(() => {
  before = all();
});

/** What the test has made or changed saves unchanged in its own form. */
export function expectSaveable(): void {
  const touched = [...all()].filter(([key, r]) => before.get(key) !== r);
  expect(touched.length).toBeGreaterThan(0);
  for (const [key, r] of touched) {
    const [type, id] = key.split(/ (.*)/);
    if (ENT[type]!.inner) continue;
    xForm(type, id);
    const form = topModal();
    if (form) $('[data-a=xSubmit]', form)!.click();
    expect(topModal()?.textContent, key).toBeUndefined();
    expect(JSON.stringify(xGet(type, id)), key).toBe(r);
  }
}
