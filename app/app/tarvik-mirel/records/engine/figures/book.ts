import { TAX } from '#data';
import type { Addition, Change } from '../../descriptor/descriptor.ts';
import type { Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { DB } from '../../storage/database.ts';
import { demoPlace, takeDemo } from '../../storage/demo.ts';
import { BESIDE, KEPT } from '../../storage/kept.ts';
import { attempt } from '../attempt.ts';
import { xChanged } from '../changes.ts';
import { xLog } from '../history.ts';
import { idOf, xGet, xNamed } from '../lookup.ts';
import { mkey } from '../meta.ts';
import { replaceName } from '../names.ts';
import { xPlain } from '../plain.ts';
import { TRASH } from '../trash.ts';
import { workOut } from '../up-to-now.ts';
import {
  countAll,
  countRecord,
  deletedOne,
  dueTo,
  missing,
  noteAdditions,
  RECEIVERS,
  receiver,
  takeAdditions,
} from './sums.ts';

// Records add to the figures of others: a received order to the stock, an approved vacation to the days that are left.
// Their types declare what (`adds`). Whatever saves a record books the difference here.
//
// Each record notes in `added` how much of all that its figures have in them. So one that comes back from the trash, or
// that another window has changed at the same time, makes up for the rest.

/** Others get a new name for a record just now. Its figures stay as they are. */
let isRenaming = false;

/** Makes up for what a record's figures lack. Its history tells why, where somebody has just done it. */
function catchUp(type: string, r: Row, why?: string): void {
  const { F } = ENT[type]!;
  const changes = Object.entries(missing(type, r)).map(
    ([k, n]): Change => ({ k, from: r[k], to: TAX.r2(Number(r[k] ?? 0) + n) }),
  );
  if (!changes.length) return;
  r.added = dueTo(type, r);
  for (const { k, to } of changes) r[k] = to;
  attempt(() => workOut(type, r, 'update', changes));
  const id = idOf(type, r);
  for (const { k, from, to } of why ? changes : []) {
    const f = F[k];
    if (f && !f.nolog) xLog(type, id, { k: 'upd', f: k, from: xPlain(f, from, r), to: xPlain(f, to, r), text: why });
  }
  xChanged(type, id);
}

/** Takes the figures of a record as they stand: they have all in them that others add. */
function takeFigures(type: string, r: Row): void {
  if (Object.keys(missing(type, r)).length) r.added = dueTo(type, r);
}

/** Begins the figures of a new record, whatever it is a copy of. It gets nothing that was meant for a deleted one of its name. */
export function beginFigures(type: string, r: Row): void {
  delete r.demoAdds;
  delete r.demoAdded;
  takeFigures(type, r);
}

/** A deleted record is gone for good, but the figures of others stay as they are without it. */
export function forgetRecord(type: string, r: Row): void {
  DB.save(type, idOf(type, r));
  if (!r.demoAdds) return;
  countAll();
  for (const [t, ref] of r.demoAdds as Addition[]) {
    const other = receiver(t, ref);
    if (!other) continue;
    takeFigures(t, other);
    DB.save(t, idOf(t, other));
  }
}

/** Books what a record that has changed, or is gone, adds to others now (`adds`). */
export function bookFigures(type: string, id: unknown): void {
  if (!ENT[type]?.adds && !RECEIVERS.has(type)) return;
  const r = xGet(type, id);
  const [now = [], before = []] = countRecord(type, id, r);
  if (isRenaming) return;
  const own = r ?? deletedOne(type, String(id));
  for (const [t, ref, , why] of [...now, ...before.map(([t, ref]) => [t, ref] as const)]) {
    const other = receiver(t, ref);
    if (other) catchUp(t, other, why ?? (own && xNamed(type, own)));
  }
  if (r) catchUp(type, r);
}

/** Counts all anew, after the tables have got other rows, and settles with each record that gets something. */
function settleAll(settle: (type: string, r: Row) => void, count = countAll): void {
  count();
  for (const type of RECEIVERS) for (const r of ENT[type]!.rows()) settle(type, r);
}

// The demo figures have in them what the demo records add.
takeDemo.wrap((inner) => () => {
  settleAll((type, r) => {
    takeFigures(type, r);
    if (r.added) r.demoAdded = r.added;
  }, takeAdditions);
  inner();
});

/** Stands beside records that have `added`. Before there was any, the stored figures were complete. */
const MARK = 'figures';
const isMarked = (): boolean => KEPT.has(mkey(BESIDE, MARK));
let isLoaded = false;

/** Settles with a record of that time. */
function takeOver(type: string, r: Row): void {
  const id = idOf(type, r);
  const isStored = KEPT.has(mkey(type, id));
  if (isStored) takeFigures(type, r);
  else catchUp(type, r);
  if (isStored && r.added) DB.save(type, id);
}

DB.load.wrap((inner) => () => {
  const loaded = inner();
  isLoaded = true;
  if (!loaded) return loaded;
  const isFormer = !isMarked();
  settleAll(isFormer ? takeOver : catchUp);
  if (isFormer) for (const { t, r } of TRASH) if (RECEIVERS.has(t)) takeOver(t, r);
  return loaded;
});

DB.reset.wrap((inner) => () => {
  inner();
  settleAll(catchUp);
});

DB.save.wrap((inner) => (type, id, fields) => {
  if (isLoaded && !isMarked()) DB.saveValue(MARK, true);
  const { adds, afterwards } = ENT[type] ?? {};
  const isDemo = adds && (!fields || afterwards) && demoPlace(type, String(id)) !== undefined;
  const r = isDemo && (xGet(type, id) ?? deletedOne(type, String(id)));
  if (r) noteAdditions(type, r);
  inner(type, id, fields);
  bookFigures(type, id);
});

replaceName.wrap((inner) => (renaming) => {
  isRenaming = true;
  try {
    return inner(renaming);
  } finally {
    isRenaming = false;
  }
});
