import { ME } from '#data';
import { toast } from '#kit';
import type { Change, UpdateOptions } from '../../descriptor/descriptor.ts';
import type { Row, RowOf } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { DB } from '../../storage/database.ts';
import { become } from '../../storage/demo.ts';
import { attempt } from '../attempt.ts';
import { bookFigures } from '../figures/book.ts';
import { lacking } from '../figures/limits.ts';
import { addToHistory } from '../history.ts';
import { type AuditEntry, auditRecord } from '../journal.ts';
import { beginLater } from '../later.ts';
import { forgetIds, forgetNames, idOf, xGet, xRef } from '../lookup.ts';
import { moveMeta, xMeta } from '../meta.ts';
import { followName } from '../names.ts';
import { xQueue } from '../offline.ts';
import { xEq, xPlain } from '../plain.ts';
import { xRedraw } from '../redraw.ts';
import { workOut } from '../up-to-now.ts';

/**
 * Changes fields of a record. Returns what changed, or null when there is no such record, or when others don't have what it
 * would take from them: then a message says so.
 */
export function xUpdate<T extends string>(
  type: T,
  id: unknown,
  values: Partial<RowOf<T>>,
  options?: UpdateOptions,
): Change[] | null;
export function xUpdate(type: string, oldId: unknown, values: Row, options: UpdateOptions = {}): Change[] | null {
  const r = xGet(type, oldId);
  if (!r) return null;
  const given = Object.entries(values).map(([k, to]): Change => ({ k, from: r[k], to }));
  const wanted = given.filter(isReal);
  if (!wanted.length) return wanted;
  // The past of a demo record leads to what it was before.
  xMeta(type, oldId);
  const before = apply(type, r, wanted, options.exact ? given : wanted);
  if (!before) return null;
  // Working out the record may have turned some back.
  const changes = wanted.filter(isReal);
  const id = idOf(type, r);
  followNames(type, r, changes, oldId);
  tellHistory(type, r, changes, options);
  bookFigures(type, id);
  if (changes.length && options.src !== 'import') auditRecord(...auditEntry(type, r, changes, options));
  attempt(() => ENT[type]!.onUpdate?.(r, changes, options));
  beginLater(type, r, before);
  xQueue();
  DB.save(type, id);
  if (!options.norefresh) xRedraw(type, id);
  return changes;
}

const isReal = ({ from, to }: Change): boolean => !xEq(from, to);

/**
 * Gives a record its new values, and works out what follows from the `given` ones. Returns what it was like before, or
 * nothing when others don't have what it would take from them: then it hasn't changed.
 */
function apply(type: string, r: Row, changes: readonly Change[], given: Change[]): Row | undefined {
  const before = { ...r };
  for (const { k, to } of changes) r[k] = to;
  try {
    workOut(type, r, 'update', given);
  } catch (error) {
    become(r, before);
    throw error;
  }
  const lack = lacking(type, [idOf(type, before)], [r]);
  if (!lack) return before;
  become(r, before);
  toast(lack, 'warn');
}

/** Whatever names the record goes on naming it. */
function followNames(type: string, r: Row, changes: readonly Change[], oldId: unknown): void {
  const id = r[ENT[type]!.key];
  const isMoved = String(id) !== String(oldId);
  forgetNames(type);
  if (isMoved) forgetIds(type);
  for (const change of changes) change.places = followName(type, id, change);
  if (!isMoved) return;
  moveMeta(type, oldId, id);
  DB.save(type, oldId);
}

function tellHistory(type: string, r: Row, changes: readonly Change[], { who = ME.name, src }: UpdateOptions): void {
  for (const { k, from, to } of changes) {
    const f = ENT[type]!.F[k];
    if (!f || f.nolog) continue;
    addToHistory(type, idOf(type, r), { who, k: 'upd', f: k, from: xPlain(f, from, r), to: xPlain(f, to, r), src });
  }
}

/** What the audit log says of a change. */
function auditEntry(type: string, r: Row, changes: readonly Change[], { entry }: UpdateOptions): AuditEntry {
  const { acc, F, status } = ENT[type]!;
  const reached = changes.find(({ k }) => k === status?.k);
  if (entry) return entry;
  if (reached) return [`Сменил статус: ${xPlain(F[reached.k], reached.to, r)}`, xRef(type, r), 'acc'];
  return [`Изменил ${acc}`, `${xRef(type, r)}, ${changes.map(({ k }) => F[k]?.l ?? k).join(', ')}`];
}
