import { TAX } from '#data';
import { type Piece, type ToastKind, toast } from '#kit';
import type { Change, CreateOptions, UpdateOptions } from '../../descriptor/descriptor.ts';
import type { Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { isEmpty } from '../../fields/empty.ts';
import { isFixed } from '../../fields/fixed.ts';
import { guard } from '../allow.ts';
import { attempt } from '../attempt.ts';
import { addedTo } from '../figures/sums.ts';
import { inOneGo } from '../journal.ts';
import { idOf, xGet } from '../lookup.ts';
import { xEq } from '../plain.ts';
import { byItself, undoNote, undoToast } from '../undo.ts';
import { xCreate } from './create.ts';
import { xUpdate } from './update.ts';

// Whatever a person changes goes this way, by a form, a cell, a status or many at once. One undo takes back the change and
// what has followed from it.

/** What a person has changed of a record. */
export interface Entered {
  changes: readonly Change[];
  /** Nothing has happened to the record since. */
  isLast(): boolean;
  /** Whether the change of a field can be taken back: the record still has it so, and doesn't keep it by now. */
  canTakeBack(key: string): boolean;
  /**
   * Takes back the change of a field, with what the type has worked out for it and what has followed. What people have
   * `answered` for it where nothing stood before stays, and so does what others have entered or added since then. Returns
   * whether that was possible.
   */
  takeBack(key: string, answered?: Row): boolean;
}

interface EnterOptions extends UpdateOptions {
  /** Says what has changed, before anything follows from that. */
  said?(entered: Entered): void;
}

/** Creates a record as a person wants it. */
export function enterNew(type: string, values: Row, options: CreateOptions, said: (r: Row) => void): Row {
  const r = xCreate(type, values, options);
  said(r);
  const { status } = ENT[type]!;
  if (status) followStatus(type, r, [{ k: status.k, from: '', to: r[status.k] }]);
  return r;
}

/** Changes a record as a person wants it. Returns null when that can't be, and tells why. */
export function enter(type: string, id: unknown, values: Row, { said, ...options }: EnterOptions = {}): Entered | null {
  const r = xGet(type, id);
  const before = structuredClone(r);
  const changes = xUpdate(type, id, values, options);
  if (!r || !before || !changes) return null;
  let after = r;
  let undo: unknown;
  const stillSo = (key: string): Row | undefined => {
    const now = xGet(type, idOf(type, r));
    const f = ENT[type]!.F[key];
    return now && !(f && isFixed(f, now)) && xEq(now[key], after[key]) ? now : undefined;
  };
  const entered: Entered = {
    changes,
    isLast: () => xEq(r, after),
    canTakeBack: (key) => !!stillSo(key),
    takeBack(key, answered = {}) {
      const now = stillSo(key);
      if (!now || !xUpdate(type, idOf(type, now), without(now, before, after, answered), { exact: true })) return false;
      if (typeof undo === 'function') attempt(undo as () => void);
      return true;
    },
  };
  if (!changes.length) return entered;
  said?.(entered);
  undo = followStatus(type, r, changes, options.quiet);
  after = structuredClone(r);
  return entered;
}

/** Runs what follows from a new status. Returns what the type has said about taking that back. */
function followStatus(type: string, r: Row, changes: readonly Change[], quiet?: boolean): unknown {
  const { status } = ENT[type]!;
  const change = changes.find(({ k }) => k === status?.k);
  if (change && status?.after)
    return byItself(() => attempt(() => status.after!(r, String(change.to), String(change.from ?? ''), quiet)));
}

/**
 * The values of a record without the change that has led from `before` to `after`. What has changed or been `answered` since
 * then stays.
 */
function without(now: Row, before: Row, after: Row, answered: Row): Row {
  const keys = Object.keys({ ...before, ...now }).filter((k) => isEmpty(answered[k]) || !isEmpty(before[k]));
  return Object.fromEntries(keys.map((k) => [k, xEq(now[k], after[k]) ? before[k] : since(now, k, before, after)]));
}

/** What a field keeps that has changed since: of a figure, all but what the change taken back has made of it. */
function since(now: Row, k: string, before: Row, after: Row): unknown {
  const figure = (r: Row) => Number(r[k] ?? 0);
  return k in addedTo(now) ? TAX.r2(figure(now) - figure(after) + figure(before)) : now[k];
}

/** Changes a record, if the person may: a message says what has changed, and it can be taken back. */
export function xEnter(
  type: string,
  id: unknown,
  values: Row,
  said: (changes: readonly Change[]) => Piece,
  kind?: ToastKind,
): readonly Change[] | undefined {
  if (!guard(type, 'edit', xGet(type, id))) return;
  const entered = enter(type, id, values, {
    said({ changes, isLast, takeBack }) {
      const back = () => {
        // Once the record has gone on by itself, something may rest on what was entered.
        if (isLast() && takeBack(changes[0].k)) toast('Изменения отменены', 'info');
        else toast('Уже не вернуть', 'warn');
      };
      undoNote(said(changes), back, kind, isLast);
    },
  });
  return entered?.changes;
}

/**
 * Changes a field of many records, and what goes with it. The audit log tells of them in one entry, and one undo takes it
 * back in all that still have it so. Returns how many have changed.
 */
export function xEnterAll(
  type: string,
  key: string,
  entries: Iterable<readonly [id: unknown, values: Row]>,
  said: (n: number) => Piece,
  options: UpdateOptions = {},
): number {
  const all: Entered[] = [];
  inOneGo(() => {
    for (const [id, values] of entries) {
      const entered = enter(type, id, values, { quiet: true, ...options });
      if (entered?.changes.length) all.push(entered);
    }
  });
  const n = all.length;
  if (n)
    undoToast(said(n), () => {
      let back = 0;
      inOneGo(() => {
        for (const entered of all) if (entered.takeBack(key)) back++;
      });
      if (back === n) toast('Изменения отменены', 'info');
      else toast(`Отменено у ${back} из ${n}: остальные уже изменились`, 'warn');
    });
  return n;
}
