import type { Row } from '../descriptor/field.ts';
import { freshId } from './journal.ts';
import { idOf, nextId, xGet } from './lookup.ts';
import { META, type Meta, mkey } from './meta.ts';

export interface TrashEntry {
  tid: string;
  /** The record type and the removed record itself. */
  t: string;
  r: Row;
  /** Its history, comments and files, which wait here so that no new record of the same id gets them. */
  m?: Meta;
  at: number;
  /** Where it stood in its table. */
  idx: number;
  who: string;
}

/** Deleted records, newest first. */
export const TRASH: TrashEntry[] = [];

/** Whether no record of the type has the id, had it, or could be taken for having it. */
const isFree = (type: string, id: string): boolean =>
  !!id &&
  id !== 'all' &&
  !xGet(type, id) &&
  !META[mkey(type, id)] &&
  !TRASH.some((e) => e.t === type && idOf(type, e.r) === id);

/** The wanted id, or the next one that is free. */
export function freeId(type: string, wanted: string): string {
  let id = wanted;
  while (!isFree(type, id)) id = nextId(id || freshId('X').toUpperCase());
  return id;
}
