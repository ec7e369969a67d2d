import { vi } from 'vitest';

// The page with every section in its order, as users get it, but without what only costs time here: its clocks
// stand still, so that nothing changes while a test looks, and it has no styles, since no test measures anything.
// A business has taken the modules of all industries, so that there is something to see in them.
vi.useFakeTimers({ toFake: ['setInterval'] });
document.body.innerHTML = '<div id="app"></div>';
await (await import('#page.ts')).whole;
for (const sheet of document.styleSheets) sheet.disabled = true;
const { BIZ_MODS, bizModsSave } = await import('#industries/sets/module-sets.ts');
const { VMODS } = await import('#industries/engine/registry.ts');
BIZ_MODS.media!.push(...Object.keys(VMODS));
bizModsSave();
