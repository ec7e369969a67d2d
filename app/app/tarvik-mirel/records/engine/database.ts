import { A, open, refill, store, toast } from '#kit';
import type { Row } from '../descriptor/field.ts';
import { ENT, persisted } from '../descriptor/registry.ts';
import { markSeeded } from './demo-past.ts';
import { RECENT } from './journal.ts';
import { forgetIds } from './lookup.ts';
import { META } from './meta.ts';
import { findUnnamed, name, remember } from './named.ts';
import { xRedraw } from './redraw.ts';
import { XS } from './state.ts';
import { TRASH, type TrashEntry } from './trash.ts';

/** To be raised when the demo data change so that older documents would spoil them; these are put aside then. */
export const DB_VER = 9;
const KEY = 'kolmo.db';
const QUIET = 350;

/** All that is kept between runs, apart from settings: the records of types that have been changed, and what belongs to them. */
interface Document {
  v: number;
  at: number;
  data: Record<string, Row[]>;
  meta: typeof META;
  trash: TrashEntry[];
}

/** Each type's demo rows as text, for the way back to them. */
const seeds = new Map<string, string>();
/** The types whose records are no longer all those of the demo data. */
const edited = new Set<string>();
let timer: ReturnType<typeof setTimeout> | undefined;
let warned = false;

function schedule(): void {
  if (!XS.persist) return;
  clearTimeout(timer);
  timer = setTimeout(DB.flush, QUIET);
}

/** The records document: one item in the browser's storage, merged over the demo data at every start. */
export const DB = {
  key: KEY,

  init(): void {
    for (const { type, rows } of persisted()) {
      seeds.set(type, JSON.stringify(rows()));
      markSeeded(rows());
    }
    // A change made just before the window closes must not wait for the timer.
    addEventListener('pagehide', DB.flush);
    document.addEventListener('visibilitychange', () => document.hidden && DB.flush());
    // What another window has saved is taken over, or the next save here would undo it.
    addEventListener('storage', ({ key }) => {
      if (key !== KEY || !XS.persist || !DB.load()) return;
      remember();
      xRedraw();
    });
    if (XS.persist) DB.load();
    remember();
  },

  /** Makes the stored rows the type's table. Rows that stand in it stay the same objects, since others hold them. */
  merge(type: string, stored: unknown): void {
    const d = ENT[type];
    if (!d || !Array.isArray(stored)) return;
    const rows = d.rows();
    const live = new Map(rows.map((r) => [String(r[d.key]), r]));
    const merged = stored.map((next: Row) => {
      const id = String(next[d.key]);
      const r = live.get(id);
      if (!r) return next;
      // Should two rows have the same id, they stay two.
      live.delete(id);
      for (const k in r) if (!(k in next)) delete r[k];
      return Object.assign(r, next);
    });
    refill(rows, merged);
    forgetIds(type);
  },

  /** Reads the stored document. One that isn't ours to read is put aside, never overwritten. */
  load: open((): boolean => {
    const text = localStorage.getItem(KEY);
    if (!text) return false;
    let stored: Document | undefined;
    try {
      stored = JSON.parse(text);
    } catch {}
    if (stored?.v !== DB_VER) {
      localStorage.removeItem(KEY);
      localStorage.setItem(`${KEY}.${stored?.v ?? 'unreadable'}`, text);
      return false;
    }
    for (const type in stored.data) {
      DB.merge(type, stored.data[type]);
      edited.add(type);
    }
    Object.assign(META, stored.meta);
    refill(TRASH, Array.isArray(stored.trash) ? stored.trash : []);
    return true;
  }),

  /**
   * Keeps what has changed of a record or belongs to it: its history, comments, files, marks.
   * All changes are written a moment after the last of them.
   */
  save(type: string, id: unknown): void {
    edited.add(type);
    name(type, id);
    schedule();
  },

  /** Writes what waits to be written, now. Returns false when the storage refuses it. */
  flush(): boolean {
    if (!XS.persist || timer === undefined) return true;
    clearTimeout(timer);
    findUnnamed();
    const kept = persisted().filter(({ type }) => edited.has(type));
    const data = Object.fromEntries(kept.map(({ type, rows }) => [type, rows()]));
    const next: Document = { v: DB_VER, at: Date.now(), data, meta: META, trash: TRASH.slice(0, 120) };
    try {
      // The storage keeps the last document when the new one doesn't fit.
      localStorage.setItem(KEY, JSON.stringify(next));
      timer = undefined;
      warned = false;
      return true;
    } catch (error) {
      console.error('db', error);
      if (!warned)
        toast('Изменения не сохраняются: в браузере нет места. Сохраните резервную копию', 'err', {
          label: 'Скачать копию',
          fn: () => A.xBackup?.(document.body),
          ms: 20_000,
        });
      warned = true;
      return false;
    }
  },

  /** Returns all records to the demo data and forgets the stored ones. */
  reset: open((): void => {
    for (const [type, text] of seeds) {
      DB.merge(type, JSON.parse(text));
      markSeeded(ENT[type]!.rows());
    }
    for (const key in META) delete META[key];
    TRASH.length = 0;
    edited.clear();
    remember();
    RECENT.length = 0;
    store.set('recent', RECENT);
    DB.forget();
  }),

  off(): void {
    XS.persist = false;
    store.set('persist', false);
    DB.forget();
  },

  on(): void {
    XS.persist = true;
    store.set('persist', true);
    schedule();
  },

  forget(): void {
    clearTimeout(timer);
    timer = undefined;
    localStorage.removeItem(KEY);
  },
};
