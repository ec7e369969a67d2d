import { store } from '#kit';
import { EVERYWHERE } from './templates.ts';

/** What the holding's own businesses of old have taken of trade and the state systems. */
const OWN: Record<string, string[] | undefined> = {
  retail: ['trade', 'whdocs', 'gov'],
  cafe: ['whdocs', 'gov'],
  logistics: ['whdocs', 'gov'],
};

/**
 * Businesses whose modules were stored before trade, the exchange, the state systems and the messenger came get them, too:
 * once, as people may take them away again.
 */
export function addLaterModules(): void {
  if (store.get('bm4', false)) return;
  const stored = store.get<Record<string, unknown>>('bizmods', {});
  const sets = Object.entries(stored).map(([biz, mods]) => [
    biz,
    Array.isArray(mods) ? [...new Set([...mods, ...(OWN[biz] ?? []), ...EVERYWHERE])] : mods,
  ]);
  if (sets.length) store.set('bizmods', Object.fromEntries(sets));
  store.set('bm4', true);
}
