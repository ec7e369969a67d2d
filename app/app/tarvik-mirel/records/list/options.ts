import type { Piece } from '#kit';
import type { Row } from '../descriptor/field.ts';

/** How a screen shows the list of a record type. */
export interface ListOptions {
  /** The heading of the panel, and a line below it. */
  title?: Piece;
  sub?: Piece;
  cls?: string;
  /** The first display of the list, until someone chooses another. */
  mode?: 'table' | 'cards' | 'board';
  /** Only these records belong here; its parameter may have the type's own row type. */
  base?(r: never): boolean;
  /** Values of a record that is created from here. */
  preset?(): Row;
  createLbl?: string;
  noCreate?: boolean;
}
