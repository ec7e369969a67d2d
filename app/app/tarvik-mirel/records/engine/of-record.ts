import { addDays, today0 } from '#kit';
import { DB } from '../storage/database.ts';
import { whenLoaded } from '../storage/demo-value.ts';
import { xGet } from './lookup.ts';

/** How to forget what is known of a record, or of all of them. */
const FORGET: { one(r: object): unknown; all(): void }[] = [];

/**
 * What follows from a record and the day alone, and is asked for by columns, tiles, views and counters: it is worked out once,
 * and anew on another day or after the record has changed.
 *
 *     const findings = ofRecord((worker: Worker) => [...]);
 */
export function ofRecord<R extends object, T>(make: (r: R) => T): (r: R) => T {
  let known = new WeakMap<object, T>();
  let [from, until] = [0, 0];
  const all = (): void => {
    known = new WeakMap();
  };
  FORGET.push({ one: (r) => known.delete(r), all });
  return (r) => {
    const now = Date.now();
    if (now < from || now >= until) {
      all();
      [from, until] = [+today0(), +addDays(today0(), 1)];
    }
    let found = known.get(r);
    if (found === undefined) {
      found = make(r);
      known.set(r, found);
    }
    return found;
  };
}

DB.save.wrap((inner) => (type, id, fields) => {
  const r = xGet(type, id);
  if (r) for (const { one } of FORGET) one(r);
  inner(type, id, fields);
});

whenLoaded(() => {
  for (const { all } of FORGET) all();
});
