import { refill, store } from '#kit';
import { XS } from '../engine/state.ts';
import { DB, setPersist } from './database.ts';
import { isTold } from './windows.ts';

/**
 * What people make of something beside the records, kept between runs until the demo data are reset. Ask for it each time,
 * as another window may have changed it: `const plans = demoValue('budgetPlans', {})`, `plans.get()`.
 */
export function demoValue<T>(key: string, first: T) {
  /** What it is for this run, while nothing is stored. */
  let unstored = first;
  const kept = {
    get: (): T => (XS.persist ? store.get(key, first) : unstored),
    set(value: T): void {
      if (XS.persist) store.set(key, value);
      else unstored = value;
    },
  };
  DB.reset.wrap((inner) => () => {
    inner();
    kept.set(first);
  });
  setPersist.wrap((inner) => (on) => {
    // The window that tells this one of it has seen to the storage.
    if (isTold()) return inner(on);
    const value = kept.get();
    kept.set(first);
    inner(on);
    kept.set(value);
  });
  return kept;
}

/** Makes a table that changes for the run only return to how it stands now when the demo data are reset. */
export function demoTable<T>(table: T[]): T[] {
  const first = structuredClone(table);
  DB.reset.wrap((inner) => () => {
    inner();
    refill(table, structuredClone(first));
  });
  return table;
}
