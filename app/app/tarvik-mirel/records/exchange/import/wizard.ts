import type { Modal, Piece } from '#kit';
import type { FileRow, ImportRow, OnTwin } from './read-rows.ts';

/** An import under way, from the file to the records. */
export interface Wizard {
  t: string;
  root: Modal;
  step: 'file' | 'columns' | 'check' | 'done';
  /** The table as it was pasted or read from a file. */
  text: string;
  head: readonly string[];
  rows: FileRow[];
  /** The field of each column; an empty text leaves the column out. */
  map: string[];
  onTwin: OnTwin;
  checked: ImportRow[];
  /** How far the import has come, in per cent. */
  progress: number;
  result?: ImportResult;
}

export interface ImportResult {
  /** The ids of the new records. */
  made: string[];
  updated: number;
  skipped: number;
  /** The browser has kept it all. */
  stored: boolean;
}

/** What a step shows, and the buttons below. */
export type Step = (wizard: Wizard) => { body: Piece; foot: Piece };
