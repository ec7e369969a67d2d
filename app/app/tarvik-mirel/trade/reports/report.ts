import type { Bar, Markup } from '#kit';

type Cell = string | number;

/** A table of figures that can be saved as a file. */
export interface Report {
  /**
   * Its columns. The first one, which has no kind, takes the room that the others leave. An extra one is there only where
   * there is room for it.
   */
  columns: readonly (readonly [
    title: string,
    kind?: 'text' | 'extra' | 'number' | 'money' | 'class',
    width?: number,
  ])[];
  rows: readonly (readonly Cell[])[];
  /** The names and values that are compared beside it, the largest first. */
  top?: readonly Bar[];
  /** What else stands there. */
  side?: () => Markup;
}
