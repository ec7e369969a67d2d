import { type Data, html, type Markup, type Piece, S, type Tone } from '#kit';

declare module '#kit/state/state.ts' {
  interface State {
    /** The day that the schedules of the industries show, counted from today. */
    vxDay: number;
  }
}
S.vxDay = 0;

/** A booking on the grid. */
export interface Slot {
  /** The key of its column. */
  col: string;
  /** "09:30" */
  tm: string;
  /** Minutes. */
  dur: number;
  t: string;
  s?: string;
  tone?: Tone;
  /** What a click does. */
  use: Data;
}

export interface TimeGrid {
  /** Who or what is booked: doctors, halls, posts. */
  cols: readonly { k: string; l: string; sub?: Piece }[];
  /** The hours that show, and how far apart its times are, in minutes. */
  from: number;
  to: number;
  step: number;
  /** Whether it is today's. */
  now: boolean;
  /** The action of a click on free time. It finds the column in `data-col` and the time in `data-tm`. */
  empty: string;
  items: readonly Slot[];
}

/** A day by the hour, with a column for each person or place. */
export const vxGrid = (grid: TimeGrid): Markup => html`${grid.items.length}`;

/** The choice of the day that all schedules share. */
export const vxDaySeg = (): Markup => html``;
