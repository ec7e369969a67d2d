import type { Row } from '../descriptor/field.ts';
import { type Meta, mkey } from '../engine/meta.ts';

/** To be raised when the demo data change so that what is kept would spoil them. It is left alone then. */
export const DB_VER = 9;

/** How a record is kept between runs, once it is no longer as the demo data have it. */
export interface Kept {
  t: string;
  id: string;
  /** What tells a created record from another one that got the same id in another window. */
  u?: number;
  /** The number of the change that made it so. */
  n: number;
  /** When that was. What its dates say is meant from that day. */
  at: number;
  /** The record; absent when it is gone for good. */
  r?: Row;
  /** `r` has only these fields of a demo record; its other ones go on following the demo data. */
  part?: true;
  /** Its place in the table, where it stands elsewhere than in the demo data. */
  p?: number;
  /** Its history, comments, files and marks. */
  m?: Meta;
  /** It lies in the trash: what `TrashEntry` says of it. */
  x?: { tid: string; at: number; idx: number; who: string };
}

/** What this window knows to be kept, by the keys of `META`. */
export const KEPT = new Map<string, Kept>();

let changes = 0;

/** Makes the next change count as later than that one, whatever the clock says by then. */
export function noteChange(n: number): void {
  changes = Math.max(changes, n);
}

/** The number of a new change. It is the time, as long as that only moves on. */
export function nextChange(): number {
  noteChange(Math.max(changes + 1, Date.now()));
  return changes;
}

let created = 0;

/** A new `u`. No other window gives the same. */
export function freshU(): number {
  created = Math.max(created + 1, Date.now() * 4096 + Math.floor(Math.random() * 4096));
  return created;
}

/** What a record is stored under: a name that it never shares with another. */
export const nameOf = ({ t, id, u }: Kept): string | number => u ?? mkey(t, id);

/** The later one of two states of a record. Single fields that have changed join what was known of the others. */
export function later(a: Kept | undefined, b: Kept): Kept {
  if (!a) return b;
  if (a.n > b.n) return a.part ? later({ ...b, n: 0 }, a) : a;
  if (!b.part || !a.r) return b;
  const since = <T extends { at: number }>(list: T[]) => list.filter(({ at }) => at > a.at);
  const m = a.m &&
    b.m && { ...b.m, h: [...since(b.m.h), ...a.m.h], c: [...a.m.c, ...since(b.m.c)], f: [...since(b.m.f), ...a.m.f] };
  return { ...b, u: a.u, part: a.part, p: b.p ?? a.p, x: a.x, r: { ...a.r, ...b.r }, m: m ?? b.m ?? a.m };
}
