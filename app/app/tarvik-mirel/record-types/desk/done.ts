import type { DeskRequest } from '#data';
import { isThisMonth } from '../today.ts';

/** How many of the requests were done this month. */
export const doneThisMonth = (requests: readonly DeskRequest[]): number =>
  requests.filter(({ st, done }) => st === 'done' && isThisMonth(done)).length;
