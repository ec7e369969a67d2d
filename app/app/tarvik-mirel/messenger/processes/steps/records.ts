import { FLOW_RUNS } from '#data';
import { ENT, enter, type Row, xCreate, xDefaults, xGet, xMeta } from '#records';
import type { RowOf } from '#records/descriptor/field.ts';

// What the steps of processes do with records.

/** Why a step can't be done, in words for the user: its record is gone, or something has come in between. */
export class Hindrance extends Error {}

/** The record with which a step goes on. */
export function need<T extends string>(type: T, id: string | undefined): RowOf<T> {
  const r = xGet(type, id);
  if (!r) throw new Hindrance(`${ENT[type]!.one}${id ? ` ${id}` : ''}: записи больше нет`);
  return r;
}

/** The latest of these records, if people have made it since a run began, and no other run goes on with it. */
export function madeSince<T extends { id: string }>(began: number, type: 'b2b' | 'po', rows: T[]): T | undefined {
  const taken = new Set(FLOW_RUNS.map(({ ctx }) => ctx[type]));
  const latest = rows.find(({ id }) => !taken.has(id));
  const isNew = latest && xMeta(type, latest.id).h.some(({ k, at }) => k === 'create' && at >= began);
  return isNew ? latest : undefined;
}

/** A new record as its form would make it, with the defaults of all fields that aren't given, but without a message. */
export const make = <T extends string>(type: T, values: Partial<RowOf<T>>): RowOf<T> =>
  xCreate(type, xDefaults(ENT[type]!, values as Row) as Partial<RowOf<T>>, { silent: true, quiet: true });

/**
 * Brings a record to a status as its button does, with all that follows, whoever may press that. It says nothing of it: the
 * step does.
 */
export function moveOn(type: string, id: string | undefined, to: string, values: Row = {}): void {
  const { one, status } = ENT[type]!;
  if (!enter(type, id, { [status!.k]: to, ...values }, { quiet: true, exact: true }))
    throw new Hindrance(`${one} ${id}: изменить статус не удалось`);
}
