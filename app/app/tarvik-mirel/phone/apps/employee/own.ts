import type { Person } from '#data';
import { $ } from '#kit';
import { aMe, curApp } from '../../shell/apps.ts';

/** Whose day the screens show: a head has one as well. */
export const eMe = (): Person => aMe(curApp());

/** Brings the part of a screen into view that somebody was led to. Who comes back finds the screen as it was left. */
export function toPart(part: string): void {
  const el = $(`#phone [data-tab="${part}"]`);
  if (!el?.closest('.m-body')?.scrollTop) el?.scrollIntoView();
}
