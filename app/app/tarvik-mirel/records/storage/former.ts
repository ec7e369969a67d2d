import { carryDate, dDiff, groupBy, isKeptDate, store } from '#kit';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { idOf } from '../engine/lookup.ts';
import { type Meta, mkey } from '../engine/meta.ts';
import type { TrashEntry } from '../engine/trash.ts';
import { demoPlace, demoRows } from './demo.ts';
import { DB_VER, type Kept } from './kept.ts';
import { spread } from './places.ts';
import { seeTo } from './small.ts';

/** Until now, whole tables were kept, as soon as one of their records had changed. */
interface Document {
  v: number;
  at: number;
  data: Record<string, Row[]>;
  meta: Record<string, Meta>;
  trash: TrashEntry[];
}

export const FORMER_KEY = 'kolmo.db';

/** A record without its dates, which follow the day in demo data. */
const undated = (r: Row | undefined): string =>
  JSON.stringify(r ?? null, (_, value) => (typeof value === 'string' && isKeptDate(value) ? '' : value));

/** How many days the dates of a record that was kept at that time lie from those that the demo data give it today. */
const shifts = (r: Row, demo: Row, at: number): number[] =>
  Object.keys(r).flatMap((k) => {
    const [kept, now] = [r[k], demo[k]].map((value) => (typeof value === 'string' && isKeptDate(value) ? value : null));
    return kept && now ? [(dDiff(carryDate(kept, new Date(at))) ?? 0) - (dDiff(now) ?? 0)] : [];
  });

/** The number that occurs most. */
function commonest(numbers: readonly number[]): number | undefined {
  const groups = [...groupBy(numbers, (n) => n).values()];
  return groups.sort((a, b) => b.length - a.length)[0]?.[0];
}

/** Reads the document. One that isn't ours to read is put aside. */
function read(): Document | undefined {
  const text = localStorage.getItem(FORMER_KEY);
  if (!text) return;
  let stored: Document | undefined;
  try {
    stored = JSON.parse(text);
  } catch {}
  if (stored?.v === DB_VER) {
    seeTo(FORMER_KEY, text);
    return stored;
  }
  localStorage.removeItem(FORMER_KEY);
  localStorage.setItem(`${FORMER_KEY}.${stored?.v ?? 'unreadable'}`, text);
}

/** The records of the former document that somebody has changed. They are the same at every reading. */
export function readFormer(): Kept[] {
  const stored = read();
  if (!stored) return [];
  const { data, meta, at } = stored;
  const trash = Array.isArray(stored.trash) ? stored.trash.filter(({ t }) => ENT[t]) : [];
  const kept: Kept[] = [];
  let created = at * 4096;
  const add = (t: string, id: string, rest: Partial<Kept>): Kept => {
    const u = demoPlace(t, id) === undefined ? ++created : undefined;
    const e = { t, id, u, n: at, at, ...rest };
    kept.push(e);
    return e;
  };
  for (const { t, r, m, ...x } of trash) add(t, idOf(t, r), { r, m, x });
  const lost = new Set(kept.map(({ t, id }) => mkey(t, id)));

  for (const t in data) {
    if (!ENT[t] || !Array.isArray(data[t])) continue;
    const demo = demoRows(t);
    const daysOf = (r: Row) => shifts(r, demo.get(idOf(t, r)) ?? {}, at);
    // The rows that nobody has touched still have the dates of one and the same day.
    const shift = commonest(data[t].flatMap(daysOf));
    let last: number | undefined;
    let run: Kept[] = [];
    const placeRun = (next?: number) => {
      spread(last, next, run.length).forEach((p, i) => {
        run[i].p = p;
      });
      run = [];
    };
    for (const r of data[t]) {
      const id = idOf(t, r);
      const m = meta[mkey(t, id)];
      const same = demo.get(id);
      const isDated = daysOf(r).some((days) => days && days !== shift);
      demo.delete(id);
      const place = demoPlace(t, id);
      const stands = place !== undefined && place > (last ?? -1);
      const isDemo = stands && !isDated && undated(same) === undated(r);
      if (isDemo && m) add(t, id, { part: true, r: {}, m });
      const e = isDemo ? undefined : add(t, id, { r, m });
      if (stands) {
        placeRun(place);
        last = place;
      } else if (e) run.push(e);
    }
    placeRun();
    for (const id of demo.keys()) if (!lost.has(mkey(t, id))) add(t, id, {});
  }
  return kept;
}

/** What stood beside the records had places of its own in the small storage, by these names. */
const VALUES = [
  'agents',
  'aiAtLimit',
  'aiDecisions',
  'aiLimit',
  'aiRoutes',
  'aiRules',
  'aiSources',
  'articles',
  'automation',
  'autonomy',
  'budgetPlans',
  'company',
  'deleg',
  'query',
  'replicas',
  'reports',
  'scheme',
  'segments',
  'slaRules',
  'slaTerms',
  'widgets',
];

export const formerValues = (): { id: string; value: unknown }[] =>
  VALUES.flatMap((id) => {
    const key = `kolmo.${id}`;
    const text = localStorage.getItem(key);
    if (text === null) return [];
    seeTo(key, text);
    const value = store.get<unknown>(id, null);
    return value === null ? [] : { id, value };
  });
