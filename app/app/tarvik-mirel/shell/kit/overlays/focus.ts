import { showStop } from '../actions/in-sight.ts';
import { $, $$, inFrame, standing } from '../basics/dom.ts';
import { last } from '../basics/lists.ts';

/** What takes the focus. Of radio buttons that is the chosen one, or any while none is. */
const ABLE =
  ':is(a[href], button, input, select, textarea, summary, [tabindex]):not(:disabled, [type=radio]:not(:checked, :indeterminate))';

/** What can be given the focus: also any part of the page that isn't a disabled control, but not the page itself. */
const PLACE = `:is(${ABLE}, body > * :not(:disabled))`;

const inSight = (el: HTMLElement): boolean => el.checkVisibility({ visibilityProperty: true });

/** The browser lets Tab stop at what scrolls and holds nothing else to stop at, so that the keys can scroll it. */
const isScroller = (el: HTMLElement): boolean =>
  el.matches('.body') && el.scrollHeight > el.clientHeight && !$(ABLE, el);

/** Where Tab stops in an element, in this order. */
export const tabStops = (root: ParentNode): HTMLElement[] =>
  $$(`${ABLE}, .body`, root).filter((el) => (el.tabIndex >= 0 || isScroller(el)) && inSight(el));

/** The dialog that has the focus, whatever happens beneath it. The drawer lies below all others. */
export const topDialog = (): HTMLElement | null => last($$('.modal')) ?? $('.drawer');

/**
 * For `focusBack`: what has the focus now, and whatever is near it, the nearest first, in case that it is gone by then.
 * The next item of a list is near, another button isn't: the next key would press it, meant for the one that is gone.
 */
export function wayBack(from: Element | null = document.activeElement): HTMLElement[] {
  const way: (Element | null)[] = [];
  // What a popover belongs to may only hold the field that had the focus.
  const field = from && !from.matches(`${ABLE}, body`) ? $(ABLE, from) : null;
  for (let el = field ?? from; el && el !== document.body; el = el.parentElement) {
    const beside = [el.nextElementSibling, el.previousElementSibling];
    way.push(el);
    if (!el.matches('a, button, input')) way.push(...beside.filter((one) => one?.localName === el.localName));
  }
  return way.filter((el) => el instanceof HTMLElement);
}

/** Gives any element the focus. A mere place becomes no stop by that, and -2 has no ring: it may be a whole list. */
function give(el: HTMLElement): void {
  if (!el.matches(ABLE)) el.tabIndex = -2;
  el.focus({ preventScroll: true });
  showStop(el);
}

/**
 * Gives the focus back after something lay above the page, or has left it: to what had it or what stands there now, so
 * that Tab goes on from that place, or else to the dialog on top or the screen.
 */
export function focusBack(way: readonly HTMLElement[] = []): void {
  const top = topDialog();
  const next = [way[0] && standing(way[0]), ...way].find(
    (el) => el?.isConnected && el.matches(PLACE) && inSight(el) && (!top || top.contains(el)),
  );
  if (next) give(next.matches(ABLE) ? next : (next.closest<HTMLElement>('[tabindex="0"]') ?? next));
  else if (!top?.contains(document.activeElement)) (top ?? inFrame('main'))?.focus({ preventScroll: true });
}
