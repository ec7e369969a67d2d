import { isTyping } from '../basics/dom.ts';

/**
 * Whoever moves by keys sees the whole of the stop that has the focus. Only the browser's own scrolling would leave it at
 * a strip of 32 pixels. What is no stop, like a whole list or a button that a row shows at its edge, stays where it is.
 */
export function showStop(el: HTMLElement): void {
  if (el.tabIndex >= 0 && el.matches(':focus-visible')) el.scrollIntoView({ block: 'nearest', inline: 'nearest' });
}

document.addEventListener('focusin', ({ target, relatedTarget }) => {
  // Neither for a click into a text, nor when only the window has got the focus back.
  if (relatedTarget && !isTyping()) showStop(target as HTMLElement);
});
