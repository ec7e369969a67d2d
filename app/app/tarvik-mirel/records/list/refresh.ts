import { $$, A } from '#kit';
import { type ListState, xl, xlSave } from './state.ts';

/** A list on the page. */
export interface RecordList extends HTMLElement {
  /** Brings it up to date. */
  draw(): void;
  /** Shows at once the first records of a search. */
  drawFound(): void;
}

/**
 * Draws all lists of a type after their state has changed: only what differs.
 * Changed records don't come here but through `xChanged`, or `refresh` where someone changed them by hand.
 */
export function xvRefresh(type: string): void {
  for (const list of $$<RecordList>(`record-list[data-t="${type}"]`)) list.draw();
}

/**
 * Registers an action that changes the state of the list which the element names in `data-t`.
 * With `keep`, it changes settings that last until the next run.
 */
export function listAction(
  name: string,
  change: (list: ListState, el: HTMLElement, event?: Event) => void,
  keep?: 'keep',
): void {
  A[name] = (el, event) => {
    const type = el.dataset.t!;
    change(xl(type), el, event);
    if (keep) xlSave(type);
    xvRefresh(type);
  };
}
