import { PER } from '#records';
import { MODS } from '#shell';

/** What concerns the holding and its data, not the partner who looks at the settings. */
const HOLDINGS = ['plan', 'trash', 'data'];

const settings = MODS.settings!;
const all = settings.tabs!;

Object.defineProperty(settings, 'tabs', {
  get: () => (PER()?.ext ? all.filter(([id]) => !HOLDINGS.includes(id)) : all),
});
