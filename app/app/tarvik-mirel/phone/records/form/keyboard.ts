import { afterFrame, mobileOn, typedIntoSight } from '#kit';

/** Once the keyboard has taken its room, what somebody is typing in comes back into sight. */
visualViewport?.addEventListener('resize', () => {
  if (mobileOn()) afterFrame(typedIntoSight);
});
