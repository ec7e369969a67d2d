import type { AnyField, Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { isEmpty } from '../fields/empty.ts';
import { idOf, xTitle } from './lookup.ts';
import { can } from './rights.ts';

const plain = (value: unknown): string => String(value).trim().toLowerCase();

/** Says which record has a value already; of one that the user may not see, only that there is one. */
export const takenBy = (type: string, other: Row): string =>
  can(type, 'view', other) ? `Уже есть: «${xTitle(type, other)}»` : 'Уже есть в записи, которая вам недоступна';

/** The message when another record has what only a deleted one had, and no two may share. */
export const takenSince = (type: string, r: Row): string | undefined =>
  ENT[type]?.fields.map((f) => taken(f, r[f.k], type)).find(Boolean);

/** The message when another record of the type has the value of a field that no two may share. */
export function taken(f: AnyField, value: unknown, type: string, id?: unknown): string | undefined {
  if (!f.uniq || isEmpty(value)) return;
  const other = ENT[type]?.rows().find((r) => plain(r[f.k]) === plain(value) && idOf(type, r) !== String(id));
  return other && takenBy(type, other);
}
