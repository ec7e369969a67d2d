import type { Data } from '#kit';
import { MODS } from './modules.ts';

/**
 * The action that opens a module, for a line or a card that leads there: `item(name, link('finance', 'banks'))`.
 * Nothing while there is no such module or tab, so that nothing on a screen leads nowhere.
 */
export function link(route: string, tab?: string): Data | undefined {
  const module = MODS[route];
  const there = tab ? module?.tabs.some(([id]) => id === tab) : module;
  return there ? { a: 'go', r: route, t: tab } : undefined;
}
