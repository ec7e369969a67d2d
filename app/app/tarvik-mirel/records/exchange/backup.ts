import { A } from '#kit';
import { persisted } from '../descriptor/registry.ts';
import { META } from '../engine/meta.ts';
import { TRASH } from '../engine/trash.ts';
import { DB_VER } from '../storage/kept.ts';
import { fileStamp, saveFile } from './save-file.ts';
import { withoutSecrets } from './secrets.ts';

/** All records with their history, comments and the trash, as one file. Passwords and keys are not in it. */
A.xBackup = () => {
  const backup = {
    version: DB_VER,
    exported: new Date().toISOString(),
    data: Object.fromEntries(persisted().map(({ type, rows }) => [type, rows().map((r) => withoutSecrets(type, r))])),
    meta: Object.fromEntries(META),
    trash: TRASH.map((entry) => ({ ...entry, r: withoutSecrets(entry.t, entry.r) })),
  };
  return saveFile(`tarvik-mirel-backup-${fileStamp()}.json`, JSON.stringify(backup, null, 1));
};
