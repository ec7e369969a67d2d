/*
 * Keeps a list of opened records in memory and in the store, under a key per user.
 */
import { eachUser, refill, store, userId } from '#kit';

/** Records that the user has opened last, newest first. */
export const RECENT: { t: string; id: string }[] = [];

const key = (): string => (userId ? `recent.${userId}` : 'recent');

eachUser(() => refill(RECENT, store.get<typeof RECENT>(key(), [])));

export function xRecent(t: string, id: string): void {
  const others = RECENT.filter((entry) => entry.t !== t || entry.id !== id);
  // A reopened record moves to the front instead of appearing twice; eleven others at most make
  // twelve.
  refill(RECENT, [{ t, id }, ...others.slice(0, 11)]);
  store.set(key(), RECENT);
}
