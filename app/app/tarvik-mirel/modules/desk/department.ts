import { type DeskRequest, openReq } from '#data';
import type { Markup } from '#kit';
import { xRows, xView } from '#records';

/** How many requests wait in a department. */
export const waitingIn = (dept: string): number => xRows('req').filter((r) => r.dept === dept && openReq(r)).length;

/** The requests to one department. New ones go there, too. */
export const requestsTo = (dept: string, createLbl?: string): Markup =>
  xView('req', { base: (r: DeskRequest) => r.dept === dept, preset: () => ({ dept }), createLbl });
