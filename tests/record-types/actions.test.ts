import { beforeEach, expect, test, vi } from 'vitest';
import { $, topModal } from '#kit';
import { ENT, type Ent, idOf, ownActs, runAct, undo, xDup, xForm } from '#records';
import { findUnsaved } from '#records/storage/unsaved.ts';
import { closeAll } from '#shell';
import { expectSound } from '../page/sound.ts';
import '../page/whole.ts';

const types = Object.values(ENT) as Ent[];

beforeEach(() => {
  closeAll();
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] });
  // Files are made, but not saved.
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => {});
});

/** Agrees to whatever a dialog asks, as far as what it begins with will do. */
function agree(): void {
  for (let i = 0; i < 3 && topModal(); i++) $<HTMLButtonElement>(':scope > footer :is(.pri, .dangerfill)', topModal())?.click();
}

test.each(types.filter((d) => !d.noDup && !d.noCreate && d.rows().length))('$type: a copy can be saved by its form', (d) => {
  const copy = xDup(d.type, idOf(d.type, d.rows()[0]));
  // One that isn't finished is in its form already, and waits for a person.
  if (!copy) return expectSound(topModal()!);
  xForm(d.type, idOf(d.type, copy));
  agree();
  expect($('.form > .note', topModal())?.textContent).toBeUndefined();
});

test.each(types)('$type: whatever can be done with a record works, and what it changes is kept', async (d) => {
  const { type, rows, acts = [] } = d;
  for (const k of acts.keys()) {
    const r = rows().find((one) => ownActs(type, one).some((act) => act.k === k));
    if (!r) continue;
    runAct(type, r, k);
    agree();
    await vi.advanceTimersByTimeAsync(10_000);
    undo();
    closeAll();
    findUnsaved();
    expectSound($('#view')!);
  }
});
