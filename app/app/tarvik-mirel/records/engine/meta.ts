import { ME, PEOPLE } from '#data';
import { hashStr, rnd } from '#kit';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { xOpts } from '../fields/options.ts';
import { xGet } from './lookup.ts';

/** What happened to a record. `f`, `from` and `to` tell a change, `name` a file, `text` anything else. */
export interface HistoryEntry {
  /** The system itself when absent. */
  who?: string;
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
  /** Someone attached it: what is in it is there only until the page closes. */
  own?: true;
}

/** What every record carries besides its fields. */
export interface Meta {
  /** History, newest first. */
  h: HistoryEntry[];
  c: Comment[];
  f: FileEntry[];
  fav: boolean;
  fol: boolean;
  /** The demo history has been written. */
  seed: boolean;
}

export const META: Record<string, Meta | undefined> = {};

export const mkey = (type: string, id: unknown): string => `${type}:${id}`;

const HOUR = 3_600_000;
const DEMO_COMMENTS = [
  'Посмотрите, пожалуйста, до конца недели',
  'Обновил данные после созвона',
  'Согласовано, можно двигаться дальше',
  'Mirel предлагает перенести срок на два дня — согласны?',
  'Добавил файлы в карточку',
  'Нужна ваша виза по сумме',
];

/** The records that came with the demo data: only they get an invented past. */
const seeded = new WeakSet<Row>();
export const markSeeded = (rows: readonly Row[]): void => {
  for (const r of rows) seeded.add(r);
};

/** A record's history, comments, files and marks. All reading and writing of them goes through this. */
export function xMeta(type: string, id: unknown): Meta {
  const key = mkey(type, id);
  META[key] ??= { h: [], c: [], f: [], fav: false, fol: false, seed: false };
  const meta = META[key];
  if (!meta.seed) {
    meta.seed = true;
    const r = xGet(type, id);
    if (r && seeded.has(r)) inventPast(type, r, meta);
  }
  return meta;
}

/** Gives a demo record a believable past that is the same at every start. */
function inventPast(type: string, r: Row, meta: Meta): void {
  const d = ENT[type]!;
  const hash = hashStr(type + r[d.key]);
  const next = rnd(hash);
  const owner = d.owner?.(r) || PEOPLE[1 + (hash % 11)].name;
  const now = Date.now();
  const made = now - (3 + Math.floor(next() * 40)) * 24 * HOUR - Math.floor(next() * 8) * HOUR;
  meta.h.push({ who: owner, at: made, k: 'create' });

  const field = d.status && d.F[d.status.k];
  if (field) {
    const options = xOpts(field, r);
    const reached = options.findIndex(([value]) => String(value) === String(r[field.k]));
    const steps = Math.min(reached, 1 + Math.floor(next() * 2));
    for (let step = 1; step <= steps; step++) {
      const to = reached - steps + step;
      meta.h.unshift({
        who: next() < 2 / 3 ? owner : 'Mirel',
        at: made + (step * (now - made)) / (steps + 2),
        k: 'upd',
        f: field.k,
        from: options[to - 1][1],
        to: options[to][1],
      });
    }
  }

  const texts = d.cm ?? DEMO_COMMENTS;
  const comments = hash % 3 === 1 ? 0 : hash % 2 ? 2 : 1;
  for (let i = 0; i < comments; i++)
    meta.c.push({
      id: `c${hash}${i}`,
      who: PEOPLE[1 + ((hash >> (i + 2)) % 14)].name,
      at: now - (i + 1) * (6 + (hash % 30)) * HOUR,
      text: texts[(hash + i) % texts.length],
      re: i ? {} : { '👍': 1 + (hash % 3) },
    });

  const file = d.files?.[0];
  if (file && hash % 4 === 0)
    meta.f.push({
      id: `f${hash}0`,
      name: typeof file === 'function' ? file(r) : file,
      size: 24000 + (hash % 900000),
      who: owner,
      at: made + HOUR,
    });
}

/** Adds to a record's history; the author is the current user unless the entry names another. */
export function xLog(type: string, id: unknown, entry: Omit<HistoryEntry, 'at'> & { at?: number }): void {
  const { h } = xMeta(type, id);
  h.unshift({ who: ME.name, at: Date.now(), ...entry });
  h.length = Math.min(h.length, 200);
}

/** Whether the record is a favourite. */
export const xFav = (type: string, id: unknown): boolean => META[mkey(type, id)]?.fav ?? false;
