import type { Ent } from '../../descriptor/descriptor.ts';
import type { Row } from '../../descriptor/field.ts';
import { idOf } from '../../engine/lookup.ts';
import type { TableRow } from '../csv.ts';
import { low } from '../names.ts';

/** The records by what they have in a field. Of several with the same value, the first counts. */
export const recordsBy = (d: Ent, k: string): Map<string, Row> =>
  new Map(
    d
      .rows()
      .map((r) => [low(r[k]), r] as const)
      .reverse(),
  );

/** The record that a row of a file means, and the field that says so. */
export interface Twin {
  twin?: Row;
  by?: string;
}

/**
 * Finds records again: by the ids in a column of the file, whatever else has changed there, or else by the field that
 * the type has for it.
 */
export function twinFinder(d: Ent, rows: readonly TableRow[], ids: number): (id: string, values: Row) => Twin {
  const { type, key, dupKey } = d;
  const byId = ids < 0 ? undefined : recordsBy(d, key);
  const byField = dupKey ? recordsBy(d, dupKey) : undefined;
  const named = new Set(byId && rows.map(({ cells }) => low(cells[ids])));
  return (id, values) => {
    const same = id && byId?.get(low(id));
    if (same) return { twin: same, by: key };
    const like = dupKey && values[dupKey] ? byField!.get(low(values[dupKey])) : undefined;
    // What has a row of its own in the file isn't meant by another one.
    return like && !named.has(low(idOf(type, like))) ? { twin: like, by: dupKey } : {};
  };
}
