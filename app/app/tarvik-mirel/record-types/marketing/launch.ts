import type { Campaign } from '#data';
import { xNotify, xSetStatus, xUpdate } from '#records';

const MODERATION = 4000;

/** Starts a campaign. A new one waits until the channel has looked it over, and stays where it is if it is taken back. */
export function launch(r: Campaign): void {
  const isNew = r.st === 'draft';
  xSetStatus('campaign', r.id, isNew ? 'mod' : 'run');
  if (!isNew) return;
  setTimeout(() => {
    if (r.st !== 'mod' || !xUpdate('campaign', r.id, { st: 'run' })) return;
    const t = `Кампания «${r.n}» прошла модерацию`;
    xNotify({ ic: 'megaphone', sev: 'ok', t, d: r.ch, route: 'marketing' });
  }, MODERATION);
}
