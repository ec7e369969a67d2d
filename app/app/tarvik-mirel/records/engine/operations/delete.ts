import { ME } from '#data';
import { refill, toast } from '#kit';
import type { DeleteOptions } from '../../descriptor/descriptor.ts';
import { cnt, cntAcc, ENT } from '../../descriptor/registry.ts';
import { noteGone } from '../../storage/gone.ts';
import { attempt } from '../attempt.ts';
import { xChanged } from '../changes.ts';
import { forgetRecord } from '../figures/book.ts';
import { lacking } from '../figures/limits.ts';
import { xLog } from '../history.ts';
import { freshId } from '../ids.ts';
import { auditRecord, inOneGo } from '../journal.ts';
import { forgetNames, idOf, xGet, xNamed, xTitle } from '../lookup.ts';
import { META, mkey } from '../meta.ts';
import { xQueue } from '../offline.ts';
import { TRASH, TRASH_SIZE, type TrashEntry } from '../trash.ts';
import { undoToast } from '../undo.ts';
import { bringBack } from './restore.ts';

/**
 * Moves records to the trash and offers to bring them back. Returns their trash ids, none when others need what the records
 * have brought: then a message says so.
 */
export function xDelete(type: string, ids: unknown, options: DeleteOptions = {}): string[] {
  const d = ENT[type]!;
  const all = Array.isArray(ids) ? ids : [ids];
  const lack = lacking(type, all);
  if (lack) {
    toast(lack, 'warn');
    return [];
  }
  const entries = takeOut(type, all, options.spare);
  if (!entries.length) return [];
  putInTrash(entries);
  for (const { r } of entries) xChanged(type, idOf(type, r));
  inOneGo(() => {
    for (const { r } of entries) attempt(() => d.onDelete?.(r));
  });
  if (entries.length > 1) auditRecord(`Удалил ${cntAcc(type, entries.length)}`, d.many, 'warn');
  else auditRecord(`Удалил ${d.acc}`, xTitle(type, entries[0].r), 'warn');
  xQueue();
  if (!options.quiet) offerUndo(type, entries);
  return entries.map(({ tid }) => tid);
}

/** Takes records out of their table, with all that belongs to them. */
function takeOut(type: string, ids: readonly unknown[], spare?: true): TrashEntry[] {
  const gone = new Set(ids.map(String));
  const rows = ENT[type]!.rows();
  const at = Date.now();
  const entries: TrashEntry[] = [];
  const kept = rows.filter((r, idx) => {
    const id = idOf(type, r);
    if (!gone.delete(id)) return true;
    xLog(type, id, { k: 'del' });
    entries.push({ tid: freshId('tr'), t: type, r, m: META.get(mkey(type, id)), at, idx, who: ME.name, spare });
    META.delete(mkey(type, id));
    return false;
  });
  if (!entries.length) return entries;
  noteGone(entries.map(({ r }) => idOf(type, r)));
  refill(rows, kept);
  forgetNames(type);
  return entries;
}

/** What was deleted first goes for good when the trash is full, and before it what nobody has deleted by hand. */
function putInTrash(entries: readonly TrashEntry[]): void {
  const before = entries[0].spare ? TRASH.filter(({ spare }) => !spare) : [];
  refill(TRASH, [...before, ...entries, ...TRASH.slice(before.length)]);
  for (const { t, r } of TRASH.splice(TRASH_SIZE)) forgetRecord(t, r);
}

function offerUndo(type: string, entries: readonly TrashEntry[]): void {
  const many = entries.length > 1;
  undoToast(`${many ? cnt(type, entries.length) : xNamed(type, entries[0].r)} в корзине`, () => {
    // Some may have come back from the trash by then.
    const missing = entries.filter(({ r }) => !xGet(type, idOf(type, r)));
    const wrong = bringBack(type, missing);
    if (wrong) toast(wrong, 'warn');
    else toast(many ? 'Записи восстановлены' : 'Запись восстановлена');
  });
}

/** Removes an entry from the trash for good. */
export function xPurge(tid: string): void {
  const at = TRASH.findIndex((e) => e.tid === tid);
  if (at < 0) return;
  const [{ t: type, r }] = TRASH.splice(at, 1);
  forgetRecord(type, r);
}
