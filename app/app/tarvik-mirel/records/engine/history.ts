import { ME } from '#data';
import { open } from '#kit';
import { DB } from '../storage/database.ts';
import { type HistoryEntry, xMeta } from './meta.ts';

type Entry = Omit<HistoryEntry, 'at'> & { at?: number };

/** What is added to the name of a user who acts under another's name or on another's behalf. */
export const actsAs = open((): string | undefined => undefined);

/** Adds an entry to the history of a record that is about to be saved. */
export function addToHistory(type: string, id: unknown, entry: Entry): void {
  const { h } = xMeta(type, id);
  const line = { who: ME.name, at: Date.now(), ...entry };
  h.unshift(line.who === ME.name ? { ...line, as: actsAs() } : line);
  h.length = Math.min(h.length, 200);
}

/**
 * Adds to a record's history what was done, in words or as an entry. The author is the current user unless the entry
 * names another.
 */
export function xLog(type: string, id: unknown, entry: string | Entry): void {
  addToHistory(type, id, typeof entry === 'string' ? { k: 'act', text: entry } : entry);
  DB.save(type, id);
}

/** Whether a record's history says so, since a moment or at all. */
export const isLogged = (type: string, id: unknown, text: string, since = 0): boolean =>
  xMeta(type, id).h.some((entry) => entry.text === text && entry.at >= since);
