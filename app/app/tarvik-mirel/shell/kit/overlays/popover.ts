import { $ } from '../basics/dom.ts';
import { clamp } from '../basics/lists.ts';
import { html, type Markup, type Piece } from '../markup/html.ts';
import { element, patch } from '../markup/place.ts';

const EDGE = 8;
const GAP = 6;

type Align = 'left' | 'right';

export interface Popover {
  el: HTMLElement;
  /** The element that opened it. */
  anchor: HTMLElement;
  /** Where the anchor stands, or stood before a redraw of the page took it away. */
  box: DOMRect;
  align?: Align;
  onClose?: () => void;
}

/** The open popover; there is never more than one. */
export let POP: Popover | undefined;

/**
 * Puts the open popover under its anchor, or above or beside it when there is no room below, always inside the window.
 * Call it again when the content has changed.
 */
export function placePop(): void {
  if (!POP) return;
  if (POP.anchor.isConnected) POP.box = POP.anchor.getBoundingClientRect();
  const { el, box, align } = POP;
  // The page may be zoomed; what the window measures is not.
  const zoom = el.currentCSSZoom;
  const { offsetWidth: width, offsetHeight: height } = el;
  let x = align === 'right' ? box.right / zoom - width : box.left / zoom;
  const below = box.bottom / zoom + GAP;
  const above = box.top / zoom - height - GAP;
  const lowest = innerHeight / zoom - height - EDGE;
  const y = below <= lowest ? below : above >= EDGE ? above : Math.max(EDGE, lowest);
  // Without room below or above, it stands beside the anchor, where there is room for that.
  if (y !== below && y !== above) {
    const [before, after] = [box.left / zoom - GAP - width, box.right / zoom + GAP];
    if (before >= EDGE) x = before;
    else if (after + width + EDGE <= innerWidth / zoom) x = after;
  }
  el.style.left = `${clamp(x, EDGE, innerWidth / zoom - width - EDGE)}px`;
  el.style.top = `${y}px`;
}

/**
 * Opens a popover at an element, in place of the one that is open; what stands in that one opens the next at the same place.
 * A picker that keeps state clears it in `onClose`.
 */
export function openPop(
  opener: HTMLElement,
  content: Piece,
  options: { w?: number; align?: Align; onClose?: () => void } = {},
): HTMLElement {
  const { anchor, box } = POP?.el.contains(opener) ? POP : { anchor: opener, box: opener.getBoundingClientRect() };
  closePop();
  const el = element(html`<div class="pop" tabindex="-1">${content}</div>`);
  if (options.w) el.style.width = el.style.maxWidth = `min(${options.w}px, 100% - ${2 * EDGE}px)`;
  document.body.append(el);
  POP = { el, anchor, box, align: options.align, onClose: options.onClose };
  placePop();
  ($('input, textarea', el) ?? $('button:enabled:not([tabindex="-1"])', el))?.focus();
  return el;
}

/** Brings what the open popover shows up to date. */
export function setPop(content: Markup): void {
  if (!POP) return;
  patch(POP.el, content);
  placePop();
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

// It stays with its anchor when the page beneath moves.
addEventListener('scroll', placePop, { capture: true, passive: true });
addEventListener('resize', placePop);
