import { ENT, enter, type Row, xGet } from '#records';

// What the steps of processes do with records. A step whose record isn't there any more, or can't go on, isn't done: the
// error says why.

/** The record with which a step goes on. */
export function need<T extends string>(type: T, id: string | undefined): NonNullable<ReturnType<typeof xGet<T>>> {
  const r = xGet(type, id);
  if (!r) throw new Error(`${ENT[type]!.one}${id ? ` ${id}` : ''}: записи больше нет`);
  return r;
}

/**
 * Brings a record to a status as its button does, with all that follows, whoever may press that. It says nothing of it: the
 * step does.
 */
export function moveOn(type: string, id: string | undefined, to: string, values: Row = {}): void {
  const { one, status } = ENT[type]!;
  if (!enter(type, id, { [status!.k]: to, ...values }, { quiet: true, exact: true }))
    throw new Error(`${one} ${id}: изменить статус не удалось`);
}
