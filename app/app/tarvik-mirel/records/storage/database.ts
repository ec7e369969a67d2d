import { A, addDays, open, store, toast, today0 } from '#kit';
import { ENT } from '../descriptor/registry.ts';
import { fillMeta, META, mkey } from '../engine/meta.ts';
import { RECENT } from '../engine/recent.ts';
import { xRedraw } from '../engine/redraw.ts';
import { XS } from '../engine/state.ts';
import { TRASH } from '../engine/trash.ts';
import { endUndo } from '../engine/undo.ts';
import { demoPlace, putDemo, renewDemo, renewTables, takeDemo } from './demo.ts';
import { formerValues } from './former.ts';
import { BESIDE, forgetKept, KEPT, type Kept, keep, nextChange } from './kept.ts';
import { noteSizes } from './large.ts';
import { lay } from './lay.ts';
import { noteSaved, takeSaved } from './saved.ts';
import { erase, leaveRest, pause, readRest, readStored, toStore, writeAll } from './stores.ts';
import { expectChange, findUnsaved, remember } from './unsaved.ts';
import { hear, isFollowing, tellOthers } from './windows.ts';

// What people do to the records is kept between runs: those that they have changed, created or deleted are laid over the
// demo data at every start. All others go on following today's date.
//
// The way there: `DB.save` notes a record, `takeSaved` takes up how it stands (`KEPT`) and tells the other windows, and
// `stores.ts` writes it. The way back: what was read or told has arrived, and `DB.load` lays it over the tables.

/** Changes are written so long after the first of them. */
const PAUSE = 350;
/**
 * The day by which the demo data number what they have anew every day. It stands in the small storage, since they are made
 * first, and with the records, in case the browser clears that one.
 */
const FIRST_DAY = 'firstDay';
/** The page starts without what is stored when it can't be read in this time, and adds it as soon as it can. */
const PATIENCE = 3000;

/** What comes from the storage or from another window, until it is in the tables. */
let arrived: Kept[] = [];
/** Whether all that is stored has been read. */
let isRead = false;
/** What has arrived is all that there is. */
let isStart = false;
/** The day that the demo data and all dates in the tables are of. */
let day = today0();
let timer: ReturnType<typeof setTimeout> | undefined;
let warned = false;

const schedule = (): void => {
  timer ??= setTimeout(DB.flush, PAUSE);
};

/** The last moment for which the dates in the tables are right. */
const endOfDay = (): number => addDays(day, 1).getTime() - 1;

/** Takes up what has been saved, for the storage and for the other windows. */
function takeUp(): void {
  const changes = takeSaved(Math.min(Date.now(), endOfDay()), isRead);
  if (!changes.length) return;
  // What a reset in another window still finds here goes with the rest.
  if (XS.persist && !isFollowing()) toStore(changes);
  tellOthers({ changes: JSON.stringify(changes) });
}

/** Keeps what can't wait for the large storage. Returns false when it doesn't fit into the small one. */
function leaveNow(): boolean {
  takeUp();
  return leaveRest();
}

/** Switches the storing on or off, here and in the other windows. What was stored until now goes. */
function setPersist(on: boolean): void {
  XS.persist = on;
  if (isFollowing()) return;
  store.set('persist', on);
  erase();
  tellOthers({ persist: on });
}

export const DB = {
  async init(): Promise<void> {
    takeDemo();
    addEventListener('beforeunload', (event) => leaveNow() || event.preventDefault());
    addEventListener('pagehide', leaveNow);
    document.addEventListener('visibilitychange', () => {
      if (document.hidden) void DB.flush();
      else DB.newDay();
    });
    hear((message) => {
      if ('sizes' in message) return noteSizes(message.sizes);
      if ('changes' in message) arrived = arrived.concat(JSON.parse(message.changes));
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

  /** Reads all that is stored. */
  async read(): Promise<void> {
    const left = readRest();
    if (XS.persist) arrived = arrived.concat(left);
    const { kept, erased } = await readStored();
    isRead = true;
    schedule();
    // Switching off erases everything. So this was switched on again, and the browser had no time to note it.
    if (kept.length && !XS.persist) {
      XS.persist = true;
      store.set('persist', true);
    }
    if (!XS.persist) return;
    const rest = arrived.filter(({ n }) => n > erased);
    arrived = kept.concat(rest);
    isStart = !rest.length && !KEPT.size;
    const began = arrived.find(({ t, id }) => t === BESIDE && id === FIRST_DAY)?.r?.value;
    if (began && began !== store.get(FIRST_DAY, '')) {
      store.set(FIRST_DAY, began);
      renewDemo();
    }
    DB.load();
    isStart = false;
    const former = formerValues().filter(({ id }) => !KEPT.has(mkey(BESIDE, id)));
    for (const { id, value } of former) DB.saveValue(id, value);
    if (former.length) DB.load();
    remember();
  },

  /** Whether that has been done. */
  isRead: (): boolean => isRead,

  /** Brings into the tables what has arrived. Returns whether there was anything. */
  load: open((): boolean => {
    const found = arrived;
    arrived = [];
    lay(found, DB.save, isStart);
    return found.length > 0;
  }),

  /**
   * Keeps what has changed of a record or belongs to it: its history, comments, files, marks. With `fields`, only these
   * are kept of a demo record that nobody has changed otherwise.
   */
  save: open((type: string, id: unknown, fields?: readonly string[]): void => {
    const d = ENT[type];
    if (type !== BESIDE && (!d || d.persist === false)) return;
    if (d?.persist) DB.save(d.persist, id, fields);
    if (d && !KEPT.has(mkey(BESIDE, FIRST_DAY))) DB.saveValue(FIRST_DAY, store.get(FIRST_DAY, ''));
    expectChange(type, id);
    if (noteSaved(type, id, fields)) queueMicrotask(takeUp);
    schedule();
  }),

  /** Keeps what people have made of something beside the records, together with those that change at the same time. */
  saveValue(id: string, value: unknown): void {
    keep({ t: BESIDE, id, n: nextChange(), at: Date.now(), r: { value } });
    DB.save(BESIDE, id);
  },

  /** Puts the writing off, for work that saves thousands of records. Whoever does such work calls `flush` at its end. */
  putOff(): void {
    clearTimeout(timer);
    timer = setTimeout(DB.flush, 60_000);
  },

  /** Writes what waits to be written, now. Returns false when there is no room for it. */
  async flush(): Promise<boolean> {
    clearTimeout(timer);
    timer = undefined;
    findUnsaved();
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
    if (day.getTime() === today0().getTime()) return;
    takeUp();
    fillMeta();
    const changed = [...KEPT.values()];
    for (const e of changed) {
      e.at = Math.min(e.at, endOfDay());
      // A demo row is about to become that of today.
      if (e.r && demoPlace(e.t, e.id) !== undefined) e.r = structuredClone(e.r);
    }
    DB.forget();
    renewDemo();
    day = today0();
    arrived = changed;
    DB.load();
    remember();
    xRedraw();
  },

  /** Returns the tables to the demo data. What is stored stays. */
  forget(): void {
    takeUp();
    fillMeta();
    forgetKept();
    META.clear();
    TRASH.length = 0;
    putDemo();
  },

  /** Returns all records, and what screens keep beside them, to the demo data and forgets what is stored. */
  reset: open((): void => {
    endUndo();
    DB.forget();
    renewTables();
    remember();
    RECENT.length = 0;
    store.forget('recent');
    if (isFollowing()) return;
    erase();
    tellOthers({ reset: true });
    void DB.flush();
  }),

  off: open((): void => {
    setPersist(false);
    void DB.flush();
  }),

  on(): void {
    setPersist(true);
    fillMeta();
    const now = { n: nextChange(), at: Date.now() };
    for (const e of KEPT.values()) Object.assign(e, now);
    toStore(KEPT.values());
    void DB.flush();
  },
};
