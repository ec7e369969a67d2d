import type { Campaign } from '#data';
import { toast } from '#kit';
import { type Later, xForm, xNotify, xSetStatus, xUpdate } from '#records';
import { isOver } from '../today.ts';

/** Starts a campaign, a new one by way of the channel's moderation. */
export function launch({ id, st, end }: Campaign): void {
  if (isOver(end))
    toast('Срок кампании прошёл, укажите новое окончание', 'warn', {
      label: 'Изменить',
      fn: () => xForm('campaign', id, { focus: 'end' }),
    });
  else xSetStatus('campaign', id, st === 'draft' ? 'mod' : 'run');
}

/** The channel looks a campaign over and lets it run. */
export const moderation: Later<Campaign> = {
  ms: 4000,
  when: ({ st }) => st === 'mod',
  run({ id, n, ch }) {
    xUpdate('campaign', id, { st: 'run' });
    xNotify({ ic: 'megaphone', sev: 'ok', t: `Кампания «${n}» прошла модерацию`, d: ch, route: 'marketing' });
  },
};
