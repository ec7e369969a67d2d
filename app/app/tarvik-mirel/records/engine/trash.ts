import type { Row } from '../descriptor/field.ts';
import { idOf } from './lookup.ts';
import type { Meta } from './meta.ts';
import { can } from './rights.ts';

export interface TrashEntry {
  tid: string;
  /** The record type and the removed record itself. */
  t: string;
  r: Row;
  /** Its history, comments and files, which wait here so that no new record of the same id gets them. */
  m?: Meta;
  at: number;
  /** Its index in the table when it was deleted. */
  idx: number;
  who: string;
  /** Nobody has deleted it by hand, so it goes first when the trash is full. */
  spare?: true;
}

/** So many deleted records are kept. */
export const TRASH_SIZE = 200;

/** Deleted records, newest first, and after them the spare ones, alike. */
export const TRASH: TrashEntry[] = [];

/** What the trash keeps of the record that had the id. */
export const inTrash = (type: string, id: unknown): TrashEntry | undefined =>
  TRASH.find(({ t, r }) => t === type && idOf(t, r) === String(id));

/** Those of them that the user has the right to deal with. */
export const trashed = (): TrashEntry[] => TRASH.filter(({ t, r }) => can(t, 'delete', r));
