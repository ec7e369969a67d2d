import { APPR_LOG, APPROVALS, type Approval } from '#data';
import { inTrash, xCreate, xDelete, xRestore, xUpdate } from '#records';

/** The request that waits for a decision about a record. */
export const waitingFor = (id: string): Approval | undefined => APPROVALS.find(({ about }) => about === id);

/** Whether the last word about a record was a yes, to no less than that sum. While it waits for another one, it has none. */
export function isApproved(about: string, sum: number): boolean {
  const last = APPR_LOG.find((decision) => decision.about === about);
  return !waitingFor(about) && last?.dec === 'ok' && last.sum >= sum;
}

/** Asks for a decision about a record. A request that still waits for the same one takes over what is new. */
export function askFor(about: string, asked: Omit<Approval, 'id' | 'about'>): void {
  const waiting = waitingFor(about);
  if (waiting) xUpdate('approval', waiting.id, asked);
  else xCreate('approval', { ...asked, about }, { quiet: true });
}

/** A request comes back from the trash or, where that was full, is made anew. */
function askAgain(request: Approval, about: string): void {
  const entry = inTrash('approval', request.id);
  if (!entry || !xRestore(entry.tid, true)) askFor(about, request);
}

/** Takes a request back that has become pointless. Returns what asks again, unless none was waiting. */
export function unask(about: string): (() => void) | undefined {
  const waiting = waitingFor(about);
  if (!waiting) return;
  xDelete('approval', waiting.id, { quiet: true, spare: true });
  return () => askAgain(waiting, about);
}

/** Nobody decides about a record that is in the trash. It keeps what to ask again once it is back. */
export function unaskDeleted(r: { id: string; asked?: Approval }): void {
  r.asked = waitingFor(r.id);
  unask(r.id);
}

export function askRestored(r: { id: string; asked?: Approval }): void {
  if (r.asked) askAgain(r.asked, r.id);
  delete r.asked;
}
