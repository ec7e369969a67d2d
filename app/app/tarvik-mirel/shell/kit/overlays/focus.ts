import { $, $$, standing } from '../basics/dom.ts';
import { last } from '../basics/lists.ts';

/** What takes the focus. Of radio buttons that is the chosen one, or any while none is. */
const ABLE =
  ':is(a[href], button, input, select, textarea, summary, [tabindex]):not(:disabled, [type=radio]:not(:checked, :indeterminate))';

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
 * Another item isn't near: the next key would be meant for the one that is gone.
 */
export function wayBack(from: Element | null = document.activeElement): HTMLElement[] {
  const way: (Element | null)[] = [];
  for (let el = from; el && el !== document.body; el = el.parentElement) {
    const beside = [el.nextElementSibling, el.previousElementSibling].filter((one) => !one?.matches('[data-id]'));
    way.push(el, el === from ? $(ABLE, el) : null, ...beside);
  }
  return way.filter((el) => el instanceof HTMLElement);
}

/** Gives the focus back after something lay above the page: to what had it or is near, to the dialog on top, or to the screen. */
export function focusBack(way: readonly HTMLElement[] = []): void {
  const top = topDialog();
  const next = [way[0] && standing(way[0]), ...way].find(
    (el) => el?.isConnected && el.matches(ABLE) && inSight(el) && (!top || top.contains(el)),
  );
  if (next) next.focus({ preventScroll: true });
  else if (!top?.contains(document.activeElement)) (top ?? $('main'))?.focus({ preventScroll: true });
}
