import { html, type Markup, type Piece } from '#kit';
import type { Row } from '../../descriptor/field.ts';
import { attempt } from '../../engine/attempt.ts';
import { idOf, xTitle } from '../../engine/lookup.ts';

/** What a list shows: a frame with `runs` in it, the items that stand in them, and the markup of the item at that place. */
export interface Body<Item = unknown> {
  frame: Markup;
  items: readonly Item[];
  item(item: Item, at: number): Markup;
}

/** How a row or card is called when it has the focus. */
export const nameOf = (type: string, r: Row): string => attempt(() => xTitle(type, r)) || idOf(type, r);

/** What a record shows in its row or card. Where something in it is broken, only this one suffers. */
export const safely = (draw: () => Piece): Markup =>
  attempt(() => html`${draw()}`) ?? html`<span class="toned err">Не удалось показать</span>`;
