import { $, $$ } from '../basics/dom.ts';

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

const NEARBY = { block: 'nearest', inline: 'nearest', container: 'nearest' } as const;

/** What has just been chosen in a strip comes into sight. */
document.addEventListener('animationstart', ({ animationName, target }) => {
  if (animationName === 'chosen') (target as Element).scrollIntoView(NEARBY);
});

/** It stays there when the window gets narrower. Where all of a strip has room, the page would scroll in its place. */
addEventListener('resize', () => {
  for (const strip of $$('.strip'))
    if (strip.scrollWidth > strip.clientWidth) $(':is(.on, [aria-selected=true])', strip)?.scrollIntoView(NEARBY);
});
