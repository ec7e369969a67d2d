import { APPROVALS, type Approval } from '#data';
import { xCreate, xUpdate } from '#records';

/** Asks for a decision about a record. A request that still waits for the same one takes over what is new. */
export function askFor(about: string, asked: Omit<Approval, 'id' | 'about'>): void {
  const waiting = APPROVALS.find((request) => request.about === about);
  if (waiting) xUpdate('approval', waiting.id, asked);
  else xCreate('approval', { ...asked, about }, { silent: true });
}
