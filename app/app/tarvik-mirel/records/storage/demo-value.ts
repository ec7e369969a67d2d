import { store } from '#kit';
import { DB } from './database.ts';

/**
 * What people make of something beside the records, kept between runs until the demo data are reset. Ask for it each time,
 * as another window may have changed it: `const plans = demoValue('budgetPlans', {})`, `plans.get()`.
 */
export function demoValue<T>(key: string, first: T) {
  const kept = {
    get: (): T => store.get(key, first),
    set: (value: T): void => store.set(key, value),
  };
  DB.reset.wrap((inner) => () => {
    inner();
    kept.set(first);
  });
  return kept;
}
