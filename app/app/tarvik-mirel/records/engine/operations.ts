import { ME } from '#data';
import { plainText, refill, toast } from '#kit';
import type { Change, CreateOptions, UpdateOptions } from '../descriptor/descriptor.ts';
import type { Row, RowOf } from '../descriptor/field.ts';
import { cnt, cntAcc, ENT, gw } from '../descriptor/registry.ts';
import { DB } from '../storage/database.ts';
import { become } from '../storage/demo.ts';
import { noteGone } from '../storage/gone.ts';
import { attempt } from './attempt.ts';
import { xChanged } from './changes.ts';
import { beginFigures, forgetRecord } from './figures/book.ts';
import { lacking } from './figures/limits.ts';
import { xLog } from './history.ts';
import { freeId, freshId, newId } from './ids.ts';
import { auditRecord, inOneGo, xEvent } from './journal.ts';
import { beginLater } from './later.ts';
import { forgetIds, forgetNames, idOf, xGet, xNamed, xRef, xTitle } from './lookup.ts';
import { META, mkey, moveMeta, xMeta } from './meta.ts';
import { followName } from './names.ts';
import { xQueue } from './offline.ts';
import { xEq, xPlain } from './plain.ts';
import { bringBack } from './restore.ts';
import { TRASH, TRASH_SIZE, type TrashEntry } from './trash.ts';
import { undoToast } from './undo.ts';
import { workOut } from './up-to-now.ts';

/** An import says once what it has done: thousands of entries would push all others out of the audit log. */
function audit({ src }: UpdateOptions, ...entry: Parameters<typeof auditRecord>): void {
  if (src !== 'import') auditRecord(...entry);
}

/** Creates a record, with its history, the journals and the event in the feed. */
export function xCreate<T extends string>(type: T, values: Partial<RowOf<T>>, options?: CreateOptions): RowOf<T>;
export function xCreate(type: string, values: Row, options: CreateOptions = {}): Row {
  const d = ENT[type]!;
  const r: Row = { ...structuredClone(d.blank), ...values };
  r[d.key] = freeId(type, r[d.key] || newId(d, r));
  workOut(type, r, 'create', []);
  const rows = d.rows();
  const at = options.at ?? (d.append || options.end ? rows.length : 0);
  // At the beginning of a long table, this is ten times as fast.
  if (at) rows.splice(at, 0, r);
  else rows.unshift(r);
  const id = r[d.key];
  beginFigures(type, r);
  xLog(type, id, { k: 'create', src: options.src });
  audit(options, options.deed ?? `Создал ${d.acc}`, xRef(type, r));
  attempt(() => d.onCreate?.(r, options));
  if (d.ev && !options.silent)
    xEvent({
      ic: d.icon,
      sev: 'ok',
      ch: d.ev,
      t: `${d.one} ${gw(d, 'создан', 'создана', 'создано')}: ${xTitle(type, r)}`,
      d: plainText(d.sub?.(r)),
      route: d.route ?? 'dashboard',
      rec: [type, String(id)],
    });
  beginLater(type, r);
  xQueue();
  (options.norefresh ? DB.save : xChanged)(type, id);
  return r;
}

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
  const d = ENT[type];
  const r = xGet(type, oldId);
  if (!d || !r) return null;
  const before = { ...r };
  const given = Object.entries(values).map(([k, to]): Change => ({ k, from: r[k], to }));
  const changes = given.filter(({ from, to }) => !xEq(from, to));
  if (!changes.length) return changes;
  // The past of a demo record leads to what it was before.
  xMeta(type, oldId);
  for (const { k, to } of changes) r[k] = to;
  try {
    workOut(type, r, 'update', options.exact ? given : changes);
  } catch (error) {
    become(r, before);
    throw error;
  }
  const lack = lacking(type, [oldId], [r]);
  if (lack) {
    become(r, before);
    toast(lack, 'warn');
    return null;
  }
  const id = r[d.key];
  forgetNames(type);
  if (String(id) !== String(oldId)) forgetIds(type);
  for (const change of changes) change.places = followName(type, id, change);
  if (String(id) !== String(oldId)) {
    moveMeta(type, oldId, id);
    DB.save(type, oldId);
  }
  for (const { k, from, to } of changes) {
    const f = d.F[k];
    // Working out the record may have turned a change back.
    if (!f || f.nolog || xEq(from, to)) continue;
    xLog(type, id, {
      who: options.who ?? ME.name,
      k: 'upd',
      f: k,
      from: xPlain(f, from, r),
      to: xPlain(f, to, r),
      src: options.src,
    });
  }
  const status = d.status && changes.find((c) => c.k === d.status?.k);
  if (options.entry) audit(options, ...options.entry);
  else if (status) audit(options, `Сменил статус: ${xPlain(d.F[status.k], status.to, r)}`, xRef(type, r), 'acc');
  else audit(options, `Изменил ${d.acc}`, `${xRef(type, r)}, ${changes.map(({ k }) => d.F[k]?.l ?? k).join(', ')}`);
  attempt(() => d.onUpdate?.(r, changes, options));
  beginLater(type, r, before);
  xQueue();
  (options.norefresh ? DB.save : xChanged)(type, id);
  return changes;
}

/** Moves records from their table to the trash and tells what became of them. */
function discard(type: string, ids: Iterable<unknown>, spare?: true): TrashEntry[] {
  const d = ENT[type]!;
  const gone = new Set([...ids].map(String));
  const rows = d.rows();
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
  const before = spare ? TRASH.filter((entry) => !entry.spare) : [];
  refill(TRASH, [...before, ...entries, ...TRASH.slice(before.length)]);
  for (const { t, r } of TRASH.splice(TRASH_SIZE)) forgetRecord(t, r);
  for (const { r } of entries) xChanged(type, idOf(type, r));
  return entries;
}

/**
 * Moves records to the trash and offers to bring them back. Returns their trash ids, none when others need what the records
 * have brought: then a message says so. With `spare`, they take no room from what people have deleted.
 */
export function xDelete(type: string, ids: unknown, options: { quiet?: boolean; spare?: true } = {}): string[] {
  const d = ENT[type]!;
  const all = Array.isArray(ids) ? ids : [ids];
  const lack = lacking(type, all);
  if (lack) toast(lack, 'warn');
  const entries = lack ? [] : discard(type, all, options.spare);
  if (!entries.length) return [];
  inOneGo(() => {
    for (const { r } of entries) attempt(() => d.onDelete?.(r));
  });
  const many = entries.length > 1;
  const title = xTitle(type, entries[0].r);
  auditRecord(`Удалил ${many ? cntAcc(type, entries.length) : d.acc}`, many ? d.many : title, 'warn');
  xQueue();
  if (!options.quiet)
    undoToast(`${many ? cnt(type, entries.length) : xNamed(type, entries[0].r)} в корзине`, () => {
      // Some may have come back from the trash by then.
      const missing = entries.filter(({ r }) => !xGet(type, idOf(type, r)));
      const wrong = bringBack(type, missing);
      if (wrong) toast(wrong, 'warn');
      else toast(many ? 'Записи восстановлены' : 'Запись восстановлена');
    });
  return entries.map((entry) => entry.tid);
}
