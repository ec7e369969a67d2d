import { daily, refill, today0 } from '#kit';
import { mkey } from '../engine/meta.ts';
import { carryDates } from './carry.ts';
import { DB } from './database.ts';
import { BESIDE, KEPT } from './kept.ts';

/**
 * What people make of something beside the records, kept between runs until the demo data are reset. Ask for it each time,
 * as another window may have changed it: `const plans = demoValue('budgetPlans', {})`, `plans.get()`.
 *
 * With `said`, dates like "сегодня, 14:05" in it go on meaning the same day, as they do in records, but not in these fields,
 * which hold what people have said.
 */
export const demoValue = <T>(key: string, first: T, said?: readonly string[]) => ({
  get(): T {
    const kept = KEPT.get(mkey(BESIDE, key));
    if (!kept?.r) return first;
    if (said && kept.at < today0().getTime()) {
      carryDates({ F: {}, said: [...said] }, kept.r, new Date(kept.at));
      kept.at = Date.now();
    }
    return kept.r.value as T;
  },
  set: (value: T): void => DB.saveValue(key, value),
});

let isLoaded = false;
DB.load.wrap((inner) => () => {
  isLoaded = true;
  return inner();
});

/**
 * Does something whenever what is kept may have become something else: it was read, told by another window or reset.
 * A late part of the page, which comes after it was read, does so at once.
 */
export function whenLoaded(work: () => void): void {
  if (isLoaded) work();
  DB.load.wrap((inner) => () => {
    const loaded = inner();
    work();
    return loaded;
  });
  DB.reset.wrap((inner) => () => {
    inner();
    work();
  });
}

/**
 * Fills a table of the day (`daily`) with what `make` makes of its demo rows, and again whenever these or what is kept
 * have changed. Returns the way to do so at other times.
 */
export function layOver<T>(table: T[], make: (demo: T[]) => T[]): () => void {
  const demo: T[] = daily(() => structuredClone(table));
  const lay = (): void => refill(table, make(structuredClone(demo)));
  whenLoaded(lay);
  return lay;
}

/**
 * What people change in a table of the day beside the records, kept between runs until the demo data are reset. Returns
 * the only way to change it: `change("ag-hr", { on: true })`. With a new key this adds a row, with null it removes one.
 * Dates in it follow the day, but for what people have `said`.
 */
export function keptTable<T extends object>(name: string, table: T[], key: keyof T, said: (keyof T & string)[] = []) {
  const kept = demoValue<Record<string, Partial<T> | null>>(name, {}, said);
  let demoIds = new Set<string>();
  const lay = layOver(table, (demo) => {
    const rows = new Map(demo.map((row) => [String(row[key]), row]));
    demoIds = new Set(rows.keys());
    for (const [id, change] of Object.entries(kept.get())) {
      const row = { ...rows.get(id), ...change } as T;
      // A row that the demo data no longer have is gone, whatever was changed in it.
      if (change && row[key] !== undefined) rows.set(id, row);
      else rows.delete(id);
    }
    return [...rows.values()];
  });
  return (id: string, change: Partial<T> | null): void => {
    // Nobody needs the changes of rows that are gone with their day.
    const needed = Object.entries(kept.get()).filter(([id, row]) => demoIds.has(id) || row?.[key] !== undefined);
    const before = Object.fromEntries(needed);
    kept.set({ ...before, [id]: change && { ...before[id], ...change } });
    lay();
  };
}
