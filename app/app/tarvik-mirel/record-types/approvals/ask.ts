import { APPROVALS, type Approval } from '#data';
import { xCreate, xDelete, xRestore, xUpdate } from '#records';

/** Asks for a decision about a record. A request that still waits for the same one takes over what is new. */
export function askFor(about: string, asked: Omit<Approval, 'id' | 'about'>): void {
  const waiting = APPROVALS.find((request) => request.about === about);
  if (waiting) xUpdate('approval', waiting.id, asked);
  else xCreate('approval', { ...asked, about }, { silent: true });
}

/** Takes a request back that has become pointless. Returns what asks again, unless none was waiting. */
export function unask(about: string): (() => void) | undefined {
  const waiting = APPROVALS.find((request) => request.about === about);
  if (!waiting) return;
  const [tid] = xDelete('approval', waiting.id, { quiet: true, spare: true });
  return () => void xRestore(tid, true);
}

/** What asks again for a record that comes back from the trash while the window is open. */
const withdrawn = new WeakMap<object, () => void>();

/** Nobody decides about a record that is in the trash. */
export function unaskDeleted(r: { id: string }): void {
  const askAgain = unask(r.id);
  if (askAgain) withdrawn.set(r, askAgain);
}

export function askRestored(r: object): void {
  withdrawn.get(r)?.();
  withdrawn.delete(r);
}
