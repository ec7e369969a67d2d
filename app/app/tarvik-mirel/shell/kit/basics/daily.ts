const DAILY: [table: object[], make: () => object[]][] = [];

/**
 * A demo table whose rows follow today's date. Whatever reads the clock stands inside:
 *
 *     export const VISITORS: Visitor[] = daily(() => table<Visitor>()([...]));
 */
export function daily<Row extends object>(make: () => Row[]): Row[] {
  const table = make();
  DAILY.push([table, make]);
  return table;
}

/** Makes the rows of a new day. They come in the order of the code, since later tables read earlier ones. */
export function newDailyRows(put: (table: object[], rows: object[]) => void): void {
  for (const [table, make] of DAILY) put(table, make());
}
