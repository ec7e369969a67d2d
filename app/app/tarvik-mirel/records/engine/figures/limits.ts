import { TAX } from '#data';
import type { Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { unkey } from '../meta.ts';
import { xEq } from '../plain.ts';
import { additions, addUp, countedOf, deletedOne, missing, receiver } from './sums.ts';

/**
 * What to say when records, as they would stand, take more from others than these have; without `after`, when they are
 * deleted. The figure's field has the words (`short`). Whoever creates records without a form asks this first.
 */
export function lacking(type: string, ids: readonly unknown[], after: readonly object[] = []): string | undefined {
  if (!ENT[type]!.adds) return;
  const before = ids.flatMap((id) => countedOf(type, id));
  const now = after.flatMap((r) => additions(type, r as Row));
  if (xEq(before, now)) return;
  const had = addUp(before, 1, new Map());
  for (const [key, change] of addUp(now, 1, addUp(before, -1, new Map())))
    for (const k in change) {
      const [t, ref] = unkey(key);
      const f = ENT[t]!.F[k];
      const r = change[k] < 0 && f?.short && (receiver(t, ref) ?? deletedOne(t, ref));
      if (!r) continue;
      const left = Number(r[k] ?? 0) + (missing(t, r)[k] ?? 0);
      // What the records have taken before, they may keep.
      const own = Math.min(0, had.get(key)?.[k] ?? 0);
      if (TAX.r2(left + change[k]) < (f.min ?? 0)) return f.short!(TAX.r2(left - own), r);
    }
}
