import { TAX } from '#data';
import { isoDay, today0 } from '#kit';
import type { Addition } from '../../descriptor/descriptor.ts';
import type { Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { demoRows } from '../../storage/demo.ts';
import { idOf, xGet } from '../lookup.ts';
import { addedTo, type Figures, RECEIVERS } from './sums.ts';

/** The figures of a type that have begun anew since then. One that a record doesn't have yet does so, too. */
function begunAnew(type: string, since: Date, r?: Row): string[] {
  const periods = ENT[type]?.fields.filter(({ per }) => per) ?? [];
  if (!periods.length) return [];
  const [then, now] = [isoDay(since), isoDay(today0())];
  const isOver = { day: then !== now, month: then.slice(0, 7) !== now.slice(0, 7) };
  return periods.filter(({ k, per }) => isOver[per!] || (r && !(k in r))).map(({ k }) => k);
}

/** What demo records have added to the figures of a record. */
const demoAdded = (r: Row): Figures => (r.demoAdded as Figures | undefined) ?? {};

/**
 * Makes the figures of a record that was kept right for today, before it is laid over the demo data. Its own day had other
 * demo records, which had added something else to it.
 */
export function fitFigures(type: string, r: Row, written: Date, isPart = false): void {
  for (const [to, , figures] of (r.demoAdds ?? []) as Addition[])
    for (const k of begunAnew(to, written)) delete (figures as Figures)[k];
  if (!RECEIVERS.has(type)) return;

  // One that the demo data don't have, or have under another id, keeps what it has got.
  const now = demoAdded(xGet(type, idOf(type, r)) ?? r);
  const then = demoAdded(r);
  const added = { ...addedTo(r) };
  for (const k in { ...then, ...now }) added[k] = TAX.r2((added[k] ?? 0) + (now[k] ?? 0) - (then[k] ?? 0));
  const over = begunAnew(type, written, isPart ? undefined : r);
  const first = over.length ? demoRows(type).get(idOf(type, r)) : undefined;
  for (const k of over) {
    if (isPart && !(k in r)) continue;
    r[k] = first?.[k] ?? 0;
    added[k] = now[k] ?? 0;
  }
  if (!isPart && Object.keys(added).length) Object.assign(r, { added, demoAdded: now });
}
