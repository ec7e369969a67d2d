import { freshId } from '../engine/ids.ts';
import { DB_VER, type Kept } from './kept.ts';
import { type Packed, pack, unpack } from './pack.ts';

// The browser's small storage. What is written there when the page goes away is there at the next start, but it
// holds little, and every start reads all of it. So it has only what hasn't reached the large one.

const PREFIX = `kolmo.left.${DB_VER}.`;

/** Windows that close together don't write over each other. */
const OWN = freshId(PREFIX);

/** The texts that other windows have left, as they were read here. */
const found = new Map<string, string>();

/** Changes and, if there was one, that which has erased everything before it. */
interface Left {
  changes: readonly Kept[];
  erased: number;
}

export const leave = ({ changes, erased }: Left): void =>
  localStorage.setItem(OWN, JSON.stringify({ erased, changes: pack(changes) }));

const allLeft = (): [key: string, text: string][] =>
  Object.entries(localStorage).filter(([key]) => key.startsWith(PREFIX));

/** What windows have left. */
export const findLeft = (): Left[] =>
  allLeft().flatMap(([key, text]) => {
    try {
      const { erased, changes }: { erased: number; changes: Packed } = JSON.parse(text);
      seeTo(key, text);
      return { erased, changes: unpack<Kept>(changes) };
    } catch (error) {
      console.error('db', error);
      return [];
    }
  });

/** Has a text removed as soon as all that it says is in the large storage. */
export const seeTo = (key: string, text: string): void => void found.set(key, text);

/** Removes what is in the large storage by now. A window that still works may have left more meanwhile. */
export function removeLeft(): void {
  localStorage.removeItem(OWN);
  for (const [key, text] of found) if (localStorage.getItem(key) === text) localStorage.removeItem(key);
  found.clear();
}

export function removeAllLeft(): void {
  for (const [key] of [...allLeft(), ...found]) localStorage.removeItem(key);
}

export const leftSize = (): number => allLeft().reduce((size, [, text]) => size + text.length, 0);
