import { DB } from '../storage/database.ts';
import { whenLoaded } from '../storage/demo-value.ts';
import { xGet } from './lookup.ts';

/** What is known of each record, by the function that has worked it out. */
let known = new WeakMap<object, Map<unknown, unknown>>();

/**
 * What follows from a record and the day alone, and is asked for by columns, tiles, views and counters: it is worked out once,
 * and anew on another day or after the record has changed.
 *
 *     const findings = ofRecord((worker: Worker) => [...]);
 */
export const ofRecord =
  <R extends object, T>(make: (r: R) => T) =>
  (r: R): T => {
    let ofThis = known.get(r);
    if (!ofThis) {
      ofThis = new Map();
      known.set(r, ofThis);
    }
    if (!ofThis.has(make)) ofThis.set(make, make(r));
    return ofThis.get(make) as T;
  };

DB.save.wrap((inner) => (type, id, fields) => {
  const r = xGet(type, id);
  if (r) known.delete(r);
  inner(type, id, fields);
});

// A new day loads all records anew.
whenLoaded(() => {
  known = new WeakMap();
});
