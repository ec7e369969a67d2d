import { refill } from '#kit';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { idOf } from '../engine/lookup.ts';
import { mkey } from '../engine/meta.ts';
import { TRASH } from '../engine/trash.ts';
import { demoPlace } from './demo.ts';
import { KEPT } from './kept.ts';

// A table's order is kept as a number for each record that doesn't stand where the demo data have it. So one new
// record says where it stands, whatever becomes of the others. A deleted one keeps its place, in case it comes back.

export const placeOf = (type: string, r: Row): number | undefined => {
  const id = idOf(type, r);
  return KEPT.get(mkey(type, id))?.p ?? demoPlace(type, id);
};

/** So many places between two others. */
export function spread(before: number | undefined, after: number | undefined, many: number): number[] {
  const step = before !== undefined && after !== undefined ? (after - before) / (many + 1) : 1;
  const start = before ?? (after ?? 0) - many - 1;
  return Array.from({ length: many }, (_, i) => start + step * (i + 1));
}

/** Where the records stand. Many of them mostly stand in a row. */
function indexesOf(rows: readonly Row[], wanted: Iterable<Row | null>): Set<number> {
  let next = 0;
  const indexes = [...wanted].map((r) => {
    if (!r) return -1;
    const at = rows.indexOf(r, next);
    next = (at < 0 ? rows.indexOf(r) : at) + 1;
    return next - 1;
  });
  return new Set(indexes.filter((at) => at >= 0));
}

/** The places of records that have changed, come or moved, between those of their neighbours. */
export function findPlaces(type: string, changed: Iterable<Row | null>): Map<Row, number | undefined> {
  const rows = ENT[type]!.rows();
  const found = new Map<Row, number | undefined>();
  const indexes = indexesOf(rows, changed);
  for (const first of indexes) {
    if (indexes.has(first - 1)) continue;
    let i = first;
    while (indexes.has(i)) i++;
    const before = first ? placeOf(type, rows[first - 1]) : undefined;
    const after = i < rows.length ? placeOf(type, rows[i]) : undefined;
    const run = rows.slice(first, i);
    const places = run.map((r) => placeOf(type, r));
    const stand = [before ?? -Infinity, ...places, after ?? Infinity].every(
      (p, at, all) => p !== undefined && (!at || p > all[at - 1]!),
    );
    // What comes to an end of the table stands beyond those that were deleted there.
    const fresh = first
      ? spread(i < rows.length ? before : outermost(type, before).at(-1), after, run.length)
      : spread(undefined, outermost(type, after)[0], run.length);
    run.forEach((r, at) => {
      found.set(r, stand ? places[at] : fresh[at]);
    });
  }
  return found;
}

/** The known ones of a place and those in the trash, in order. */
function outermost(type: string, place: number | undefined): number[] {
  const deleted = TRASH.flatMap(({ t, r }) => (t === type ? placeOf(type, r) : undefined));
  return [place, ...deleted].filter((p) => p !== undefined).sort((a, b) => a - b);
}

/** Puts records into their type's table, each at its place among those that are there, and takes others out. */
export function putIn(type: string, come: readonly { r: Row; p: number }[], gone?: ReadonlySet<Row>): void {
  const rows = ENT[type]!.rows();
  let p = -Infinity;
  const stay = rows.flatMap((r) => {
    // What nobody has saved stays beside its neighbour.
    p = placeOf(type, r) ?? p;
    return gone?.has(r) ? [] : [{ r, p }];
  });
  const all = [...stay, ...come].sort((a, b) => a.p - b.p);
  refill(
    rows,
    all.map(({ r }) => r),
  );
}
