import { toast } from '#kit';
import { ENT } from '../../descriptor/registry.ts';
import { xChanged } from '../../engine/changes.ts';
import { DB } from '../../engine/database.ts';
import { xAudit } from '../../engine/journal.ts';
import { idOf } from '../../engine/lookup.ts';
import { xCreate, xUpdate } from '../../engine/operations.ts';
import type { ImportRow, OnTwin } from './read-rows.ts';
import type { ImportResult } from './wizard.ts';

/** Writes the rows that nothing is wrong with. New records stand in the order of the file. */
export function importRows(type: string, rows: readonly ImportRow[], onTwin: OnTwin): ImportResult {
  const { append, many } = ENT[type]!;
  const made: string[] = [];
  let updated = 0;
  let skipped = 0;
  for (const { values, twin, wrong } of rows) {
    const options = { src: 'import', norefresh: true } as const;
    try {
      if (wrong.length || (twin && onTwin === 'skip')) skipped++;
      else if (twin && onTwin === 'update') {
        xUpdate(type, idOf(type, twin), values, options);
        updated++;
      } else {
        const at = append ? undefined : made.length;
        made.push(idOf(type, xCreate(type, values, { ...options, silent: true, at })));
      }
    } catch (error) {
      console.error('import', error);
      wrong.push('не удалось сохранить');
      skipped++;
    }
  }
  xChanged(type);
  xAudit(`Импортировал ${many.toLowerCase()}`, `создано ${made.length}, обновлено ${updated}, пропущено ${skipped}`);
  const stored = DB.flush();
  if (stored) toast(`Импорт: создано ${made.length}, обновлено ${updated}`);
  return { made, updated, skipped, stored };
}
