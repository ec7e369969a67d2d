import type { Ent } from '../../descriptor/descriptor.ts';
import type { AnyField, Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { xDefaults } from '../../form/body.ts';

/** What has become of a record since it was made, and what must be its own: a copy leaves it behind. */
function ownOf({ fields, key, tk, dupKey, status, anew = [] }: Ent): string[] {
  const isOwn = (f: AnyField) => f.ro || f.calc || ((f.uniq || f.k === dupKey) && f.k !== tk);
  const asked = Object.values(status?.need ?? {}).flatMap((need) => need!.fields);
  const own = [...fields.filter(isOwn), ...asked].map(({ k }) => k).filter((k) => k !== key);
  return status ? [...own, ...anew, status.k] : [...own, ...anew];
}

/** "Договор (копия)", or "Договор (копия 2)" where there is one already. */
function copyName({ rows, F }: Ent, k: string, title: string): string {
  const name = title.replace(/ \(копия(?: \d+)?\)$/, '');
  for (let n = 1; ; n++) {
    const mark = n > 1 ? ` (копия ${n})` : ' (копия)';
    const wanted = name.slice(0, (F[k]?.max ?? Infinity) - mark.length) + mark;
    if (!rows().some((r) => r[k] === wanted)) return wanted;
  }
}

/** What a copy of a record begins with. */
export function xCopy(type: string, r: Row): Row {
  const d = ENT[type]!;
  const copy = structuredClone(r);
  // An id that people enter goes on to the next number.
  if (d.newId) delete copy[d.key];
  for (const k of ownOf(d)) delete copy[k];
  if (d.dup) d.dup(copy);
  else if (d.tk) copy[d.tk] = copyName(d, d.tk, String(r[d.tk]));
  return xDefaults(d, copy);
}
