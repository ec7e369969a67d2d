import { afterFrame, mobileOn, typedIntoSight } from '#kit';

// The keyboard on the screen leaves the field in sight in which somebody types.

/**
 * Some browsers lay the keyboard over the page, and push that up to show a field. The phone takes what can be seen then.
 * Who has zoomed in sees less of it, too.
 */
function fitSeen(): void {
  const { height, offsetTop: top, scale } = visualViewport!;
  const [above, below] = scale === 1 ? [top, innerHeight - height - top] : [0, 0];
  const zoom = document.documentElement.currentCSSZoom;
  document.body.style.setProperty('--unseen', `${above / zoom}px 0 ${below / zoom}px`);
}

for (const change of ['resize', 'scroll']) visualViewport?.addEventListener(change, fitSeen);

/** Whether somebody has scrolled on from what they were typing, as to what a search has found. */
function isLeft(field = document.activeElement!): boolean {
  const list = field.closest('.m-body, .body');
  return !!list && field.getBoundingClientRect().top < list.getBoundingClientRect().top;
}

/** Once the keyboard has taken its room, what somebody is typing in comes back into sight. */
visualViewport?.addEventListener('resize', () => {
  if (mobileOn() && !isLeft()) afterFrame(typedIntoSight);
});

/** Enter ends a search, and takes the keyboard away from what was found. */
addEventListener('keydown', ({ key, target }) => {
  const field = (target as Element).closest<HTMLElement>('.m-body > .find > input');
  if (key === 'Enter' && field && matchMedia('(pointer: coarse)').matches) field.blur();
});

/** Keeps the field in sight in which somebody goes on, once the page shows what they have added above it. */
export const writeOn = (field: Element | null): void =>
  queueMicrotask(() => field?.scrollIntoView({ block: 'center' }));
