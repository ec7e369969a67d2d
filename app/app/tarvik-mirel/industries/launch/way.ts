import type { Data } from '#kit';
import { xModDenied } from '#records';
import { link } from '#shell';

/** The way to where something is done, for whoever may go there. */
export const wayTo = (route: string, tab?: string): Data | undefined =>
  xModDenied(route) ? undefined : link(route, tab);
