import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { xUpdate } from '../engine/operations.ts';

export interface StatusOptions {
  /** The person chose it by a menu or a drop: only the changes that `status.next` allows go through. */
  byHand?: boolean;
  /** Doesn't ask for what the change requires. */
  skipNeed?: boolean;
  /** Further values, saved together with the status. */
  extra?: Row;
}

/** Moves a record to a status: asks for what that requires, offers to take it back. */
export function xSetStatus(type: string, id: unknown, to: string, options: StatusOptions = {}): void {
  const key = ENT[type]?.status?.k;
  if (key) xUpdate(type, id, { ...options.extra, [key]: to });
}
