import { $$, A, afterFrame } from '#kit';
import { type ListState, xl, xlSave } from './state.ts';

/** A list on the page. */
export interface RecordList extends HTMLElement {
  /** Brings it up to date. */
  draw(): void;
  /** Shows only the first records, where nothing around them has to change for it. */
  drawFirst(): void;
}

const lists = (type: string) => $$<RecordList>(`record-list[data-t="${type}"]`);

/**
 * Draws all lists of a type after their state has changed: only what differs.
 * Changed records don't come here but through `xChanged`, or `refresh` where someone changed them by hand.
 */
export function xvRefresh(type: string): void {
  for (const list of lists(type)) list.draw();
}

/** Draws the records that come first at once; how many there are, and all else around them, a frame later. */
export function xvRefreshFirst(type: string): void {
  for (const list of lists(type)) list.drawFirst();
  afterFrame(() => xvRefresh(type));
}

/**
 * Registers an action that changes the state of the list which the element names in `data-t`.
 * With `keep`, it changes settings that last until the next run.
 */
export function listAction(
  name: string,
  change: (list: ListState, el: HTMLElement, event?: Event) => void,
  keep?: 'keep',
  draw = xvRefresh,
): void {
  A[name] = (el, event) => {
    const type = el.dataset.t!;
    change(xl(type), el, event);
    if (keep) xlSave(type);
    draw(type);
  };
}
