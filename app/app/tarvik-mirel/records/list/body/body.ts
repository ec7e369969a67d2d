import type { Markup } from '#kit';

/** What a list shows: a frame with `runs` in it, the items that stand in them, and the markup of an item. */
export interface Body<Item = unknown> {
  frame: Markup;
  items: readonly Item[];
  item(item: Item): Markup;
}
