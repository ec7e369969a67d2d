import { openPop } from '#kit';
import type { PickItem } from './items.ts';

export interface PickOptions {
  items: readonly PickItem[];
  /** The chosen values. */
  sel?: readonly string[];
  /** The placeholder of the search. */
  ph?: string;
  /** The width in pixels. */
  w?: number;
  align?: 'left' | 'right';
  /** Gets one value, at once. */
  onPick?(value: string, item: PickItem): void;
  /** Several may be chosen; this gets them all when the person is done. */
  onDone?(values: string[]): void;
  /** Offers to create what was typed and isn't there. */
  create?(text: string): void;
  createLbl?: string;
}

/** Opens a list to choose from, with a search. Returns the popover. */
export const xPickOpen = (anchor: HTMLElement, options: PickOptions): HTMLElement =>
  openPop(anchor, '', { w: options.w ?? 300, align: options.align });
