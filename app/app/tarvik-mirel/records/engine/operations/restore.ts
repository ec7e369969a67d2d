import { refill, toast } from '#kit';
import type { Row } from '../../descriptor/field.ts';
import { ENT, gw } from '../../descriptor/registry.ts';
import { DB } from '../../storage/database.ts';
import { KEPT } from '../../storage/kept.ts';
import { placeOf, putIn } from '../../storage/places.ts';
import { attempt } from '../attempt.ts';
import { xChanged } from '../changes.ts';
import { bookFigures } from '../figures/book.ts';
import { lacking } from '../figures/limits.ts';
import { addToHistory } from '../history.ts';
import { freeId } from '../ids.ts';
import { auditRecord, inOneGo } from '../journal.ts';
import { resumeLater } from '../later.ts';
import { forgetIds, idOf, xGet, xNamed, xRef } from '../lookup.ts';
import { META, mkey } from '../meta.ts';
import { xOpen } from '../open-record.ts';
import { takenSince } from '../taken.ts';
import { TRASH, type TrashEntry } from '../trash.ts';
import { upToNow } from '../up-to-now.ts';

/**
 * Puts deleted records of a type back where they stood, with all that belonged to them. Returns why some can't come: others
 * have their names by now, or don't have what all of them would take.
 */
export function bringBack(type: string, deleted: readonly TrashEntry[]): string | undefined {
  const taken = deleted.map(({ r }) => takenSince(type, r));
  const entries = deleted.filter((_, i) => !taken[i]);
  const records = entries.map(({ r }) => r);
  const lack = lacking(type, [], records);
  if (lack) return lack;
  putBack(type, entries);
  inOneGo(() => {
    for (const entry of entries) resume(type, entry);
  });
  forgetIds(type);
  return taken.find(Boolean);
}

/** Takes records out of the trash and puts them into their table. */
function putBack(type: string, entries: readonly TrashEntry[]): void {
  const { key, rows } = ENT[type]!;
  const back = new Set(entries.map(({ tid }) => tid));
  refill(
    TRASH,
    TRASH.filter(({ tid }) => !back.has(tid)),
  );
  const placed: { r: Row; p: number }[] = [];
  const others: TrashEntry[] = [];
  for (const entry of entries) {
    const { r } = entry;
    const p = placeOf(type, r);
    if (p === undefined) others.push(entry);
    else placed.push({ r, p });
    DB.save(type, idOf(type, r));
    if (xGet(type, idOf(type, r))) r[key] = freeId(type, idOf(type, r));
  }
  if (placed.length) putIn(type, placed);
  // Where no places are kept, those still count that were deleted together.
  for (const { r, idx, at } of others.sort((a, b) => a.idx - b.idx)) {
    const missing = TRASH.filter((e) => e.t === type && e.at === at && e.idx < idx);
    rows().splice(idx - missing.length, 0, r);
  }
}

/** Goes on with a record that is in its table again. */
function resume(type: string, { r, m }: TrashEntry): void {
  const { acc, onRestore } = ENT[type]!;
  const id = idOf(type, r);
  if (m) META.set(mkey(type, id), m);
  addToHistory(type, id, { k: 'restore' });
  bookFigures(type, id);
  auditRecord(`Восстановил ${acc}`, xRef(type, r), 'ok');
  resumeLater(type, r);
  endDay(type, r);
  upToNow(type, r);
  attempt(() => onRestore?.(r));
  xChanged(type, id);
}

/** A demo record of a day has ended meanwhile, as it would have without being deleted. Where figures hang on it, it stays. */
function endDay(type: string, r: Row): void {
  const { adds, afterwards } = ENT[type]!;
  if (!adds && !KEPT.get(mkey(type, idOf(type, r)))?.u) Object.assign(r, afterwards?.(r));
}

/** Takes one record out of the trash. */
export function xRestore(tid: string, quiet = false): Row | null {
  const entry = TRASH.find((e) => e.tid === tid);
  const d = entry && ENT[entry.t];
  if (!entry || !d) return null;
  const { t: type, r } = entry;
  const wrong = bringBack(type, [entry]);
  if (wrong) {
    toast(wrong, 'warn');
    return null;
  }
  // What the browser couldn't keep isn't reported as done; the database has told the user.
  if (!quiet)
    void DB.flush().then((kept) => {
      const done = gw(d, 'восстановлен', 'восстановлена', 'восстановлено');
      if (kept) toast(`${xNamed(type, r)} ${done}`, 'ok', { label: 'Открыть', fn: () => xOpen(type, r[d.key]) });
    });
  return r;
}

/** Takes records out of the trash that went with something else, as far as they belong to what is back. */
export function restoreSpare(type: string, belongs: (r: Row) => boolean): void {
  for (const { t, r, spare, tid } of [...TRASH]) if (t === type && spare && belongs(r)) xRestore(tid, true);
}
