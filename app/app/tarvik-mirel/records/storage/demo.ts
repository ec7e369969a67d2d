import { newDailyRows, open, refill } from '#kit';
import type { Row } from '../descriptor/field.ts';
import { ENT, persisted } from '../descriptor/registry.ts';
import { markSeeded } from '../engine/demo-past.ts';
import { forgetIds, forgetNames, idOf } from '../engine/lookup.ts';

/** Each type's rows as the demo data have them today, as text, and their places in the table. */
const DEMO = new Map<string, { rows: string; places: Map<string, number> }>();

/** Gives a table other rows. Those that stand in it stay the same objects, since others hold them. */
export function replaceRows(type: string, next: readonly Row[]): void {
  const { key, rows } = ENT[type]!;
  const live = new Map(rows().map((r) => [String(r[key]), r]));
  refill(
    rows(),
    next.map((r) => {
      const id = String(r[key]);
      const same = live.get(id);
      // Should two rows have the same id, they stay two.
      live.delete(id);
      return same ? become(same, r) : r;
    }),
  );
  forgetIds(type);
  forgetNames(type);
}

/** Makes a row equal to another one. */
export function become(r: Row, next: Row): Row {
  for (const k in r) if (!(k in next)) delete r[k];
  return Object.assign(r, next);
}

/** Takes the tables as they stand for the demo data. */
export const takeDemo = open((): void => {
  for (const { type, rows } of persisted()) {
    DEMO.set(type, { rows: JSON.stringify(rows()), places: new Map(rows().map((r, i) => [idOf(type, r), i])) });
    markSeeded(rows());
  }
});

/** Puts the demo data back into the tables. */
export function putDemo(): void {
  for (const [type, { rows }] of DEMO) {
    replaceRows(type, JSON.parse(rows));
    markSeeded(ENT[type]!.rows());
  }
}

/**
 * Makes today's rows of all tables of the day. `put` gets those of records. The others, which screens keep beside the
 * records, have them at once.
 */
export function renewTables(put?: (type: string, rows: Row[]) => void): void {
  const types = new Map(persisted().map(({ type, rows }) => [rows() as unknown[], type]));
  newDailyRows((table, rows) => {
    const type = types.get(table);
    if (type) put?.(type, rows as Row[]);
    else refill(table, rows);
  });
}

/** Makes the demo data of a new day, as a start does. The tables hold those of the day before. */
export function renewDemo(): void {
  renewTables(replaceRows);
  takeDemo();
}

/** A type's records as the demo data have them, by their ids. */
export const demoRows = (type: string): Map<string, Row> =>
  new Map((JSON.parse(DEMO.get(type)?.rows ?? '[]') as Row[]).map((r) => [idOf(type, r), r]));

/** The place that the demo data give to a record, if they have it. */
export const demoPlace = (type: string, id: string): number | undefined => DEMO.get(type)?.places.get(id);

/** The demo records of former days that people have written about or changed, as they came into their tables. */
export const FORMER = new WeakMap<Row, Row>();
