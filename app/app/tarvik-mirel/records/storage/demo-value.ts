import { daily, refill, store } from '#kit';
import { XS } from '../engine/state.ts';
import { DB, setPersist } from './database.ts';
import { isTold } from './windows.ts';

/**
 * What people make of something beside the records, kept between runs until the demo data are reset. Ask for it each time,
 * as another window may have changed it: `const plans = demoValue('budgetPlans', {})`, `plans.get()`.
 */
export function demoValue<T>(key: string, first: T) {
  /** What it was last: it stays so for this run when storing is switched off, here or in another window. */
  let last = first;
  const kept = {
    get(): T {
      if (XS.persist) last = store.get(key, first);
      return last;
    },
    set(value: T): void {
      last = value;
      // A window that tells this one what to do has seen to the storage, and may have gone on since.
      if (XS.persist && !isTold()) store.set(key, value);
    },
  };
  DB.reset.wrap((inner) => () => {
    inner();
    kept.set(first);
  });
  setPersist.wrap((inner) => (on) => {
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

/**
 * What people change in a table of the day (`daily`) beside the records, kept between runs until the demo data are reset.
 * Returns the only way to change it: `change("ag-hr", { on: true })`. With a new key this adds a row.
 */
export function keptTable<T extends object>(name: string, table: T[], key: keyof T) {
  const demo: T[] = daily(() => structuredClone(table));
  const kept = demoValue<Record<string, Partial<T>>>(name, {});
  function lay(): void {
    const rows = new Map(structuredClone(demo).map((row) => [String(row[key]), row]));
    for (const [id, change] of Object.entries(kept.get())) {
      const row = { ...rows.get(id), ...change } as T;
      // A row that the demo data no longer have is gone, whatever was changed in it.
      if (row[key] !== undefined) rows.set(id, row);
    }
    refill(table, [...rows.values()]);
  }
  DB.load.wrap((inner) => () => {
    const loaded = inner();
    lay();
    return loaded;
  });
  DB.reset.wrap((inner) => () => {
    inner();
    lay();
  });
  return (id: string, change: Partial<T>): void => {
    const before = kept.get();
    kept.set({ ...before, [id]: { ...before[id], ...change } });
    lay();
  };
}
