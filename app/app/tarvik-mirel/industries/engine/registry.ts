import type { Piece } from '#kit';
import type { Descriptor } from '#records';
import type { ModuleId } from '#shell';

/** A figure with a word on it and an icon. */
export type Figure = readonly [label: string, value: string | number, about: Piece, icon: string];

/** A screen on which people work, as a tab. */
export type Work = [tab: string, label: string, body: () => Piece];

/** A line of work: its records, with a module that lists, works on and sums them up. */
export interface Industry<R extends object> {
  /** Also the route of the module. */
  id: ModuleId;
  /** What the catalog says of it. */
  about: string;
  n: string;
  icon: string;
  /** What else it is found by. */
  kw: string;
  sub: string;
  help: string;
  /** The tab that lists the records. */
  listL: string;
  /** What the menu "Создать" calls a record of it: "Кассовую смену". */
  createL: string;
  ent: Descriptor<R>;
  kpis(rows: readonly R[]): Figure[];
  /** The assistant's hint above the list, if it has one for these records. */
  mirel(rows: readonly R[]): Piece;
  /** The bars of the analytics, with what they are. */
  statT: string;
  statS?: string;
  statF?(value: number): string;
  /** The value of a full bar, where it isn't the largest one. */
  statMax?: number;
  stats(rows: readonly R[]): { l: string; v: number }[];
  /** Between the list and the analytics. */
  work: Work[];
  /** Runs after every drawing, as that of other modules does. */
  mount?(view: HTMLElement, tab: string | null): void;
}

/** The industries by the ids of their modules, in the order of the sidebar. */
export const VMODS: Record<string, Industry<object> | undefined> = {};
