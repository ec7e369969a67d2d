export const clamp = (value: number, low: number, high: number): number => Math.max(low, Math.min(high, value));

/** Adds up. Fields that people have left empty hold no number and add nothing. */
export const sum = (list: readonly number[]): number => list.reduce((total, n) => total + (n || 0), 0);

export const last = <T>(list: readonly T[]): T | undefined => list[list.length - 1];

/** How many of the rows have that status. */
export const inStatus = <R extends { st: string }>(rows: readonly R[], st: R['st']): number =>
  rows.filter((r) => r.st === st).length;

/** Any element, each as likely as the others. */
export const pick = <T>(list: readonly T[]): T => list[Math.floor(Math.random() * list.length)];

/** Whether two lists hold the very same, one by one. */
export const sameItems = (a: readonly unknown[], b: readonly unknown[]): boolean =>
  a.length === b.length && a.every((one, i) => one === b[i]);

/** A function that works out each value only once, for as long as it is kept: many records share a choice or a date. */
export function once<V, T>(work: (value: V) => T): (value: V) => T {
  const known = new Map<V, T>();
  return (value) => {
    const before = known.get(value);
    if (before !== undefined) return before;
    const result = work(value);
    known.set(value, result);
    return result;
  };
}

/** Groups rows by a key, in order of first appearance. */
export function groupBy<T, K>(rows: readonly T[], key: (row: T) => K): Map<K, T[]> {
  const groups = new Map<K, T[]>();
  for (const row of rows) {
    const k = key(row);
    const group = groups.get(k);
    if (group) group.push(row);
    else groups.set(k, [row]);
  }
  return groups;
}

/** Gives a table new contents. Tables are never replaced, since everyone holds the same one. */
export function refill<T>(table: T[], rows: readonly T[]): void {
  table.length = 0;
  for (const row of rows) table.push(row);
}
