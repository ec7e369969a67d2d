import type { JournalEntry } from '#data';
import { xCreate } from '#records';

/** The most characters that an entry says of itself. */
export const LONGEST = 200;

/** Books what a document, a reversal or a bank line has led to: an entry that is posted at once, without an event. */
export const post = (entry: Omit<JournalEntry, 'id' | 'st'>): JournalEntry =>
  xCreate('jentry', { ...entry, desc: entry.desc.slice(0, LONGEST), st: 'posted' }, { silent: true });
