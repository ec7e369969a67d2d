import { TAX } from '#data';
import { store } from '#kit';
import type { Addition, Change, Ent } from '../descriptor/descriptor.ts';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { DB } from '../storage/database.ts';
import { takeDemo } from '../storage/demo.ts';
import { KEPT } from '../storage/kept.ts';
import { attempt } from './attempt.ts';
import { xChanged } from './changes.ts';
import { xLog } from './history.ts';
import { idOf, xGet, xNamed, xRefGet } from './lookup.ts';
import { mkey, unkey } from './meta.ts';
import { replaceName } from './names.ts';
import { xEq, xPlain } from './plain.ts';
import { TRASH } from './trash.ts';

// Records add to the figures of others: a received order to the stock, an approved vacation to the days that are left.
// Their types declare what (`adds`). Whatever saves a record books the difference here.
//
// Each record notes in `added` how much of all that its figures have in them. So one that comes back from the trash, or
// that another window has changed at the same time, makes up for the rest.

type Figures = Record<string, number>;

/** What records add to others, by the id or the unique title of those. */
const sums = new Map<string, Figures>();
/** What each record has in these sums. */
const counted = new Map<string, readonly Addition[]>();
/** The types whose records get something. */
const receivers = new Set<string>();
/** Others get new names for a record just now. Its figures stay as they are. */
let isRenaming = false;

const additions = (type: string, r: Row): readonly Addition[] =>
  attempt(() => ENT[type]!.adds?.(r))?.filter(([to, ref]) => ref && ENT[to]) ?? [];

function count(all: readonly Addition[], sign = 1, into = sums): typeof sums {
  for (const [type, ref, figures] of all) {
    const key = mkey(type, ref);
    const sum: Figures = { ...into.get(key) };
    for (const [k, n] of Object.entries(figures)) sum[k] = TAX.r2((sum[k] ?? 0) + sign * n);
    into.set(key, sum);
    receivers.add(type);
  }
  return into;
}

/** The field by which records may be named besides their ids, where no two share it. */
function titleKey(type: string): string | undefined {
  const { tk, F } = ENT[type]!;
  return tk && F[tk]?.uniq ? tk : undefined;
}

/** The record that an addition names. */
const named = (type: string, ref: string): Row | null => xRefGet({ ref: type, vkey: titleKey(type) }, ref);

/** The same among deleted records. */
const trashed = (type: string, ref: string): Row | undefined =>
  TRASH.find(({ t, r }) => t === type && (idOf(t, r) === ref || r[titleKey(t) ?? ''] === ref))?.r;

/** What all others add to a record. */
function dueTo(type: string, r: Row): Figures {
  const title = titleKey(type);
  const due: Figures = { ...sums.get(mkey(type, idOf(type, r))) };
  const byTitle = (title && sums.get(mkey(type, r[title]))) || {};
  for (const k in byTitle) due[k] = TAX.r2((due[k] ?? 0) + byTitle[k]);
  return due;
}

const addedTo = (r: Row): Figures => (r.added as Figures | undefined) ?? {};

/** Makes up for what a record's figures don't have in them yet. Its history tells why, where somebody has just done it. */
function catchUp(type: string, r: Row, why?: string): void {
  const { F, prep } = ENT[type]!;
  const [had, due] = [addedTo(r), dueTo(type, r)];
  const changes = Object.keys({ ...had, ...due }).flatMap((k): Change[] => {
    const more = (due[k] ?? 0) - (had[k] ?? 0);
    return more ? [{ k, from: r[k], to: TAX.r2(Number(r[k] ?? 0) + more) }] : [];
  });
  if (!changes.length) return;
  r.added = due;
  for (const { k, to } of changes) r[k] = to;
  attempt(() => prep?.(r, 'update', changes));
  const id = idOf(type, r);
  if (why)
    for (const { k, from, to } of changes) {
      const f = F[k];
      if (f && !f.nolog) xLog(type, id, { k: 'upd', f: k, from: xPlain(f, from, r), to: xPlain(f, to, r), text: why });
    }
  xChanged(type, id);
}

/** Books what a record that was saved, or is gone, adds to others now. */
function book(type: string, id: unknown): void {
  const r = xGet(type, id);
  const key = mkey(type, id);
  const before = counted.get(key) ?? [];
  const now = r ? additions(type, r) : [];
  if (!xEq(before, now)) {
    counted.set(key, now);
    count(now, 1, count(before, -1));
    const own = r ?? trashed(type, String(id));
    const name = own && xNamed(type, own);
    const settle = ([t, ref]: Addition, why = name) => {
      const target = isRenaming ? null : named(t, ref!);
      if (target) catchUp(t, target, why);
    };
    for (const one of now) settle(one, one[3]);
    for (const one of before) settle(one);
  }
  if (r && receivers.has(type) && !isRenaming) catchUp(type, r);
}

/** Counts all anew, after the tables have got other rows, and settles with each record that gets something. */
function countAll(settle: (type: string, r: Row) => void): void {
  sums.clear();
  counted.clear();
  for (const { type, rows, adds } of Object.values(ENT) as Ent[])
    for (const r of adds ? rows() : []) {
      const now = additions(type, r);
      if (!now.length) continue;
      counted.set(mkey(type, idOf(type, r)), now);
      count(now);
    }
  for (const type of receivers) for (const r of ENT[type]!.rows()) settle(type, r);
}

/** Takes the figures of a record as they stand: they have all in them that others add. Returns whether that is news. */
export function takeFigures(type: string, r: Row): boolean {
  const due = dueTo(type, r);
  if (xEq(addedTo(r), due)) return false;
  r.added = due;
  return true;
}

/**
 * What to say when records, as they would stand, take more from others than these have; without `after`, when they are
 * deleted. The figure's field has the words (`short`). Whoever creates records without a form asks this first.
 */
export function lacking(type: string, ids: readonly unknown[], after: readonly object[] = []): string | undefined {
  if (!ENT[type]!.adds) return;
  const before = ids.flatMap((id) => counted.get(mkey(type, id)) ?? []);
  const now = after.flatMap((r) => additions(type, r as Row));
  if (xEq(before, now)) return;
  const had = count(before, 1, new Map());
  for (const [key, moved] of count(now, 1, count(before, -1, new Map())))
    for (const k in moved) {
      const [t, ref] = unkey(key);
      const f = ENT[t]!.F[k];
      const target = moved[k] < 0 && f?.short && (named(t, ref) ?? trashed(t, ref));
      if (!target) continue;
      // A deleted one gets what it has missed when it returns.
      const there = Number(target[k] ?? 0) + (dueTo(t, target)[k] ?? 0) - (addedTo(target)[k] ?? 0);
      const own = Math.min(0, had.get(key)?.[k] ?? 0);
      if (TAX.r2(there + moved[k]) < (f.min ?? 0)) return f.short!(TAX.r2(there - own), target);
    }
}

/** Whether what is stored has `added`. Before there was any, the stored figures were complete. */
let isKept = store.get('figures', false);

function takeOver(type: string, r: Row): void {
  const id = idOf(type, r);
  if (!KEPT.has(mkey(type, id))) catchUp(type, r);
  else if (takeFigures(type, r)) DB.save(type, id);
}

// The demo figures have in them what the demo records add.
takeDemo.wrap((inner) => () => {
  countAll(takeFigures);
  inner();
});

DB.load.wrap((inner) => () => {
  const loaded = inner();
  if (loaded) countAll(isKept ? catchUp : takeOver);
  return loaded;
});

DB.reset.wrap((inner) => () => {
  inner();
  countAll(catchUp);
});

DB.save.wrap((inner) => (type, id, fields) => {
  if (!isKept) store.set('figures', true);
  isKept = true;
  inner(type, id, fields);
  if (ENT[type]?.adds || receivers.has(type)) book(type, id);
});

replaceName.wrap((inner) => (renaming) => {
  isRenaming = true;
  try {
    return inner(renaming);
  } finally {
    isRenaming = false;
  }
});
