import type { Ent } from '../descriptor/descriptor.ts';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { momentOf } from '../fields/times.ts';
import { DB } from '../storage/database.ts';
import { attempt } from './attempt.ts';
import { idOf, xGet } from './lookup.ts';
import { fillMeta, META, mkey, unkey, xMeta } from './meta.ts';
import { byItself } from './undo.ts';

/** How long a step that was due waits after the start. Another window that has begun it is done with it by then. */
const AFTER_START = 1500;

/** Finishes a step when its time has come, unless that has happened, or the record no longer waits for it. */
function schedule(type: string, r: Row, step: string, due: number, delay: number): void {
  setTimeout(() => {
    const id = idOf(type, r);
    // A deleted record keeps what it waits for, in case it comes back.
    if (xGet(type, id) !== r) return;
    const waits = META.get(mkey(type, id))?.w;
    if (waits?.[step] !== due) return;
    delete waits[step];
    DB.save(type, id);
    const later = ENT[type]!.later?.[step];
    if (later?.when(r)) byItself(() => attempt(() => later.run(r)));
  }, delay);
}

/** Begins the steps that a record waits for now, and didn't as it was before. */
export function beginLater(type: string, r: Row, before?: Row): void {
  const { later = {} } = ENT[type]!;
  for (const step in later) {
    const { ms, when } = later[step];
    if (ms === undefined || !when(r) || (before && when(before))) continue;
    const due = Date.now() + ms;
    const meta = xMeta(type, idOf(type, r));
    meta.w = { ...meta.w, [step]: due };
    schedule(type, r, step, due, ms);
  }
}

/** Goes on with what a record waited for when it was deleted or the window closed. */
export function resumeLater(type: string, r: Row): void {
  const waits = META.get(mkey(type, idOf(type, r)))?.w;
  for (const step in waits) schedule(type, r, step, waits[step], Math.max(0, waits[step] - Date.now()) + AFTER_START);
}

/** Does with records what a day or moment has brought. Demo records that nobody has touched wait for theirs, too. */
export function runDue(): void {
  fillMeta();
  for (const { type, later = {}, rows } of Object.values(ENT) as Ent[])
    for (const step in later) {
      const { on, when, run } = later[step];
      for (const r of on ? rows().filter(when) : []) {
        const due = momentOf(on!(r));
        const id = idOf(type, r);
        if (!due || due > Date.now() || META.get(mkey(type, id))?.did?.[step] === due) continue;
        const meta = xMeta(type, id);
        meta.did = { ...meta.did, [step]: due };
        DB.save(type, id, []);
        byItself(() => attempt(() => run(r)));
      }
    }
}

/** Goes on with what all records wait for. The first screen doesn't need it. */
function resumeAll(): void {
  fillMeta();
  for (const [key, { w }] of META) {
    const [type, id] = unkey(key);
    const r = w && xGet(type, id);
    if (r) resumeLater(type, r);
  }
}

DB.load.wrap((inner) => () => {
  const loaded = inner();
  if (loaded) setTimeout(resumeAll, 500);
  return loaded;
});
