import type { Modal, Piece } from '#kit';
import type { TableRow } from '../csv.ts';
import type { ImportRow, OnTwin } from './read-rows.ts';
import type { ImportResult } from './run.ts';

/** An import under way, from the file to the records. */
export interface Wizard {
  t: string;
  root: Modal;
  step: 'file' | 'columns' | 'check' | 'done';
  /** The table as it was pasted or read from a file. */
  text: string;
  /** The file that it was read from. */
  file?: string;
  head: readonly string[];
  rows: TableRow[];
  /** The field of each column; an empty text leaves the column out. */
  map: string[];
  onTwin: OnTwin;
  checked: ImportRow[];
  /** What is being done to a long table, and how far that is, in per cent. */
  busy?: { what: string; progress: number };
  result?: ImportResult;
  /** The browser has kept it all. */
  stored?: boolean;
}

/** What a step shows, and the buttons below. */
export type Step = (wizard: Wizard) => { body: Piece; foot: Piece };
