import type { Row } from '../descriptor/field.ts';
import { type Meta, mkey } from '../engine/meta.ts';
import type { TrashEntry } from '../engine/trash.ts';
import { demoPlace } from './demo.ts';
import { isItem } from './pack.ts';

/** To be raised when the demo data change so that what is kept would spoil them. It is left alone then. */
export const DB_VER = 9;

/** How a record is kept between runs, once it is no longer as the demo data have it. */
export interface Kept {
  t: string;
  id: string;
  /** What a created record is, whatever its id: another window may have given the same one to another record. */
  u?: number;
  /** The number of the change that made it so. */
  n: number;
  /** When that was. What its dates say is meant from that day. */
  at: number;
  /** The record; absent when it is gone for good. */
  r?: Row;
  /** `r` has only these fields of a demo record; its other ones go on following the demo data. */
  part?: true;
  /** How all of that record stood then: the demo data of another day may no longer have it. */
  was?: Row;
  /** Its place in the table, where it stands elsewhere than in the demo data. */
  p?: number;
  /** Its history, comments, files and marks. */
  m?: Meta;
  /** It lies in the trash. */
  x?: Omit<TrashEntry, 't' | 'r' | 'm'>;
}

/** The type of what people change beside the records: `r` has it as `value`. */
export const BESIDE = '';

/** What this window knows to be kept, by the keys of `META`. */
export const KEPT = new Map<string, Kept>();

/** Whether a record is there as today's demo data have it: nobody has touched it. */
export const isUntouched = (type: string, id: string): boolean =>
  demoPlace(type, id) !== undefined && !KEPT.has(mkey(type, id));

/** Where the created records stand in it. */
const keys = new Map<number, string>();

export function keep(e: Kept): void {
  const key = mkey(e.t, e.id);
  KEPT.set(key, e);
  if (e.u) keys.set(e.u, key);
}

export function forgetKept(): void {
  KEPT.clear();
  keys.clear();
}

/** How the same record is kept until now, maybe under another id. */
export function keptOf({ t, id, u }: Kept): Kept | undefined {
  const known = KEPT.get((u && keys.get(u)) || mkey(t, id));
  return known?.u === u ? known : undefined;
}

/** What a record is stored under: a name that it never shares with another. */
export const storedAs = ({ t, id, u }: Kept): string | number => u ?? mkey(t, id);

let changes = 0;
/** Windows that count to the same number at once get different ones. */
const OWN_PART = Math.floor(Math.random() * 1000) / 1000;

/** Makes the next change count as later than that one, whatever the clock says by then. */
export function noteChange(n: number): void {
  changes = Math.max(changes, Math.floor(n));
}

/** The number of a new change. It is the time, as long as that only moves on. */
export function nextChange(): number {
  noteChange(Math.max(changes + 1, Date.now()));
  return changes + OWN_PART;
}

/** Whether a change was made in this window. */
export const isMadeHere = ({ n }: Kept): boolean => Math.abs((n % 1) - OWN_PART) < 0.0005;

let created = 0;

/** A new number that no other window gives. Later ones are higher. */
export function freshNumber(): number {
  created = Math.max(created + 1, Date.now() * 4096 + Math.floor(Math.random() * 4096));
  return created;
}

const OPENED = Date.now();

/** What was set before the stored value could be read joins it. */
function join(stored: unknown, set: unknown): unknown {
  if (Array.isArray(stored) && Array.isArray(set)) return [...set, ...stored];
  return isItem(stored) && isItem(set) ? { ...stored, ...set } : set;
}

/** The later one of two states of a record. Single fields that have changed join what was known of the others. */
export function later(a: Kept | undefined, b: Kept): Kept {
  if (!a) return b;
  const [before, now] = a.n > b.n ? [b, a] : [a, b];
  if (!now.part || !before.r) return now;
  const { m, r, part, was, u, x, p } = before;
  // A record that was changed before the stored one could be read has an invented past.
  const since = <T extends { at: number }>(list: T[]) => list.filter(({ at }) => at > OPENED);
  const both = !part && m && now.m;
  return {
    ...now,
    u,
    part,
    was: now.was ?? was,
    x,
    p: now.p ?? p,
    r: now.t === BESIDE ? { value: join(r?.value, now.r?.value) } : { ...r, ...now.r },
    m: both
      ? { ...m, h: [...since(both.h), ...m.h], c: [...m.c, ...since(both.c)], f: [...since(both.f), ...m.f] }
      : (now.m ?? m),
  };
}
