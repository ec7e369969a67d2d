import { afterFrame, mobileOn, typedIntoSight } from '#kit';

/** Once the keyboard has taken its room, what somebody is typing in comes back into sight. */
visualViewport?.addEventListener('resize', () => {
  if (mobileOn()) afterFrame(typedIntoSight);
});

/** Enter ends a search, and takes the keyboard away from what was found. */
addEventListener('keydown', ({ key, target }) => {
  const field = (target as Element).closest<HTMLElement>('.m-body > .find > input');
  if (key === 'Enter' && field && matchMedia('(pointer: coarse)').matches) field.blur();
});

/** Keeps the field in sight in which somebody goes on, once the page shows what they have added above it. */
export const writeOn = (field: Element | null): void =>
  queueMicrotask(() => field?.scrollIntoView({ block: 'center' }));
