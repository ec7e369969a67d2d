import { A, open, store, toast, today0 } from '#kit';
import { ENT } from '../descriptor/registry.ts';
import { RECENT } from '../engine/journal.ts';
import { META } from '../engine/meta.ts';
import { xRedraw } from '../engine/redraw.ts';
import { XS } from '../engine/state.ts';
import { TRASH } from '../engine/trash.ts';
import { note, takeNamed } from './changes.ts';
import { demoPlace, putDemo, renewDemo, replaceRows, takeDemo } from './demo.ts';
import { FORMER, takeFormer } from './former.ts';
import { KEPT, type Kept, nextChange } from './kept.ts';
import { lay } from './lay.ts';
import { findUnnamed, name, remember } from './named.ts';
import { erase, leaveRest, pause, readRest, readStored, toStore, writeAll } from './stores.ts';
import { hear, tell } from './windows.ts';

/** Changes are written so long after the first of them. */
const PAUSE = 350;
/** The page starts without what is stored when it can't be read in this time, and adds it as soon as it can. */
const PATIENCE = 3000;

/** What comes from the storage or from another window, until it is in the tables. */
const arrived: Kept[] = [];
/** Whether all that is stored has been read. */
let isRead = false;
/** The day that the demo data and all dates in the tables are of. */
let day = today0().getTime();
let timer: ReturnType<typeof setTimeout> | undefined;
let warned = false;

const schedule = (): void => {
  timer ??= setTimeout(DB.flush, PAUSE);
};

/** Takes up what has been named, for the storage and for the other windows. */
function takeUp(): void {
  const changes = takeNamed(isRead);
  if (!changes.length) return;
  if (XS.persist) toStore(changes);
  tell({ changes: JSON.stringify(changes) });
}

function leaveNow(): boolean {
  takeUp();
  return leaveRest();
}

function setPersist(on: boolean): boolean {
  XS.persist = on;
  store.set('persist', on);
  return tell({ persist: on });
}

/**
 * What people have done to the records: those that they have changed, created or deleted are kept between runs, and laid
 * over the demo data at every start. All others go on following today's date.
 */
export const DB = {
  /** The former way to keep them: a document of whole tables under this key. */
  key: FORMER,

  async init(): Promise<void> {
    takeDemo();
    // What happens just before the window closes can't wait for the large storage. So much that it fits nowhere else does.
    addEventListener('beforeunload', (event) => leaveNow() || event.preventDefault());
    addEventListener('pagehide', leaveNow);
    document.addEventListener('visibilitychange', () => {
      if (document.hidden) void DB.flush();
      else DB.newDay();
    });
    hear((message) => {
      if ('changes' in message) arrived.push(...(JSON.parse(message.changes) as Kept[]));
      if ('reset' in message) DB.reset();
      if ('persist' in message) message.persist ? DB.on() : DB.off();
      DB.load();
      remember();
      xRedraw();
    });
    // Otherwise the browser may clear it when the disk fills.
    void navigator.storage?.persist();
    const reading = DB.read();
    await Promise.race([reading, pause(PATIENCE)]);
    if (!isRead) {
      DB.load();
      toast('Сохранённые записи пока недоступны: хранилище занято. Они появятся, как только оно освободится', 'warn');
      void reading.then(() => xRedraw());
    }
    remember();
  },

  /** Takes over all that is kept. */
  async read(): Promise<void> {
    if (XS.persist) arrived.push(...readRest());
    const { kept, erased } = await readStored();
    isRead = true;
    if (!XS.persist) return;
    // What was left lies over what was stored before it.
    const rest = arrived.splice(0).filter(({ n }) => n > erased);
    for (const part of [kept, rest]) {
      arrived.push(...part);
      DB.load();
    }
    if (takeFormer(DB.save)) {
      takeUp();
      DB.load();
    }
    remember();
    schedule();
  },

  /** Brings into the tables what has arrived. Returns whether there was anything. */
  load: open((): boolean => {
    const found = arrived.splice(0);
    lay(found, DB.save);
    return found.length > 0;
  }),

  /** Gives a type's table other rows. */
  merge: replaceRows,

  /**
   * Keeps what has changed of a record or belongs to it: its history, comments, files, marks. With `fields`, only these
   * are kept of a demo record that nobody has changed otherwise.
   */
  save(type: string, id: unknown, fields?: readonly string[]): void {
    if (!ENT[type] || ENT[type].persist === false) return;
    name(type, id);
    if (note(type, id, fields)) queueMicrotask(takeUp);
    schedule();
  },

  /** Writes what waits to be written, now. Returns false when there is no room for it. */
  async flush(): Promise<boolean> {
    clearTimeout(timer);
    timer = undefined;
    findUnnamed();
    takeUp();
    const safe = await writeAll();
    if (!safe && !warned)
      toast('Изменения не сохраняются: в браузере нет места. Сохраните резервную копию', 'err', {
        label: 'Скачать копию',
        fn: () => A.xBackup?.(document.body),
        ms: 20_000,
      });
    warned = !safe;
    return safe;
  },

  /** Makes the page one of today, as a start does, when it was left open overnight. */
  newDay(): void {
    if (day === today0().getTime()) return;
    takeUp();
    const changed = [...KEPT.values()].map((e) => ({
      ...e,
      // Its dates are those of the day that ends.
      at: Math.max(e.at, day),
      r: e.r && demoPlace(e.t, e.id) !== undefined ? structuredClone(e.r) : e.r,
    }));
    DB.forget();
    renewDemo();
    day = today0().getTime();
    arrived.push(...changed);
    DB.load();
    remember();
    xRedraw();
  },

  /** Returns the tables to the demo data. What is stored stays. */
  forget(): void {
    takeUp();
    KEPT.clear();
    META.clear();
    TRASH.length = 0;
    putDemo();
  },

  /** Returns all records to the demo data and forgets the stored ones. */
  reset: open((): void => {
    DB.forget();
    remember();
    RECENT.length = 0;
    store.set('recent', RECENT);
    if (tell({ reset: true })) erase();
    void DB.flush();
  }),

  off(): void {
    if (setPersist(false)) erase();
    void DB.flush();
  },

  on(): void {
    if (setPersist(true)) erase();
    for (const e of KEPT.values()) Object.assign(e, { n: nextChange(), at: Date.now() });
    toStore(KEPT.values());
    void DB.flush();
  },
};
