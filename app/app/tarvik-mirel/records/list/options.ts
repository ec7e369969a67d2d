import type { Piece } from '#kit';
import type { Row } from '../descriptor/field.ts';

export const MODES = ['table', 'cards', 'board'] as const;
export type Mode = (typeof MODES)[number];

/** How a screen shows the list of a record type. */
export interface ListOptions {
  /** The heading of the panel, and a line below it. */
  title?: Piece;
  sub?: Piece;
  cls?: string;
  /** The display until someone chooses another. */
  mode?: Mode;
  /** Only these records belong here. It takes the type's own rows: `base: (task: Task) => task.pr === project`. */
  base?(r: never): boolean;
  /** Values of a record that is created from here. */
  preset?(): Row;
  createLbl?: string;
  noCreate?: boolean;
}
