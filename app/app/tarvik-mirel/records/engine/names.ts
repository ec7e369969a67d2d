import { open, plural } from '#kit';
import type { Change } from '../descriptor/descriptor.ts';
import type { AnyField } from '../descriptor/field.ts';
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

/** References follow when what they keep of a record changes, unless another record still bears the old name. */
export function followName(type: string, { k, from, to }: Change): number {
  const { key, rows } = ENT[type]!;
  const holds = ({ ref, vkey = key, past }: AnyField) => ref === type && vkey === k && !past;
  const isHeld = from && to && persisted().some(({ fields }) => fields.some(holds));
  if (!isHeld || rows().some((r) => r[k] === from)) return 0;
  return replaceName({ holds, from: String(from), to: String(to) });
}

/** "записи" or "записях", for "Имя обновлено в 5 записях". */
export const inRecords = (n: number): string => `${n} ${plural(n, 'записи', 'записях', 'записях')}`;
