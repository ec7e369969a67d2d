import { daysFromToday, isoDay, today0 } from '../format/days.ts';
import { store } from '../state/store.ts';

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

/** How many days ago the application was opened for the first time. */
export function daysOfUse(): number {
  const today = isoDay(today0());
  const first = store.get<string>('firstDay', '');
  if (first && first <= today) return Math.round(-daysFromToday(new Date(`${first}T00:00`)));
  store.set('firstDay', today);
  return 0;
}

/**
 * The number of a demo row that is there anew every day, like a guard's shift. Tomorrow's has another one, so that it doesn't
 * take the place of today's, which people may have changed. Where a table has such a row for several `days` on end, their
 * numbers follow one another from `first`, and `place` says which of them it is: a day keeps its number while it comes nearer.
 */
export function dayNo(first: number, place = 0, days = 1): number {
  const n = daysOfUse() + place;
  const [round, turn] = [Math.floor(n / days), n % days];
  // Later on the highest comes first: what people create gets numbers above it, and none that a day still needs.
  return first + 1000 * round + (round ? days - 1 - turn : turn);
}

/** Demo rows that are there anew every day, with its own numbers: of ГП-7741 on the first day there is ГП-8741 on the next. */
export const everyDay = <R extends { id: string }>(rows: R[]): R[] =>
  rows.map((r) => ({ ...r, id: r.id.replace(/\d+$/, (n) => String(dayNo(Number(n)))) }));
