import { groupBy } from '#kit';
import type { Ent } from '../descriptor/descriptor.ts';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { idOf, xGet } from '../engine/lookup.ts';
import { fillMeta, META, mkey, unkey } from '../engine/meta.ts';
import { xEq } from '../engine/plain.ts';
import { TRASH } from '../engine/trash.ts';
import { demoPlace, demoRows, FORMER } from './demo.ts';
import { BESIDE, freshNumber, KEPT, type Kept, keep, nextChange } from './kept.ts';
import { findPlaces } from './places.ts';

/** The fields of a record that have changed; without them, all of it. */
type Fields = Set<string> | undefined;

/** The records that have been saved, by the keys of `META`, until they are taken up. */
const saved = new Map<string, Fields>();

/** Notes that something of a record has changed. Returns whether it is the first one. */
export function noteSaved(type: string, id: unknown, fields?: readonly string[]): boolean {
  const key = mkey(type, id);
  const known = saved.get(key);
  const whole = !fields || (saved.has(key) && !known);
  saved.set(key, whole ? undefined : new Set([...(known ?? []), ...fields]));
  return saved.size === 1;
}

const partOf = (r: Row, fields: Iterable<string>): Row => Object.fromEntries([...fields].map((k) => [k, r[k]]));

/** Which fields differ from how the demo data have the record. What it adds to figures is worked out anew. */
const changedFields = (r: Row, demo: Row | undefined): string[] | undefined =>
  demo && Object.keys({ ...demo, ...r }).filter((k) => k !== 'demoAdds' && !xEq(r[k], demo[k]));

/**
 * Whether a demo record goes on with its day although people have changed these fields: another guard still comes. What they
 * have done with it, or put off, stays as it is.
 */
const goesOn = ({ F }: Ent, fields: Iterable<string>): boolean =>
  [...fields].every((k) => {
    const f = F[k];
    return f && !f.ro && !f.calc && !f.moment && f.t !== 'date';
  });

/**
 * Takes up the records that have been saved, as they stand at that moment: this is how they are kept from now on.
 * While it isn't known yet what the storage has, only those fields count that the person has changed.
 */
export function takeSaved(at: number, isRead: boolean): Kept[] {
  if (!saved.size) return [];
  fillMeta();
  const n = nextChange();
  const trash = new Map(TRASH.map(({ t, r, m, ...x }) => [mkey(t, idOf(t, r)), { r, m, x }]));
  const taken: Kept[] = [];
  for (const [type, ids] of groupBy([...saved.keys()].map(unkey), ([type]) => type)) {
    if (type === BESIDE) {
      for (const [, id] of ids) taken.push({ ...KEPT.get(mkey(type, id))!, n, at, ...(!isRead && { part: true }) });
      continue;
    }
    if (ENT[type]!.persist) {
      // The records themselves are another type's.
      for (const [, id] of ids) taken.push({ t: type, id, n, at, part: true, r: {}, m: META.get(mkey(type, id)) });
      continue;
    }
    const rows = new Map(ids.map(([, id]) => [id, xGet(type, id)]));
    const places = findPlaces(type, rows.values());
    const d = ENT[type]!;
    const { afterwards } = d;
    const demo = isRead && !afterwards ? undefined : demoRows(type);
    for (const [id, r] of rows) {
      const key = mkey(type, id);
      const before = KEPT.get(key);
      const place = demoPlace(type, id);
      const isNew = !before && place === undefined;
      const e: Kept = {
        t: type,
        id,
        u: isNew ? freshNumber() : before?.u,
        n,
        at,
        ...(r ? { r, m: META.get(key) } : trash.get(key)),
      };
      const p = r ? places.get(r) : before?.p;
      if (p !== undefined && p !== place) e.p = p;
      const fields = saved.get(key) ?? (r && changedFields(r, demo?.get(id) ?? FORMER.get(r)));
      if (
        r &&
        fields &&
        (place !== undefined || before?.was) &&
        (!before || before.part) &&
        (!afterwards || goesOn(d, fields))
      ) {
        e.part = true;
        if (afterwards) e.was = structuredClone(r);
        e.r = partOf(r, new Set([...Object.keys(before?.r ?? {}), ...fields]));
      }
      taken.push(e);
    }
  }
  for (const e of taken) keep(e);
  saved.clear();
  return taken;
}
