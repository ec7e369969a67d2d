import type { Person } from '#data';
import { $ } from '#kit';
import { aMe } from '../../shell/apps.ts';

/** Whose day the screens show. */
export const eMe = (): Person => aMe('employee');

/** Brings the part of a screen into view that somebody was led to. */
export const toPart = (part: string): void => $(`#phone [data-tab="${part}"]`)?.scrollIntoView();
