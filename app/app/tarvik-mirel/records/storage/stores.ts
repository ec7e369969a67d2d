import { readFormer } from './former.ts';
import { type Kept, nextChange, noteChange, storedAs } from './kept.ts';
import { largeSize, largeSizes, readLarge, writeLarge } from './large.ts';
import { findLeft, leave, leftSize, removeAllLeft, removeLeft } from './small.ts';
import { tellOthers } from './windows.ts';

// What is kept goes to the large storage. What it hasn't taken yet goes to the small one, when the page goes away or the
// large one is blocked by another window or a virus scanner.

const PATIENCE = 1000;
const RETRY = 3000;

/** What the large storage doesn't have yet, by the names under which it is kept. */
const waiting = new Map<string | number, Kept>();
/** The change that has erased everything before it, until the large storage knows. */
let erased = 0;
let writing: Promise<boolean> | undefined;
/** Comes when the large storage refuses to take more. */
let refuse: (safe: false) => void;
let refusal: Promise<false>;
const expectRefusal = (): void => {
  refusal = new Promise((resolve) => {
    refuse = resolve;
  });
};
expectRefusal();

export const pause = (ms: number): Promise<void> => new Promise((resolve) => setTimeout(resolve, ms));

/** Nothing is written before everything was read, so that what belongs together comes together in the tables. */
let isOpen = false;
let allowWriting: () => void;
const isReadable = new Promise<void>((resolve) => {
  allowWriting = resolve;
});

const isDone = (): boolean => !waiting.size && !erased;

export function toStore(changes: Iterable<Kept>): void {
  for (const e of changes) waiting.set(storedAs(e), e);
}

/** Erases all that is kept. Only what comes from now on is kept again. */
export function erase(): void {
  waiting.clear();
  removeAllLeft();
  erased = nextChange();
}

/** More records never fit into the small storage, and trying would hold up the page. */
const TOO_MANY = 30_000;

/** Puts what still waits into the small storage, at once. Returns false when it doesn't fit there. */
export function leaveRest(): boolean {
  if (isDone()) return true;
  if (waiting.size > TOO_MANY) return false;
  try {
    leave({ changes: [...waiting.values()], erased });
    return true;
  } catch (error) {
    console.error('db', error);
    return false;
  }
}

/** Works until the large storage has everything. */
async function write(): Promise<boolean> {
  await isReadable;
  while (!isDone()) {
    const [changes, since] = [[...waiting.values()], erased];
    try {
      await writeLarge(changes, since);
      for (const e of changes) if (waiting.get(storedAs(e)) === e) waiting.delete(storedAs(e));
      if (erased === since) erased = 0;
      tellOthers({ sizes: largeSizes() });
    } catch (error) {
      console.error('db', error);
      refuse(false);
      await pause(RETRY);
      expectRefusal();
    }
  }
  removeLeft();
  writing = undefined;
  return true;
}

/** Returns, as soon as that is known, whether everything is safe in one of the storages. */
export async function writeAll(): Promise<boolean> {
  if (isDone()) {
    // A text in which nothing was new has been seen to as well.
    removeLeft();
    return true;
  }
  writing ??= write();
  const isWritten = await Promise.race([writing, pause(PATIENCE)]);
  // What is too much for the small storage isn't lost as long as the large one doesn't refuse it.
  if (isWritten || leaveRest()) return true;
  return isOpen && Promise.race([writing, refusal, pause(30_000).then(() => false)]);
}

/** What stands in the small storage: what earlier windows could only leave there, and the document of former versions. */
export function readRest(): Kept[] {
  const left = findLeft();
  erased = Math.max(erased, ...left.map((one) => one.erased));
  // What changes from now on is later than that, also when the clock has been set back.
  noteChange(erased);
  const changes = [...readFormer(), ...left.flatMap((one) => one.changes)].filter(({ n }) => n > erased);
  toStore(changes);
  return changes;
}

/** What the large storage has, as soon as it can be read. */
export async function readStored(): ReturnType<typeof readLarge> {
  for (;;)
    try {
      const stored = await readLarge();
      noteChange(stored.erased);
      isOpen = true;
      allowWriting();
      return erased > stored.erased ? { kept: [], erased } : stored;
    } catch (error) {
      console.error('db', error);
      await pause(RETRY);
    }
}

/** How many characters are kept. */
export const storedSize = (): number => largeSize() + leftSize();
