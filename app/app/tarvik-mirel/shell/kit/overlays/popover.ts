import { $ } from '../basics/dom.ts';
import { clamp } from '../basics/lists.ts';
import { html, type Markup, type Piece } from '../markup/html.ts';
import { element, patch } from '../markup/place.ts';
import { mobileOn } from '../state/frame.ts';
import { focusBack, tabStops, wayBack } from './focus.ts';
import { dropSecondClick } from './second-click.ts';

const EDGE = 8;
const GAP = 6;

type Align = 'left' | 'right';

export interface Popover {
  el: HTMLElement;
  /** The shade behind it, where it is a sheet of the phone. */
  shade?: HTMLElement;
  /** The element that opened it. */
  anchor: HTMLElement;
  /** Where the anchor stands, or stood before a redraw of the page took it away. */
  box: DOMRect;
  /** Who gets the focus back. */
  way: HTMLElement[];
  options: PopOptions;
}

interface PopOptions {
  w?: number;
  align?: Align;
  /** It stands at a field in which somebody is typing, on the phone, too. */
  beside?: boolean;
  onClose?: () => void;
}

/** The open popover; there is never more than one. */
export let POP: Popover | undefined;

/**
 * Puts the open popover under its anchor, or above or beside it when there is no room below, always inside the window.
 * Call it again when the content has changed.
 */
export function placePop(): void {
  if (!POP || POP.shade) return;
  if (POP.anchor.isConnected) POP.box = POP.anchor.getBoundingClientRect();
  const { el, box } = POP;
  // The page may be zoomed; what the window measures is not.
  const zoom = el.currentCSSZoom;
  const { offsetWidth: width, offsetHeight: height } = el;
  let x = POP.options.align === 'right' ? box.right / zoom - width : box.left / zoom;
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

/** Puts the open popover on the page: on the phone as a sheet at the foot of the screen, otherwise at its anchor. */
function show(pop: Popover): void {
  const { el, shade: former, options } = pop;
  const shade = mobileOn() && !options.beside ? element(html`<section class="shade"></section>`) : undefined;
  shade?.addEventListener('click', ({ target }) => target === shade && closePop());
  shade?.append(el);
  document.body.append(shade ?? el);
  former?.remove();
  pop.shade = shade;
  el.style.cssText = options.w && !shade ? `width: min(${options.w}px, 100% - ${2 * EDGE}px); max-width: none` : '';
  placePop();
}

/**
 * The phone and the desktop have taken each other's place: what is being chosen in a dialog goes on, all else waits with
 * the frame that it belongs to, unless somebody presses elsewhere.
 */
export function fitPop(): void {
  if (!POP) return;
  const { el, shade = el, anchor } = POP;
  if (!anchor.isConnected) closePop();
  else if (anchor.checkVisibility()) {
    const active = document.activeElement as HTMLElement;
    show(POP);
    (el.contains(active) ? active : el).focus();
  } else shade.remove();
}

/**
 * Opens a popover at an element, in place of the one that is open; what stands in that one opens the next at the same place.
 * A picker that keeps state clears it in `onClose`.
 */
export function openPop(opener: HTMLElement, content: Piece, options: PopOptions = {}): HTMLElement {
  const { anchor, box, way } = POP?.el.contains(opener)
    ? POP
    : { anchor: opener, box: opener.getBoundingClientRect(), way: wayBack(opener) };
  closePop();
  const name = anchor.ariaLabel ?? (anchor.title || anchor.textContent.trim());
  const el = element(html`<div class="pop" tabindex="-1" aria-label="${name}">${content}</div>`);
  const isMenu = !!$('[role=menu]', el);
  el.role = isMenu ? 'group' : 'dialog';
  if (anchor instanceof HTMLButtonElement) {
    anchor.ariaHasPopup = isMenu ? 'menu' : 'dialog';
    anchor.ariaExpanded = 'true';
  }
  POP = { el, anchor, box, way, options };
  show(POP);
  // A sheet comes up beneath the finger.
  if (POP.shade) dropSecondClick();
  ($('input, textarea', el) ?? $(':is([role^=menuitem], button:not([tabindex="-1"])):enabled', el))?.focus();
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
  const { el, shade = el, anchor, way, options } = POP;
  POP = undefined;
  // A combobox says that it is closed, too.
  if (anchor instanceof HTMLButtonElement) anchor.ariaExpanded = anchor.role ? 'false' : null;
  if (el.contains(document.activeElement)) anchor.focus({ preventScroll: true });
  if (el.contains(document.activeElement)) focusBack(way);
  shade.remove();
  dropSecondClick();
  options.onClose?.();
}

/** Tab walks through the popover and then goes on from its anchor, as if it stood there. Back from its start it leads to the anchor. */
document.addEventListener('keydown', (event) => {
  if (event.key !== 'Tab' || event.defaultPrevented || !POP) return;
  const { el } = POP;
  const active = document.activeElement!;
  const isInside = el.contains(active);
  const ahead = event.shiftKey ? Node.DOCUMENT_POSITION_PRECEDING : Node.DOCUMENT_POSITION_FOLLOWING;
  if (isInside && tabStops(el).some((stop) => active.compareDocumentPosition(stop) & ahead)) return;
  closePop();
  if (isInside && event.shiftKey) event.preventDefault();
});

addEventListener(
  'pointerdown',
  ({ target }) => {
    if (POP && ![POP.shade ?? POP.el, POP.anchor].some((el) => el.contains(target as Node))) closePop();
  },
  true,
);

/** Whether an element stands where it can be seen, and not where what it lies in has scrolled it away. */
function isInSight(el: HTMLElement): boolean {
  const { x, y, width, height } = el.getBoundingClientRect();
  return document.elementsFromPoint(clamp(x + width / 2, 0, innerWidth - 1), y + height / 2).includes(el);
}

/** It stays with its anchor when what that lies in scrolls, and closes once the anchor is out of sight. */
function follow({ target }: Event): void {
  if (!POP || POP.shade || !(target as Node).contains(POP.anchor)) return;
  if (isInSight(POP.anchor)) placePop();
  else closePop();
}

addEventListener('scroll', follow, { capture: true, passive: true });
addEventListener('resize', placePop);
