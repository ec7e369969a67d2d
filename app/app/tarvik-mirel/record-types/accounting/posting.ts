import type { JournalEntry } from '#data';
import { xCreate, xGet, xUpdate } from '#records';

/** Books what a document, a reversal or a bank line has led to: an entry that is posted at once, without an event. */
export const post = (entry: Omit<JournalEntry, 'id' | 'st'>): JournalEntry =>
  xCreate('jentry', { ...entry, st: 'posted' }, { silent: true });

/** Whether the entry of a document is in the books. It then takes on the day and the sum that the document has now. */
export function repost(entry: string | undefined, now: Partial<Pick<JournalEntry, 'date' | 'sum'>>): boolean {
  const known = xGet('jentry', entry);
  if (known?.st !== 'posted') return false;
  xUpdate('jentry', known.id, now);
  return true;
}
