import { closeToast, type Piece, toast } from '#kit';
import type { Change, UpdateOptions } from '../descriptor/descriptor.ts';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { isEmpty } from '../fields/empty.ts';
import { isFixed } from '../fields/fixed.ts';
import { attempt } from './attempt.ts';
import { inOneGo } from './journal.ts';
import { idOf, xGet } from './lookup.ts';
import { xUpdate } from './operations.ts';
import { xEq } from './plain.ts';
import { followStatus } from './process.ts';
import { guard } from './rights.ts';
import { undoable, undoToast } from './undo.ts';

/** A record, and how it stood before one of its fields was changed and right after that. */
export interface Changed {
  r: Row;
  before: Row;
  after: Row;
  /** What has followed from its status may have to be taken back, too. */
  undo?: unknown;
}

/**
 * Takes back the change of a field, with what the type has worked out for it. What people have `entered` for it or since
 * then stays. Returns false when the record is gone, keeps the field by now, or has something newer in it.
 */
export function takeBack(type: string, key: string, { r, before, after, undo }: Changed, entered: Row = {}): boolean {
  const now = xGet(type, idOf(type, r));
  const f = ENT[type]!.F[key];
  if (!now || (f && isFixed(f, now)) || !xEq(now[key], after[key])) return false;
  const keys = Object.keys({ ...before, ...now }).filter((k) => isEmpty(entered[k]));
  const values = Object.fromEntries(keys.map((k) => [k, xEq(now[k], after[k]) ? before[k] : now[k]]));
  xUpdate(type, idOf(type, now), values, { exact: true });
  if (typeof undo === 'function') attempt(undo as () => void);
  return true;
}

/**
 * Like `xUpdate`, for what a person has entered, if they may change the record: a message says what has changed, until
 * Ctrl+Z takes it back.
 */
export function xEnter(
  type: string,
  id: unknown,
  values: Row,
  said: (changes: readonly Change[]) => Piece,
): Change[] | null {
  const r = xGet(type, id);
  if (!guard(type, 'edit', r)) return null;
  const before = structuredClone(r);
  const changes = xUpdate(type, id, values);
  if (r && before && changes?.length) {
    const message = toast(said(changes));
    const undo = followStatus(type, r, changes);
    const after = structuredClone(r);
    undoable(() => {
      if (message) closeToast(message);
      // Once the record has gone on by itself, something may rest on what was entered.
      if (xEq(r, after) && takeBack(type, changes[0].k, { r, before, after, undo }))
        toast('Изменения отменены', 'info');
      else toast('Уже не вернуть', 'warn');
    });
  }
  return changes;
}

/**
 * Like `xEnter`, for a field of many records and what goes with it. The audit log tells of them in one entry, and one undo
 * takes it back in all that still have it so. Returns how many have changed.
 */
export function xEnterAll(
  type: string,
  key: string,
  entries: Iterable<readonly [id: unknown, values: Row]>,
  said: (n: number) => Piece,
  { quiet = true, ...options }: UpdateOptions & { quiet?: boolean } = {},
): number {
  const changed: Changed[] = [];
  inOneGo(() => {
    for (const [id, values] of entries) {
      const r = xGet(type, id);
      const before = { ...r };
      const changes = xUpdate(type, id, values, options);
      if (!r || !changes?.length) continue;
      const undo = followStatus(type, r, changes, quiet);
      changed.push({ r, before, after: { ...r }, undo });
    }
  });
  const n = changed.length;
  if (n)
    undoToast(said(n), () => {
      let back = 0;
      inOneGo(() => {
        for (const change of changed) if (takeBack(type, key, change)) back++;
      });
      if (back === n) toast('Изменения отменены', 'info');
      else toast(`Отменено у ${back} из ${n}: остальные уже изменились`, 'warn');
    });
  return n;
}
