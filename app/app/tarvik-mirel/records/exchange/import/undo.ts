import { groupBy, plural } from '#kit';
import { cnt, ENT, gw, persisted } from '../../descriptor/registry.ts';
import { xGet } from '../../engine/lookup.ts';
import { xDelete } from '../../engine/operations/delete.ts';
import type { ImportResult } from './run.ts';

/** Those records of a type that no other record refers to. */
function unused(type: string, ids: readonly string[]): string[] {
  const { key } = ENT[type]!;
  const held = persisted().flatMap(({ fields, rows }) =>
    fields
      .filter(({ ref }) => ref === type)
      .map(({ k, vkey = key }) => ({ vkey, values: new Set(rows().flatMap((r) => r[k])) })),
  );
  return ids.filter((id) => {
    const r = xGet(type, id);
    return r && !held.some(({ vkey, values }) => values.has(r[vkey]));
  });
}

/** Deletes what an import has created, and says how much that was. What was in the trash before stays there. */
export function undoImport(type: string, { made, along }: ImportResult): string {
  const gone = [[type, xDelete(type, made, { quiet: true, spare: true }).length] as const];
  for (const [t, found] of groupBy(along, ([t]) => t)) {
    const ids = unused(
      t,
      found.map(([, id]) => id),
    );
    if (ids.length) gone.push([t, xDelete(t, ids, { quiet: true, spare: true }).length]);
  }
  const [[, n]] = gone;
  const deleted = plural(n, gw(ENT[type]!, 'удалён', 'удалена', 'удалено'), 'удалено', 'удалено');
  return `${deleted} ${gone.map(([t, n]) => cnt(t, n)).join(' и ')}`;
}
