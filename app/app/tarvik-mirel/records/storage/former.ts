import { isKeptDate, refill } from '#kit';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { idOf } from '../engine/lookup.ts';
import { META, type Meta, mkey } from '../engine/meta.ts';
import { TRASH, type TrashEntry } from '../engine/trash.ts';
import { carryDates } from './carry.ts';
import { demoRows, replaceRows } from './demo.ts';
import { DB_VER } from './kept.ts';
import { seeTo } from './small.ts';

/** Until now, whole tables were kept, as soon as one of their records had changed. */
interface Document {
  v: number;
  at: number;
  data: Record<string, Row[]>;
  meta: Record<string, Meta>;
  trash: TrashEntry[];
}

export const FORMER = 'kolmo.db';

/** A record without its dates, which follow the day in demo data. */
const undated = (r: Row | undefined): string =>
  JSON.stringify(r ?? null, (_, value) => (typeof value === 'string' && isKeptDate(value) ? '' : value));

/** Reads the document. One that isn't ours to read is put aside. */
function read(): Document | undefined {
  const text = localStorage.getItem(FORMER);
  if (!text) return;
  let stored: Document | undefined;
  try {
    stored = JSON.parse(text);
  } catch {}
  if (stored?.v === DB_VER) {
    seeTo(FORMER, text);
    return stored;
  }
  localStorage.removeItem(FORMER);
  localStorage.setItem(`${FORMER}.${stored?.v ?? 'unreadable'}`, text);
}

/** Takes the former document over into the tables, and names each record that somebody has changed. */
export function takeFormer(save: (type: string, id: string) => void): boolean {
  const stored = read();
  if (!stored) return false;
  const { data, meta, trash, at } = stored;
  for (const type in data) {
    const d = ENT[type];
    if (!d || !Array.isArray(data[type])) continue;
    const demo = demoRows(type);
    const next = data[type].map((r) => {
      const id = idOf(type, r);
      const same = demo.get(id);
      demo.delete(id);
      // Every change, also of a date alone, has left a trace in the history.
      if (same && !meta[mkey(type, id)] && undated(same) === undated(r)) return same;
      carryDates(d, r, new Date(at));
      save(type, id);
      return r;
    });
    replaceRows(type, next);
    for (const deleted of demo.keys()) save(type, deleted);
  }
  for (const key in meta) META.set(key, meta[key]);
  refill(TRASH, Array.isArray(trash) ? trash.filter(({ t }) => ENT[t]) : []);
  for (const { t, r } of TRASH) {
    carryDates(ENT[t]!, r, new Date(at));
    save(t, idOf(t, r));
  }
  return true;
}
