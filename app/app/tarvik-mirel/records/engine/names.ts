import { open, plural } from '#kit';
import type { Change } from '../descriptor/descriptor.ts';
import type { AnyField, Row } from '../descriptor/field.ts';
import { ENT, persisted } from '../descriptor/registry.ts';
import { DB } from '../storage/database.ts';
import { xChanged } from './changes.ts';
import { idOf } from './lookup.ts';
import { type Renaming, rename } from './rename.ts';
import { TRASH } from './trash.ts';

/**
 * Gives the new name to the records of every type, deleted ones too. Returns in how many places there are.
 * What else keeps such names, like filters and drafts, wraps this.
 */
export const replaceName = open((renaming: Renaming): number => {
  let places = 0;
  for (const { type, fields, rows } of persisted()) {
    if (!fields.some(renaming.holds)) continue;
    for (const r of rows()) {
      const found = rename(type, r, renaming);
      if (found.length) xChanged(type, idOf(type, r), found);
      places += found.length;
    }
  }
  for (const { t, r } of TRASH) if (rename(t, r, renaming).length) DB.save(t, idOf(t, r));
  return places;
});

/**
 * References follow when what they keep of a record changes, unless another record still bears the old name. The items of
 * a list have its id as well, so that they follow in any case.
 */
export function followName(type: string, id: unknown, { k, from, to }: Change): number {
  const { key, tk, rows } = ENT[type]!;
  const keeps = ({ ref, orRef, vkey = key, past, items }: AnyField) =>
    (ref === type || orRef === type) && !past && (items ? k === key || k === tk : vkey === k);
  if (!from || !to || !persisted().some(({ fields }) => fields.some(keeps))) return 0;
  const isBorne = rows().some((r) => r[k] === from);
  const holds = (f: AnyField) => keeps(f) && (!!f.items || !isBorne);
  const means = (item: Row) => k === key || (item[key] ? item[key] === id : !isBorne);
  return replaceName({ holds, from: String(from), to: String(to), k, means });
}

/** "записи" or "записях", for "Имя обновлено в 5 записях". */
export const inRecords = (n: number): string => `${n} ${plural(n, 'записи', 'записях', 'записях')}`;
