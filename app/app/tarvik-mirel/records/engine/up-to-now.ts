import type { Change } from '../descriptor/descriptor.ts';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { attempt } from './attempt.ts';
import { xEq } from './plain.ts';

/** Brings a record up to the day and the hour, as its type says (`now`). Returns what that has changed. */
export function upToNow(type: string, r: Row): Change[] {
  const values = attempt(() => ENT[type]!.now?.(r)) ?? {};
  const changes = Object.entries(values).flatMap(([k, to]): Change[] => (xEq(r[k], to) ? [] : [{ k, from: r[k], to }]));
  for (const { k, to } of changes) r[k] = to;
  return changes;
}

/** Works out a record that is about to be saved. What follows for it is told with the `changes` of the person. */
export function workOut(type: string, r: Row, mode: 'create' | 'update', changes: Change[]): void {
  ENT[type]!.prep?.(r, mode, changes);
  for (const change of upToNow(type, r)) {
    const same = changes.find(({ k }) => k === change.k);
    if (same) same.to = change.to;
    else changes.push(change);
  }
}
