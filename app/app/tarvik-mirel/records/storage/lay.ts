import { addDays, groupBy, refill, today0 } from '#kit';
import type { Ent } from '../descriptor/descriptor.ts';
import type { AnyField, Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { fitFigures } from '../engine/figures/next-day.ts';
import { goneOn } from '../engine/figures/sums.ts';
import { freeId } from '../engine/ids.ts';
import { forgetIds, forgetNames, idOf, xGet } from '../engine/lookup.ts';
import { fillMeta, fillMetaLater, META, mkey, moveMeta } from '../engine/meta.ts';
import { rename } from '../engine/rename.ts';
import { TRASH, TRASH_SIZE, type TrashEntry } from '../engine/trash.ts';
import { upToNow } from '../engine/up-to-now.ts';
import { carryDates } from './carry.ts';
import { become, demoPlace, FORMER } from './demo.ts';
import { BESIDE, isMadeHere, isUntouched, KEPT, type Kept, keep, keptOf, later, noteChange } from './kept.ts';
import { putIn } from './places.ts';

const lives = ({ r, x }: Kept): boolean => !!r && !x;

/** Gives a record another id, also where it stands in the table. */
function renumber(e: Kept, id: string): void {
  const known = KEPT.get(mkey(e.t, e.id)) === e;
  if (known) KEPT.delete(mkey(e.t, e.id));
  if (known && lives(e)) moveMeta(e.t, e.id, id);
  e.id = id;
  e.r![ENT[e.t]!.key] = id;
  if (known) keep(e);
  forgetIds(e.t);
}

type Save = (type: string, id: string, fields?: readonly string[]) => void;

/** What was entered here about a record that has just got another id belongs to that one, and not to its namesake. */
function followId({ t, id, u }: Kept, from: string, save: Save): void {
  const { key } = ENT[t]!;
  const holds = ({ ref, vkey = key }: AnyField) => ref === t && vkey === key;
  for (const e of KEPT.values())
    if (isMadeHere(e) && e.n > u! / 4096 && e.r && rename(e.t, e.r, { holds, k: key, from, to: id }).length)
      save(e.t, e.id);
}

/** Notes how a record is kept. Nothing comes back when something newer is known of it. */
function know(entry: Kept, save: Save): Kept | undefined {
  const mine = keptOf(entry);
  if (mine && mine.n > entry.n && !mine.part) return;
  const other = KEPT.get(mkey(entry.t, entry.id));
  if (other?.r && entry.r && other.u !== entry.u) {
    // Two windows have created records of the same id. The younger one gets another.
    const younger = (other.u ?? 0) < (entry.u ?? 0) ? entry : other;
    const { id } = entry;
    renumber(younger, (younger === entry && mine?.id) || freeId(entry.t, id));
    save(younger.t, younger.id);
    if (younger === other) followId(other, id, save);
  }
  if (mine?.r && mine.id !== entry.id) renumber(mine, entry.id);
  const e = later(mine, entry);
  if (e === mine) return;
  if (e !== entry) save(e.t, e.id);
  keep(e);
  const key = mkey(e.t, e.id);
  if (!lives(e)) META.delete(key);
  else if (e.m) {
    // Files that are arriving here go on.
    e.m.f.unshift(...(META.get(key)?.f.filter(({ up }) => up !== undefined) ?? []));
    META.set(key, e.m);
  }
  return e;
}

/** The rows that the demo data plan at a time that people have taken since, and that nobody has touched. */
function givingWay({ type, clash }: Ent, live: ReadonlyMap<string, Row>, entries: readonly Kept[]): Row[] {
  if (!clash) return [];
  const entered = entries.filter(lives).map(({ id, r, part, was }) => {
    const before = live.get(id);
    return { now: part ? { ...(before ?? was), ...r } : r!, before };
  });
  const isTaken = (r: Row) => entered.some(({ now, before }) => clash(r, now) && !(before && clash(r, before)));
  return [...live].flatMap(([id, r]) => (isUntouched(type, id) && isTaken(r) ? [r] : []));
}

/** A demo record of a former day, as it has ended, with what people have changed of it. */
function ofFormerDay({ status, afterwards }: Ent, { r: changes = {}, was = {} }: Kept): Row {
  // Where people have brought it, it stays.
  const isBrought = status && status.k in changes;
  const r = structuredClone({ ...was, ...(!isBrought && afterwards?.(was)), ...changes });
  FORMER.set(r, structuredClone(r));
  return r;
}

/** Brings a record up to now. What an earlier version has never noted of it is worked out once, and then kept. */
function bringUp(type: string, r: Row, save: Save): void {
  const first = upToNow(type, r).flatMap(({ k, from }) => (from === undefined ? [k] : []));
  if (first.length) save(type, idOf(type, r), first);
}

/** Lays records as they are kept over a type's table. */
function layType(d: Ent, entries: readonly Kept[], save: Save): void {
  const live = new Map(d.rows().map((r) => [idOf(d.type, r), r]));
  const came: Kept[] = [];
  const gone = new Set(givingWay(d, live, entries));
  for (const e of entries) {
    const r = live.get(e.id);
    if (!lives(e)) r && gone.add(r);
    else if (e.part && (r || e.was)) {
      const now = r ? Object.assign(r, e.r) : ofFormerDay(d, e);
      if (d.adds && e.was) now.demoAdds = goneOn(d.type, e.was, now);
      if (!r) came.push({ ...e, r: now });
    } else if (e.part) continue;
    else if (r) e.r = become(r, e.r!);
    else came.push(e);
  }
  if (came.length || gone.size || entries.some(({ p }) => p !== undefined))
    putIn(
      d.type,
      // What the demo data had on former days comes after that of today.
      came.map(({ r, id, u, p }) => ({ r: r!, p: p ?? demoPlace(d.type, id) ?? (u ? 0 : live.size) })),
      gone,
    );
  forgetIds(d.type);
  forgetNames(d.type);
  if (d.now) for (const r of entries.map(({ id }) => xGet(d.type, id))) if (r) bringUp(d.type, r, save);
}

/** The trash is all that lies in it, newest first. */
function layTrash(): void {
  const entries = [...KEPT.values()].flatMap(({ t, r, m, x }): TrashEntry[] => (x ? [{ ...x, t, r: r!, m }] : []));
  const order = (a: TrashEntry, b: TrashEntry) =>
    Number(a.spare ?? false) - Number(b.spare ?? false) || b.at - a.at || a.idx - b.idx;
  refill(TRASH, entries.sort(order).slice(0, TRASH_SIZE));
}

/**
 * Lays what comes from the storage or from another window over the tables, which hold the demo data or what this window
 * has of them. `save` is told of records that get another id on the way. At a start, when nothing else is known, records
 * that people have created only get into their tables: the first screen doesn't wait for the rest.
 */
export function lay(found: readonly Kept[], save: Save, isStart: boolean): void {
  fillMeta();
  const today = today0();
  const [from, to] = [today.getTime(), addDays(today, 1).getTime()];
  const isCreated = (e: Kept) => !!e.u && lives(e);
  for (const [type, entries] of groupBy(found, ({ t }) => t)) {
    if (type === BESIDE)
      for (const e of entries) {
        noteChange(e.n);
        know(e, save);
      }
    const d = ENT[type];
    if (!d) continue;
    const news: Kept[] = [];
    for (const entry of entries) {
      noteChange(entry.n);
      const isOfToday = entry.at >= from && entry.at < to;
      for (const r of isOfToday ? [] : [entry.r, entry.was]) if (r) carryDates(d, r, new Date(entry.at));
      for (const r of [entry.r, entry.was]) if (r) fitFigures(type, r, new Date(entry.at), entry.part);
      const e = isStart && isCreated(entry) ? entry : know(entry, save);
      if (!e) continue;
      if (!isOfToday) e.at = Date.now();
      news.push(e);
    }
    // Of one that has come in several states, the last one counts.
    layType(d, isStart ? news : news.filter((e) => KEPT.get(mkey(e.t, e.id)) === e), save);
  }
  layTrash();
  if (isStart)
    fillMetaLater(() => {
      for (const e of found) if (ENT[e.t] && isCreated(e)) know(e, save);
    });
}
