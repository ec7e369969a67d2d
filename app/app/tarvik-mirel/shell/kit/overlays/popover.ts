import { $ } from '../basics/dom.ts';
import { clamp } from '../basics/lists.ts';
import { open } from '../basics/open.ts';
import { html, type Piece } from '../markup/html.ts';
import { element } from '../markup/place.ts';

type Align = 'left' | 'right';

export interface Popover {
  el: HTMLElement;
  /** The element that opened it. */
  anchor: HTMLElement;
  align?: Align;
  onClose?: () => void;
}

/** The open popover; there is never more than one. */
export let POP: Popover | undefined;

/** Puts a popover under its anchor, or above when there is no room, always inside the window. Call it again when the content has changed. */
export const placePop = open((pop: HTMLElement, anchor: HTMLElement, align: Align = 'left'): void => {
  const edge = 8;
  const gap = 6;
  const box = anchor.getBoundingClientRect();
  const { offsetWidth: width, offsetHeight: height } = pop;
  const x = align === 'right' ? box.right - width : box.left;
  const above = box.top - height - gap;
  const lowest = innerHeight - height - edge;
  let y = box.bottom + gap;
  if (y > lowest) y = above >= edge ? above : Math.max(edge, lowest);
  pop.style.left = `${clamp(x, edge, innerWidth - width - edge)}px`;
  pop.style.top = `${y}px`;
});

/** Opens a popover at an element, in place of the one that is open. A picker that keeps state clears it in `onClose`. */
export function openPop(
  anchor: HTMLElement,
  content: Piece,
  options: { w?: number; align?: Align; onClose?: () => void } = {},
): HTMLElement {
  closePop();
  const el = element(html`<div class="pop">${content}</div>`);
  if (options.w) el.style.width = `${options.w}px`;
  document.body.append(el);
  POP = { el, anchor, align: options.align, onClose: options.onClose };
  placePop(el, anchor, options.align);
  setTimeout(() => ($('input, textarea', el) ?? $('.menu button', el))?.focus(), 20);
  return el;
}

export function closePop(): void {
  if (!POP) return;
  const { el, anchor, onClose } = POP;
  POP = undefined;
  if (el.contains(document.activeElement)) anchor.focus({ preventScroll: true });
  el.remove();
  onClose?.();
}

addEventListener(
  'pointerdown',
  ({ target }) => {
    if (POP && !POP.el.contains(target as Node) && !POP.anchor.contains(target as Node)) closePop();
  },
  true,
);
