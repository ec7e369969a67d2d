import type { Person } from '#data';
import { $ } from '#kit';
import { aMe, curApp } from '../../shell/apps.ts';

/** Whose day the screens show: a head has one as well. */
export const eMe = (): Person => aMe(curApp());

/** Brings the part of a screen into view that somebody was led to. */
export const toPart = (part: string): void => $(`#phone [data-tab="${part}"]`)?.scrollIntoView();
