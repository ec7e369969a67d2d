import type { Change } from '../descriptor/descriptor.ts';
import { DB } from '../storage/database.ts';
import { xRedraw } from './redraw.ts';

/**
 * Says that a record has changed, come or gone: it is saved, and the page shows it.
 * The engine's operations do so by themselves; whoever changes a record by hand calls this, once.
 */
export function xChanged(type: string, id: unknown, fields?: readonly string[]): void {
  DB.save(type, id, fields);
  xRedraw(type, id);
}

/** What a record was like before changes, for what counts it anew. */
export const asBefore = <R extends object>(r: R, changes: readonly Change[]): R => ({
  ...r,
  ...Object.fromEntries(changes.map(({ k, from }) => [k, from])),
});

/** Whether one of these fields is among the changes. */
export const isChanged = (changes: readonly Change[], ...keys: string[]): boolean =>
  changes.some(({ k }) => keys.includes(k));
