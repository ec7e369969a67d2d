import { type IDBPDatabase, openDB } from 'idb';
import { DAY, groupBy, hashStr, sum } from '#kit';
import { DB_VER, type Kept, later, storedAs } from './kept.ts';
import { pack, unpack } from './pack.ts';

// The browser's large storage. All that is kept stands there in a few texts, since many small ones take much longer to
// read.

/** So few that all are read at once, and so many that a change writes little. */
const TEXTS = 29;

/** The key of the number of the change that has erased everything before it. */
const ERASED = 'erased';

/** How many characters each text has. */
const sizes = new Map<number, number>();
export const largeSize = (): number => sum([...sizes.values()]);

export const largeSizes = (): [number, number][] => [...sizes];

/** Takes over what another window has measured. */
export function noteSizes(measured: [number, number][]): void {
  sizes.clear();
  for (const [n, size] of measured) sizes.set(n, size);
}

let opening: Promise<IDBPDatabase> | undefined;

const forget = () => {
  opening = undefined;
};

function database(): Promise<IDBPDatabase> {
  opening ??= openDB(`kolmo.db.${DB_VER}`, 1, {
    upgrade: (db) => void db.createObjectStore('texts'),
    terminated: forget,
  });
  opening.catch(forget);
  return opening;
}

const read = (text: string): Kept[] => unpack(JSON.parse(text));

/** All that is kept, and the change with which everything before was erased. */
export async function readLarge(): Promise<{ kept: Kept[]; erased: number }> {
  const { store } = (await database()).transaction('texts');
  const numbers = IDBKeyRange.bound(0, TEXTS);
  const [keys, texts, erased = 0]: [IDBValidKey[], string[], number?] = await Promise.all([
    store.getAllKeys(numbers),
    store.getAll(numbers),
    store.get(ERASED),
  ]);
  keys.forEach((n, i) => {
    sizes.set(Number(n), texts[i].length);
  });
  return { kept: texts.flatMap(read), erased };
}

/** A created record that is gone for good is remembered for a day, in case another window still has it. */
const isNeeded = ({ r, u, at }: Kept): boolean => !!r || !u || Date.now() - at < DAY;

/** Writes what has changed, to the disk itself. With `erased`, nothing older than that stays. */
export async function writeLarge(changes: readonly Kept[], erased: number): Promise<void> {
  const tx = (await database()).transaction('texts', 'readwrite', { durability: 'strict' });
  const before: number = (await tx.store.get(ERASED)) ?? 0;
  if (erased > before) {
    tx.store.clear();
    tx.store.put(erased, ERASED);
    sizes.clear();
  }
  const change = async (n: number, entries: Kept[]) => {
    // Another window may have written there, too.
    const text: string | undefined = await tx.store.get(n);
    const all = new Map((text ? read(text) : []).map((e) => [storedAs(e), e]));
    for (const e of entries) all.set(storedAs(e), later(all.get(storedAs(e)), e));
    const next = JSON.stringify(pack([...all.values()].filter(isNeeded)));
    sizes.set(n, next.length);
    await tx.store.put(next, n);
  };
  const valid = changes.filter(({ n }) => n > Math.max(erased, before));
  const texts = groupBy(valid, (e) => hashStr(String(storedAs(e))) % TEXTS);
  await Promise.all([...[...texts].map(([n, entries]) => change(n, entries)), tx.done]);
}
