import { TAX } from '#data';
import type { Addition, Ent } from '../../descriptor/descriptor.ts';
import type { Row } from '../../descriptor/field.ts';
import { ENT, persisted } from '../../descriptor/registry.ts';
import { KEPT } from '../../storage/kept.ts';
import { attempt } from '../attempt.ts';
import { idOf, xRefGet } from '../lookup.ts';
import { mkey, unkey } from '../meta.ts';
import { xEq } from '../plain.ts';
import { TRASH } from '../trash.ts';

/** Amounts by the fields that they are for. */
export type Figures = Record<string, number>;

/** What records add to others, by the keys of `META`. Some name the other one by its title instead of its id. */
const sums = new Map<string, Figures>();
/** What each record has in these sums. */
const counted = new Map<string, readonly Addition[]>();
/** What today's demo records add. The demo figures have it in them. */
const inDemo = new Map<string, readonly Addition[]>();
/** The types whose records get something, or have got it before. */
export const RECEIVERS = new Set<string>();

/** What a record adds to others as it stands. */
export const additions = (type: string, r: Row): readonly Addition[] =>
  attempt(() => ENT[type]!.adds?.(r))?.filter(([to, ref]) => ref && ENT[to]) ?? [];

/** What the record of that id had added when it was counted last. */
export const countedOf = (type: string, id: unknown): readonly Addition[] => counted.get(mkey(type, id)) ?? [];

/** Puts additions into sums, or takes them out again. */
export function addUp(all: readonly Addition[], sign = 1, into = sums): typeof sums {
  for (const [type, ref, figures] of all) {
    const key = mkey(type, ref);
    const sum: Figures = { ...into.get(key) };
    for (const [k, n] of Object.entries(figures)) sum[k] = TAX.r2((sum[k] ?? 0) + sign * n);
    into.set(key, sum);
    RECEIVERS.add(type);
  }
  return into;
}

/** Counts a record as it stands, or is gone. Returns what it adds now and did before, unless that is the same. */
export function countRecord(type: string, id: unknown, r: Row | null): (readonly Addition[])[] {
  const before = countedOf(type, id);
  const now = r ? additions(type, r) : [];
  if (xEq(before, now)) return [];
  counted.set(mkey(type, id), now);
  addUp(now, 1, addUp(before, -1));
  return [now, before];
}

/** Takes what all records add now for what the demo figures have in them. */
export function takeAdditions(): void {
  inDemo.clear();
  countAll();
  for (const [key, all] of counted) {
    // By their ids, as people may rename them.
    const named = all.map(([type, ref, figures]) => {
      const r = receiver(type, ref);
      return [type, r ? idOf(type, r) : ref, figures] as Addition;
    });
    inDemo.set(key, named);
  }
}

/**
 * Notes what the demo figures have in them of a demo record that somebody changes. On another day they have other records in
 * them, and only what people have changed of this one counts.
 */
export function noteAdditions(type: string, r: Row): void {
  r.demoAdds ??= structuredClone(inDemo.get(mkey(type, idOf(type, r))) ?? []);
}

/**
 * What the demo figures have in them of a demo record that has gone on by itself since people touched it: as much more as it
 * adds now.
 */
export function goneOn(type: string, was: Row, r: Row): Addition[] {
  const before = addUp(additions(type, was), -1, addUp((was.demoAdds ?? []) as Addition[], 1, new Map()));
  return [...addUp(additions(type, r), 1, before)].map(
    ([key, figures]) => [...unkey(key), figures] as unknown as Addition,
  );
}

/**
 * How much of a figure the records of a type have got from all others, and have given them: for goods, what has come into the
 * warehouse and left it with a document.
 */
export function turnover(type: string, k: string): Map<string, { got: number; given: number }> {
  const found = new Map<string, { got: number; given: number }>();
  for (const all of counted.values())
    for (const [to, ref, figures] of all) {
      if (to !== type) continue;
      const { got, given } = found.get(String(ref)) ?? { got: 0, given: 0 };
      const n = (figures as Figures)[k] ?? 0;
      found.set(String(ref), { got: TAX.r2(got + Math.max(0, n)), given: TAX.r2(given - Math.min(0, n)) });
    }
  return found;
}

/** Counts the records of a type. */
function countType({ type, rows }: Ent): void {
  for (const r of rows()) countRecord(type, idOf(type, r), r);
  for (const r of [...rows(), ...TRASH.filter(({ t }) => t === type).map((entry) => entry.r)]) {
    if (!r.demoAdds) continue;
    addUp(r.demoAdds as Addition[], -1);
    addUp(inDemo.get(mkey(type, idOf(type, r))) ?? []);
  }
}

/** Counts the records of all tables anew. */
export function countAll(): void {
  sums.clear();
  counted.clear();
  for (const d of Object.values(ENT) as Ent[]) if (d.adds) countType(d);
  // Where sections leave out demo records that don't fit what people have done, the figures stay.
  for (const [key, all] of inDemo) if (!counted.has(key) && !KEPT.has(key)) addUp(all);
  for (const { type, rows } of persisted()) if (rows().some((r) => r.added)) RECEIVERS.add(type);
  for (const { t, r } of TRASH) if (r.added) RECEIVERS.add(t);
}

/** The field by which records may be named besides their ids, where no two share it. */
function titleKey(type: string): string | undefined {
  const { tk, F } = ENT[type]!;
  return tk && F[tk]?.uniq ? tk : undefined;
}

/** The record that an addition names. */
export const receiver = (type: string, ref: unknown): Row | null => xRefGet({ ref: type, vkey: titleKey(type) }, ref);

/** The deleted record of that id or title. */
export const deletedOne = (type: string, ref: string): Row | undefined =>
  TRASH.find(({ t, r }) => t === type && (idOf(t, r) === ref || r[titleKey(t) ?? ''] === ref))?.r;

/** What all others add to a record. */
export function dueTo(type: string, r: Row): Figures {
  const title = titleKey(type);
  const due: Figures = { ...sums.get(mkey(type, idOf(type, r))) };
  const byTitle = (title && sums.get(mkey(type, r[title]))) || {};
  for (const k in byTitle) due[k] = TAX.r2((due[k] ?? 0) + byTitle[k]);
  return due;
}

/** Whether records add something to one of that id, which may be gone for good. */
export const isAwaited = (type: string, id: string): boolean =>
  Object.values(sums.get(mkey(type, id)) ?? {}).some(Boolean);

/** How much of that its figures have in them. */
export const addedTo = (r: Row): Figures => (r.added as Figures | undefined) ?? {};

/** How much its figures still lack, by field. */
export function missing(type: string, r: Row): Figures {
  const [had, due] = [addedTo(r), dueTo(type, r)];
  const rest = Object.keys({ ...had, ...due }).map((k) => [k, TAX.r2((due[k] ?? 0) - (had[k] ?? 0))] as const);
  return Object.fromEntries(rest.filter(([, n]) => n));
}
