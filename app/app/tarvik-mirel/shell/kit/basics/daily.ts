const DAILY: [table: unknown[], make: () => unknown[]][] = [];

/**
 * A demo table or other list that follows today's date. Whatever reads the clock stands inside:
 *
 *     export const VISITORS: Visitor[] = daily(() => table<Visitor>()([...]));
 */
export function daily<T>(make: () => T[]): T[] {
  const table = make();
  DAILY.push([table, make]);
  return table;
}

/** Makes the rows of a new day. They come in the order of the code, since later tables read earlier ones. */
export function newDailyRows(put: (table: unknown[], rows: unknown[]) => void): void {
  for (const [table, make] of DAILY) put(table, make());
}
