import { intoSight } from '../basics/dom.ts';

/** Turns of the wheel move a strip sideways while it goes on in that direction, and then the page, as ever. */
function turn(this: GlobalEventHandlers, event: WheelEvent): void {
  const strip = event.currentTarget as HTMLElement;
  const before = strip.scrollLeft;
  if (event.ctrlKey || event.shiftKey || Math.abs(event.deltaX) > Math.abs(event.deltaY)) return;
  strip.scrollLeft += event.deltaY;
  if (strip.scrollLeft !== before) event.preventDefault();
}

// Only the strip under the pointer listens: scrolling waits for whoever might prevent it.
document.addEventListener('pointerover', ({ target }) => {
  const strip = (target as Element).closest<HTMLElement>('.strip');
  if (strip) strip.onwheel = turn;
});

/** What was chosen last in each strip. */
const chosen = new WeakMap<Element, Element>();

function show(strip: Element): void {
  // Where all of a strip has room, the page would scroll in its place.
  if (strip.scrollWidth > strip.clientWidth) intoSight(chosen.get(strip));
}

const fit = new ResizeObserver((strips) => {
  for (const { target } of strips) show(target);
});

/** What has just been chosen in a strip comes into sight, and stays there when the strip gets shorter. */
document.addEventListener('animationstart', ({ animationName, target }) => {
  if (animationName !== 'chosen') return;
  const strip = (target as Element).closest('.strip');
  // The menu at the side asks for the same.
  if (!strip) return intoSight(target as Element);
  chosen.set(strip, target as Element);
  show(strip);
  fit.observe(strip);
});
