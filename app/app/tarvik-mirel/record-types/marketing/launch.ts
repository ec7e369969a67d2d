import type { Campaign } from '#data';
import { type Later, xNotify, xSetStatus, xUpdate } from '#records';

/** Starts a campaign, a new one by way of the channel's moderation. */
export const launch = ({ id, st }: Campaign): void => xSetStatus('campaign', id, st === 'draft' ? 'mod' : 'run');

/** The channel looks a campaign over and lets it run. */
export const moderation: Later<Campaign> = {
  ms: 4000,
  when: ({ st }) => st === 'mod',
  run({ id, n, ch }) {
    xUpdate('campaign', id, { st: 'run' });
    xNotify({ ic: 'megaphone', sev: 'ok', t: `Кампания «${n}» прошла модерацию`, d: ch, route: 'marketing' });
  },
};
