import { type DBSchema, type IDBPDatabase, openDB } from 'idb';
import { DAY } from '#kit';
import { fillMeta, META } from '../../engine/meta.ts';
import { XS } from '../../engine/state.ts';
import { TRASH } from '../../engine/trash.ts';
import { DB } from '../../storage/database.ts';

// What is in the files that people attach. It has a storage of its own, since every start reads all of the other one.

interface Contents extends DBSchema {
  files: { key: string; value: { at: number; file: File } };
}

let opening: Promise<IDBPDatabase<Contents>> | undefined;

const database = (): Promise<IDBPDatabase<Contents>> => {
  opening ??= openDB<Contents>('kolmo.files', 1, { upgrade: (db) => void db.createObjectStore('files') });
  return opening;
};

/** Removes what no record has any more, nor the trash. For a day, people may undo that, or another window knows more. */
async function tidy(db: IDBPDatabase<Contents>): Promise<void> {
  if (!DB.isRead()) return;
  fillMeta();
  const all = [...META.values(), ...TRASH.map(({ m }) => m)].flatMap((m) => m?.f ?? []);
  const known = new Set(all.map(({ id }) => id));
  for (const id of await db.getAllKeys('files')) {
    const kept = !known.has(id) && (await db.get('files', id));
    if (kept && Date.now() - kept.at > DAY) await db.delete('files', id);
  }
}

/** Keeps a file between runs. Returns false when there is no room for it. */
export async function keepContent(id: string, file: File): Promise<boolean> {
  if (!XS.persist) return false;
  try {
    const db = await database();
    await tidy(db);
    await db.put('files', { at: Date.now(), file }, id);
    return true;
  } catch (error) {
    console.error('files', error);
    return false;
  }
}

export const keptContent = async (id: string): Promise<File | undefined> =>
  (await (await database()).get('files', id))?.file;

const forgetAll = async (): Promise<void> => (await database()).clear('files');

DB.reset.wrap((inner) => () => {
  inner();
  void forgetAll();
});
DB.off.wrap((inner) => () => {
  inner();
  void forgetAll();
});
