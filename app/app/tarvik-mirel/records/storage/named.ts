import type { Ent } from '../descriptor/descriptor.ts';
import type { Row } from '../descriptor/field.ts';
import { persisted } from '../descriptor/registry.ts';
import { idOf } from '../engine/lookup.ts';
import { mkey } from '../engine/meta.ts';

// A change that nobody names isn't kept. In development, the console tells of it.

/** What each record was when it was last looked at. */
let known = new Map<string, string>();
/** The records whose change has been named since. */
const named = new Set<string>();

/** The record as text, without what moves in it by itself. */
function textOf({ type, moving = [] }: Ent, r: Row): [string, string] {
  return [mkey(type, idOf(type, r)), JSON.stringify(r, (k, value) => (moving.includes(k) ? undefined : value))];
}

const now = (): typeof known => new Map(persisted().flatMap((d) => d.rows().map((r) => textOf(d, r))));

/** Takes all records as they stand. */
export function remember(): void {
  if (import.meta.env.DEV) known = now();
  named.clear();
}

/** Notes that a record's change is known. */
export function name(type: string, id: unknown): void {
  if (import.meta.env.DEV) named.add(mkey(type, id));
}

/** Tells of records that have changed, come or gone, although nobody has named them. */
export function findUnnamed(): void {
  if (!import.meta.env.DEV || !known.size) return;
  const before = known;
  const after = now();
  for (const key of new Set([...before.keys(), ...after.keys()]))
    if (before.get(key) !== after.get(key) && !named.has(key)) console.error('db', `${key} has changed unnamed`);
  known = after;
  named.clear();
}
