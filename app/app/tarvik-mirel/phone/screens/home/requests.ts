import type { Approval } from '#data';
import { html, type Markup, money } from '#kit';
import { can, xRows } from '#records';
import { mRow } from '../../shell/parts.ts';
import { toScreen } from '../../shell/screens.ts';

/** The requests on which the user may decide. */
export const toDecide = (): Approval[] => xRows('approval').filter((request) => can('approval', 'edit', request));

/** One of them, in a few words. It leads to the queue, where they are decided. */
export const requestRow = ({ t, who, sum }: Approval): Markup =>
  mRow({
    icon: 'wallet',
    tone: 'warn',
    title: t,
    sub: who,
    right: html`<b class="num">${money(sum)}</b>`,
    use: toScreen('approvals'),
  });
