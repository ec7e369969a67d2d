import { ME } from '#data';
import { DB } from '../storage/database.ts';
import { type HistoryEntry, xMeta } from './meta.ts';

/**
 * Adds to a record's history what was done, in words or as an entry. The author is the current user unless the entry
 * names another.
 */
export function xLog(type: string, id: unknown, entry: string | (Omit<HistoryEntry, 'at'> & { at?: number })): void {
  const { h } = xMeta(type, id);
  const told = typeof entry === 'string' ? ({ k: 'act', text: entry } as const) : entry;
  h.unshift({ who: ME.name, at: Date.now(), ...told });
  h.length = Math.min(h.length, 200);
  DB.save(type, id);
}

/** Whether a record's history says so, since a moment or at all. */
export const isLogged = (type: string, id: unknown, text: string, since = 0): boolean =>
  xMeta(type, id).h.some((entry) => entry.text === text && entry.at >= since);
