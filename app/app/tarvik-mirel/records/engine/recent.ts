import { store } from '#kit';

/** Records that were opened last, newest first. */
export const RECENT: { t: string; id: string }[] = store.get('recent', []);

export function xRecent(t: string, id: string): void {
  const others = RECENT.filter((entry) => entry.t !== t || entry.id !== id);
  RECENT.splice(0, RECENT.length, { t, id }, ...others.slice(0, 11));
  store.set('recent', RECENT);
}
