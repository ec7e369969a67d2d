import { bringLate, S, startTheme } from '#kit';
import { uxApply } from './access/settings.ts';
import { renderApp } from './app.ts';
import { engine } from './engine.ts';
import { watchIdle } from './idle-lock/idle.ts';
import { firstEvents } from './live/first-events.ts';
import { liveTick } from './live/tick.ts';
import { MODS } from './router/modules.ts';

/** Reads an address: `#crm.deals~deal:D-1042` is a module, its tab, and a record to open there. */
export function readHash(hash: string): { route: string; tab: string | null; record?: [type: string, id: string] } {
  let text = '';
  try {
    text = decodeURIComponent(hash.replace(/^#/, ''));
  } catch {}
  const [, route, tab, type, id] = /^([^.~]*)(?:\.([^~]*))?(?:~([^:]*):(.*))?/s.exec(text)!;
  return { route, tab: tab || null, record: type && id ? [type, id] : undefined };
}

/** Starts the page, once, after every section has registered. */
export async function boot(): Promise<void> {
  try {
    await engine.now?.load();
  } catch (error) {
    console.error('db', error);
  }
  firstEvents();
  startTheme();
  uxApply();
  document.body.classList.toggle('compact', S.density === 'compact');
  const { route, tab, record } = readHash(location.hash);
  if (MODS[route]) Object.assign(S, { route, tab });
  // All other screens than the first are drawn with what comes late.
  if (S.route !== 'dashboard') void bringLate();
  renderApp();
  setInterval(liveTick, 1600);
  watchIdle();
  if (record) setTimeout(() => engine.now?.openRecord(...record), 80);
}
