import type { Ent } from '../descriptor/descriptor.ts';
import type { Row } from '../descriptor/field.ts';
import { persisted } from '../descriptor/registry.ts';
import { idOf } from '../engine/lookup.ts';
import { mkey } from '../engine/meta.ts';

// A change for which nobody calls DB.save isn't kept. In development, the console tells of it.

/** What each record was when it was last looked at. */
let known = new Map<string, string>();
/** The records that have been saved since. */
const saved = new Set<string>();

/** The record as text, without what moves in it by itself. */
function textOf({ type, moving = [] }: Ent, r: Row): [string, string] {
  return [mkey(type, idOf(type, r)), JSON.stringify(r, (k, value) => (moving.includes(k) ? undefined : value))];
}

const now = (): typeof known => new Map(persisted().flatMap((d) => d.rows().map((r) => textOf(d, r))));

/** Takes all records as they stand. */
export function remember(): void {
  if (import.meta.env.DEV) known = now();
  saved.clear();
}

/** Expects that a record has changed. */
export function expectChange(type: string, id: unknown): void {
  if (import.meta.env.DEV) saved.add(mkey(type, id));
}

/** Tells of records that have changed, come or gone, although nobody has saved them. */
export function findUnsaved(): void {
  if (!import.meta.env.DEV || !known.size) return;
  const before = known;
  const after = now();
  for (const key of new Set([...before.keys(), ...after.keys()]))
    if (before.get(key) !== after.get(key) && !saved.has(key))
      console.error('db', `${key} has changed, but was not saved`);
  known = after;
  saved.clear();
}
