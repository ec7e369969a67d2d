import { mkey } from '../engine/meta.ts';
import { DB } from './database.ts';
import { BESIDE, KEPT } from './kept.ts';

/**
 * What people make of things of which there are many, such as messages: kept between runs, each by itself. So windows that
 * write at the same time lose nothing of each other, and a change takes as long with thousands of them as with a few.
 * Read all of them in `whenLoaded`. Null stands for one that is gone.
 */
export function keptItems<T extends object>(kind: string) {
  const start = `${kind}/`;
  return {
    all: (): [id: string, change: Partial<T> | null][] =>
      [...KEPT.values()].flatMap(({ t, id, r }) =>
        t === BESIDE && r && id.startsWith(start) ? [[id.slice(start.length), r.value as Partial<T> | null]] : [],
      ),
    /** Adds to what is kept of one. */
    change(id: string, change: Partial<T> | null): void {
      const before = KEPT.get(mkey(BESIDE, start + id))?.r?.value as Partial<T> | undefined;
      DB.saveValue(start + id, change && { ...before, ...change });
    },
  };
}
