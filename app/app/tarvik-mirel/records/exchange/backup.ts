import { A, open } from '#kit';
import { persisted } from '../descriptor/registry.ts';
import { xGet } from '../engine/lookup.ts';
import { META, unkey } from '../engine/meta.ts';
import { can, seesNotes } from '../engine/rights.ts';
import { xRows } from '../engine/rows.ts';
import { trashed } from '../engine/trash.ts';
import { DB_VER } from '../storage/kept.ts';
import { fileStamp, saveFile } from './save-file.ts';
import { withoutSecrets } from './secrets.ts';

/** Whether the user may read what gathers around the record of such a key. */
function isOpen(key: string): boolean {
  const [type, id] = unkey(key);
  return seesNotes(type) && can(type, 'view', xGet(type, id));
}

/**
 * All records that the user may see, with their history, comments and the trash. Passwords and keys are not in it. Sections
 * that keep something of people's work beside the records add it.
 */
export const backedUp = open((): Record<string, unknown> => {
  // A whole record tells more than its screens do: a tender, for one, what others have offered.
  const types = persisted()
    .map(({ type }) => type)
    .filter(seesNotes);
  return {
    version: DB_VER,
    exported: new Date().toISOString(),
    data: Object.fromEntries(types.map((type) => [type, xRows(type).map((r) => withoutSecrets(type, r))])),
    meta: Object.fromEntries([...META].filter(([key]) => isOpen(key))),
    trash: trashed().map((entry) => ({ ...entry, r: withoutSecrets(entry.t, entry.r) })),
  };
});

A.xBackup = () => saveFile(`tarvik-mirel-backup-${fileStamp()}.json`, JSON.stringify(backedUp(), null, 1));
