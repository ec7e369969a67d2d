import { store } from '#kit';

/** What the holding's own businesses of old have taken of the modules that came later. All others exchange with 1С alone. */
const OWN: Record<string, string | undefined> = {
  retail: 'trade whdocs onec gov',
  cafe: 'whdocs onec gov',
  logistics: 'whdocs onec gov',
};

const later = (biz: string): string[] => `${OWN[biz] ?? 'onec'} chat flows`.split(' ');

/**
 * Businesses whose modules were stored before trade, the exchange, the state systems and the messenger came get them, too:
 * once, as people may take them away again.
 */
export function addLaterModules(): void {
  if (store.get('bm4', false)) return;
  const stored = store.get<Record<string, unknown>>('bizmods', {});
  const sets = Object.entries(stored).map(([biz, mods]) => [
    biz,
    Array.isArray(mods) ? [...new Set([...mods, ...later(biz)])] : mods,
  ]);
  if (sets.length) store.set('bizmods', Object.fromEntries(sets));
  store.set('bm4', true);
}
