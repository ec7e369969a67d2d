import { DB } from '../storage/database.ts';

const FORGET: (() => void)[] = [];

/**
 * What is read off whole tables, and asked for again and again while a screen is drawn: it is worked out once, and anew in
 * the next moment or after a record has changed.
 *
 *     const debts = forNow(() => groupBy(INVOICES, ({ cl }) => cl));
 */
export function forNow<T>(make: () => T): () => T {
  let known: { value: T } | undefined;
  const forget = () => {
    known = undefined;
  };
  FORGET.push(forget);
  return () => {
    if (!known) {
      known = { value: make() };
      queueMicrotask(forget);
    }
    return known.value;
  };
}

DB.save.wrap((inner) => (...change) => {
  for (const forget of FORGET) forget();
  inner(...change);
});
