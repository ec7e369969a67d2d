import { userId } from '#kit';
import { inventPast } from './demo-past.ts';
import { xGet } from './lookup.ts';

/** What happened to a record. `f`, `from` and `to` tell a change, and `text` what has led to it; `name` a file, `text` anything else. */
export interface HistoryEntry {
  /** The system itself when absent. */
  who?: string;
  /** How they acted, where that wasn't in their own name. */
  as?: string;
  at: number;
  k: 'create' | 'upd' | 'del' | 'restore' | 'file' | 'unfile' | 'act';
  src?: string;
  f?: string;
  from?: string;
  to?: string;
  name?: string;
  text?: string;
}

export interface Comment {
  id: string;
  who: string;
  at: number;
  text: string;
  /** Reactions: how often each emoji was given, and which the current user gave. */
  re: Record<string, number>;
  mine?: string[];
  /** Edited. */
  ed?: boolean;
}

export interface FileEntry {
  id: string;
  name: string;
  size: number;
  who: string;
  at: number;
  /** Per cent done while it uploads. */
  up?: number;
  /** Someone attached it. */
  own?: true;
  /** What is in it is kept. Otherwise that is there only until the page closes. */
  kept?: true;
}

/** What a user marks a record with: it is a favourite, or its changes are followed. */
export interface Marks {
  fav?: boolean;
  fol?: boolean;
}

/** What every record carries besides its fields. */
export interface Meta extends Marks {
  /** History, newest first. */
  h: HistoryEntry[];
  c: Comment[];
  f: FileEntry[];
  /** The owner's marks stand beside these: those of all others, by `userId`. */
  marks?: Record<string, Marks | undefined>;
  /** What the record waits for, by name, and when that is due. */
  w?: Record<string, number>;
  /** Which days or moments have done with it what they bring, by the names of the steps. */
  did?: Record<string, number>;
  /** The demo history has been written. */
  seed: boolean;
}

/** What belongs to each record, as far as somebody has asked for it, by the keys that `mkey` gives. */
export const META = new Map<string, Meta>();

let fill: (() => void) | undefined;

/** Has what belongs to stored records brought in after the first screen, which doesn't wait for it, or when it is needed. */
export function fillMetaLater(bring: () => void): void {
  fill = bring;
  setTimeout(fillMeta, 300);
}

/** To be called before `META` is asked, where that can happen while the page starts. */
export function fillMeta(): void {
  const bring = fill;
  fill = undefined;
  bring?.();
}

export const mkey = (type: string, id: unknown): string => `${type}:${id}`;

/** The type and the id that such a key is made of. */
export function unkey(key: string): [type: string, id: string] {
  const end = key.indexOf(':');
  return [key.slice(0, end), key.slice(end + 1)];
}

/** A record's history, comments, files and marks. All reading and writing of them goes through this. */
export function xMeta(type: string, id: unknown): Meta {
  fillMeta();
  const key = mkey(type, id);
  const meta = META.get(key) ?? { h: [], c: [], f: [], seed: false };
  META.set(key, meta);
  if (!meta.seed) {
    meta.seed = true;
    const r = xGet(type, id);
    if (r) inventPast(type, r, meta);
  }
  return meta;
}

const ownMarks = (meta?: Meta): Marks | undefined => (userId ? meta?.marks?.[userId] : meta);

/** Whether the user has marked a record so. */
export function isMarked(type: string, id: unknown, mark: keyof Marks): boolean {
  fillMeta();
  return ownMarks(META.get(mkey(type, id)))?.[mark] ?? false;
}

/** Sets or takes away a mark of the user. */
export function setMark(type: string, id: unknown, mark: keyof Marks, on: boolean): void {
  const meta = xMeta(type, id);
  if (userId) meta.marks = { ...meta.marks, [userId]: { ...ownMarks(meta), [mark]: on } };
  else meta[mark] = on;
}

/** Whether the record is one of the user's favourites. */
export const xFav = (type: string, id: unknown): boolean => isMarked(type, id, 'fav');

/** The user's favourites. */
export function favourites(): [type: string, id: string][] {
  fillMeta();
  return [...META].filter(([, meta]) => ownMarks(meta)?.fav).map(([key]) => unkey(key));
}

/** What belonged to a record of that id goes on with its new one. */
export function moveMeta(type: string, from: unknown, to: unknown): void {
  const meta = META.get(mkey(type, from));
  META.delete(mkey(type, from));
  if (meta) META.set(mkey(type, to), meta);
}
