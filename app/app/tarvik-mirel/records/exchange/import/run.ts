import { refill, toast } from '#kit';
import type { Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { xAudit } from '../../engine/journal.ts';
import { idOf } from '../../engine/lookup.ts';
import { xCreate, xUpdate } from '../../engine/operations.ts';
import { DB } from '../../storage/database.ts';
import type { ImportRow, OnTwin } from './read-rows.ts';
import type { ImportResult } from './wizard.ts';

/** Writes the rows that nothing is wrong with. New records stand in the order of the file. */
export async function importRows(type: string, rows: readonly ImportRow[], onTwin: OnTwin): Promise<ImportResult> {
  const d = ENT[type]!;
  const made = new Set<Row>();
  let updated = 0;
  let skipped = 0;
  for (const { values, twin, wrong } of rows) {
    // At the end of a long table, a record is put in its place much faster.
    const options = { src: 'import', end: true } as const;
    try {
      if (wrong.length || (twin && onTwin === 'skip')) skipped++;
      else if (twin && onTwin === 'update') {
        xUpdate(type, idOf(type, twin), values, options);
        updated++;
      } else made.add(xCreate(type, values, { ...options, silent: true }));
    } catch (error) {
      console.error('import', error);
      wrong.push('не удалось сохранить');
      skipped++;
    }
  }
  if (!d.append) refill(d.rows(), [...made, ...d.rows().filter((r) => !made.has(r))]);
  xAudit(`Импортировал ${d.many.toLowerCase()}`, `создано ${made.size}, обновлено ${updated}, пропущено ${skipped}`);
  const stored = await DB.flush();
  if (stored) toast(`Импорт: создано ${made.size}, обновлено ${updated}`);
  return { made: [...made].map((r) => idOf(type, r)), updated, skipped, stored };
}
