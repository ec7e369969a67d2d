import type { Ticket } from '#data';
import { S } from '#kit';
import '#record-types/support/talk.ts';
import { xRows } from '#records';

export const inFolder = ({ st }: Ticket): boolean => S.tktF === 'all' || st === S.tktF;

/** The ticket whose conversation is open: the chosen one, or the first when that is gone. */
export function openTicket(): Ticket | undefined {
  const all = xRows('ticket');
  const r = all.find(({ id }) => id === S.tkt) ?? all[0];
  // So that it stays when another one becomes the first.
  if (r) S.tkt = r.id;
  return r;
}
