import { BIZ, type Biz, inBiz, PEOPLE, type Person } from '#data';
import { open, S } from '#kit';
import type { AnyField, Row, RowOf } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { xGet } from './lookup.ts';
import { can, xOnly } from './rights.ts';
import { PER } from './state.ts';

/** The records of a type that are there for the user: what pickers, the palette and everything else that searches offers. */
export function xRows<T extends string>(type: T): readonly RowOf<T>[];
export function xRows(type: string): readonly Row[] {
  const rows = ENT[type]?.rows();
  if (!rows || !can(type, 'view')) return [];
  const only = xOnly(type);
  return only ? rows.filter(only) : rows;
}

/** The record of that id if it is there for the user, or null. */
export function xSeen<T extends string>(type: T, id: unknown): RowOf<T> | null;
export function xSeen(type: string, id: unknown): Row | null {
  const r = xGet(type, id);
  return r && can(type, 'view', r) ? r : null;
}

/**
 * The records that the user may choose in a field. Where it keeps a name, like that of the client in an invoice, each of our
 * own people may name any company, also one whose record they can't open. Partners name only what they see.
 */
export const xTargets = ({ ref = '', vkey }: Partial<AnyField>): readonly Row[] =>
  vkey && !ENT[ref]?.personal && !PER()?.ext ? (ENT[ref]?.rows() ?? []) : xRows(ref);

/** Whether screens show the records of a type across all businesses, whichever is chosen. */
export const xWide = open((type: string): boolean => !ENT[type]?.bizK);

/** Those of `xRows` that screens show and count: the chosen business's, and what belongs to the whole holding. */
export function xShown<T extends string>(type: T): readonly RowOf<T>[];
export function xShown(type: string): readonly Row[] {
  const rows = xRows(type);
  if (S.biz === 'all' || xWide(type)) return rows;
  const k = ENT[type]!.bizK!;
  return rows.filter((r) => inBiz(r[k]));
}

/** The businesses of the holding of which the user may hear figures, and may choose one for a record. */
export const xBusinesses = open((): readonly Biz[] => BIZ);

/** The people whom the user can name in a record or mention, whoever may read their personnel files. */
export const xColleagues = open((): readonly Person[] => PEOPLE);
