import { freshId } from '../engine/ids.ts';
import type { Kept } from './kept.ts';
import { type Packed, pack, unpack } from './pack.ts';

// The browser's small storage. What is written there when the page goes away is there at the next start, but it
// holds little, and every start reads all of it. So it has only what hasn't reached the large one.

const PREFIX = 'kolmo.left.';

/** Windows that close together don't write over each other. */
const OWN = freshId(PREFIX);

/** The keys of the texts that this window sees to: its own, and those that earlier ones have left. */
const keys = new Set([OWN]);

const allLeft = (): string[] => Object.keys(localStorage).filter((key) => key.startsWith(PREFIX));

/** Changes and, if there was one, that which has erased everything before it. */
interface Left {
  changes: readonly Kept[];
  erased: number;
}

export const leave = ({ changes, erased }: Left): void =>
  localStorage.setItem(OWN, JSON.stringify({ erased, changes: pack(changes) }));

export const findLeft = (): Left[] =>
  allLeft().map((key) => {
    keys.add(key);
    const { erased, changes }: { erased: number; changes: Packed } = JSON.parse(localStorage.getItem(key)!);
    return { erased, changes: unpack(changes) };
  });

/** Removes what is in the large storage by now, or all that any window has left. */
export function removeLeft(all = false): void {
  for (const key of all ? allLeft() : keys) localStorage.removeItem(key);
}

/** Has another text removed as soon as everything is in the large storage. */
export const removeLater = (key: string): void => void keys.add(key);

export const leftSize = (): number => allLeft().reduce((size, key) => size + localStorage.getItem(key)!.length, 0);
