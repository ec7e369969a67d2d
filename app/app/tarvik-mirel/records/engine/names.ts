import { groupBy, open, plural } from '#kit';
import type { Change } from '../descriptor/descriptor.ts';
import type { AnyField, Row } from '../descriptor/field.ts';
import { ENT, persisted } from '../descriptor/registry.ts';
import { DB } from '../storage/database.ts';
import { demoPlace, demoRows } from '../storage/demo.ts';
import { whenLoaded } from '../storage/demo-value.ts';
import { isUntouched, KEPT } from '../storage/kept.ts';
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

/** How those that refer to a record follow a change of it; nothing when nobody keeps that of it. */
function renamingOf(type: string, id: unknown, { k, from, to }: Change): Renaming | undefined {
  const { key, tk, rows } = ENT[type]!;
  const keeps = ({ ref, orRef, vkey = key, past, items }: AnyField) =>
    (ref === type || orRef === type) && !past && (items ? k === key || k === tk : vkey === k);
  if (!from || !to || !persisted().some(({ fields }) => fields.some(keeps))) return;
  const isBorne = rows().some((r) => r[k] === from);
  const holds = (f: AnyField) => keeps(f) && (!!f.items || !isBorne);
  const means = (item: Row) => k === key || (item[key] ? item[key] === id : !isBorne);
  return { holds, from: String(from), to: String(to), k, means };
}

/**
 * References follow when what they keep of a record changes, unless another record still bears the old name. The items of
 * a list have its id as well, so that they follow in any case.
 */
export function followName(type: string, id: unknown, change: Change): number {
  const renaming = renamingOf(type, id, change);
  return renaming ? replaceName(renaming) : 0;
}

// Demo records that people haven't changed, like those of a newer version, name others as these were called at first.
whenLoaded(() => {
  const changed = [...KEPT.values()].filter(({ t, id, r, x }) => r && !x && demoPlace(t, id) !== undefined);
  for (const [type, entries] of groupBy(changed, ({ t }) => t)) {
    const k = ENT[type]?.tk;
    const named = entries.filter(({ r }) => k && r![k]);
    if (!k || !named.length) continue;
    const demo = demoRows(type);
    for (const { id, r } of named) {
      const [from, to] = [demo.get(id)?.[k], r![k]];
      const renaming = from !== to && renamingOf(type, id, { k, from, to });
      if (!renaming) continue;
      for (const { type: t, rows } of persisted())
        for (const one of rows()) if (isUntouched(t, idOf(t, one))) rename(t, one, renaming);
    }
  }
});

/** "записи" or "записях", for "Имя обновлено в 5 записях". */
export const inRecords = (n: number): string => `${n} ${plural(n, 'записи', 'записях', 'записях')}`;
