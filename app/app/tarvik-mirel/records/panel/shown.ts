import { A, type Dialog, DRAWER } from '#kit';

/** What the record panel shows. */
export interface Shown {
  t: string;
  id: string;
  tab: string;
  /** What the activity tab shows: everything, comments or history. */
  af: 'all' | 'c' | 'h';
  /** The comment that is being edited. */
  edited?: string;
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
  xdRender();
}

/** Brings the open record panel up to date; what the person is busy with in it stays as it is. */
export const xdRender = (): void => shown()?.draw();

/** Registers an action of the record panel, which is brought up to date after it. */
export function panelAction(name: string, act: (now: Shown, el: HTMLElement) => void): void {
  A[name] = (el) => {
    const now = shown();
    if (now) act(now, el);
    xdRender();
  };
}
