import type { Biz } from '#data';
import { type Markup, ring } from '#kit';

/** Whether there is something to judge a business by: people and revenue. */
export const hasResults = ({ staff, rev }: Biz): boolean => staff > 0 && rev > 0;

/** The health of a business as a ring; a dash until there is any. */
export const health = (biz: Biz, ...size: [diameter?: number, stroke?: number]): Markup | string =>
  hasResults(biz) ? ring(biz.health, ...size) : '—';
