import type { Ent } from '../../descriptor/descriptor.ts';
import type { AnyField, Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { freeId } from '../../engine/ids.ts';
import { isEmpty } from '../../fields/empty.ts';
import { formFields, xDefaults } from '../../form/body.ts';

/** What another record may have as well: most of what people enter of it. */
function sharedKeys(d: Ent): string[] {
  const { status, tk, dupKey, anew = [], copied = [] } = d;
  const asked = Object.values(status?.need ?? {}).flatMap((need) => need!.fields);
  const own = [status?.k, dupKey, ...asked.map(({ k }) => k), ...anew];
  const entered = formFields(d, 'create').filter(({ k, uniq }) => k === tk || !(uniq || own.includes(k)));
  return [...entered.map(({ k }) => k), ...copied];
}

/** "Договор (копия)", or "Договор (копия 2)" where there is one already. */
function copyName({ rows }: Ent, { k, max = Infinity }: AnyField, title: string): string {
  const name = title.replace(/ \(копия(?: \d+)?\)$/, '');
  for (let n = 1; ; n++) {
    const mark = n > 1 ? ` (копия ${n})` : ' (копия)';
    const wanted = name.slice(0, max - mark.length) + mark;
    if (!rows().some((r) => r[k] === wanted)) return wanted;
  }
}

/** What a copy of a record begins with. */
export function xCopy(type: string, r: Row): Row {
  const d = ENT[type]!;
  const copy = structuredClone(Object.fromEntries(sharedKeys(d).map((k) => [k, r[k]])));
  // An id that people enter goes on to the next number.
  if (!d.newId) copy[d.key] = freeId(type, r[d.key]);
  const title = d.tk && d.F[d.tk];
  if (d.dup) d.dup(copy, r);
  else if (title && title.t === 'text' && !isEmpty(r[title.k])) copy[title.k] = copyName(d, title, String(r[title.k]));
  return xDefaults(d, copy);
}
