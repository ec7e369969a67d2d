import { newDailyRows, refill } from '#kit';
import { DB } from './database.ts';

/**
 * For tables of the day (`daily`) that screens keep beside the records: they begin anew when the demo data are reset, too,
 * since the records that they tell of do.
 */
export function beginsAnew(...tables: readonly unknown[][]): void {
  DB.reset.wrap((inner) => () => {
    inner();
    newDailyRows((table, rows) => {
      if (tables.includes(table)) refill(table, rows);
    });
  });
}
