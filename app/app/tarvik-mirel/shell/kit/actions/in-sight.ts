import { isTyping } from '../basics/dom.ts';

/**
 * Whoever moves by keys sees the whole of what has the focus. The browser has scrolled by now, but sideways a strip of
 * 32 pixels is enough for it.
 */
document.addEventListener('focusin', ({ target, relatedTarget }) => {
  const el = target as Element;
  // Neither for a click into a text, nor when only the window has got the focus back.
  if (relatedTarget && el.matches(':focus-visible') && !isTyping())
    el.scrollIntoView({ block: 'nearest', inline: 'nearest' });
});
