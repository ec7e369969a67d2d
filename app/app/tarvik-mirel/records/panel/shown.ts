import { A, type Dialog, DRAWER } from '#kit';
import { xRedraw } from '../engine/redraw.ts';
import { onRecord } from '../list/row/record-of.ts';

/** What the record panel shows. */
export interface Shown {
  t: string;
  id: string;
  tab: string;
  /** What the activity tab shows: everything, comments or history. */
  af: 'all' | 'c' | 'h';
  /** The record that takes over once this one is deleted. */
  heir?: string;
  drawer: Dialog;
  draw(): void;
}

let last: Shown | undefined;

/** The open record panel. */
export const shown = (): Shown | undefined => (last?.drawer === DRAWER ? last : undefined);

export function show(what: Shown): void {
  last = what;
  what.draw();
}

/**
 * Brings the comments, files and marks of records up to date where people see them: in the open record panel, or else on
 * the screen. What they are busy with there stays as it is.
 */
export function xdRender(): void {
  const panel = shown();
  if (panel) panel.draw();
  else xRedraw();
}

/** Registers an action on the record that the element stands in, which is brought up to date after it. */
export const cardAction = (name: string, act: (type: string, id: string, el: HTMLElement) => void): void =>
  onRecord(name, (type, id, el) => {
    act(type, id, el);
    xdRender();
  });

/** Registers an action that changes what the record panel shows. */
export function panelAction(name: string, act: (panel: Shown, el: HTMLElement) => void): void {
  A[name] = (el) => {
    const panel = shown();
    if (!panel) return;
    act(panel, el);
    panel.draw();
  };
}
