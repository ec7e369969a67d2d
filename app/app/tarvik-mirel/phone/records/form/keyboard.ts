import { isTyping, mobileOn } from '#kit';

/** Once the keyboard has taken its room, what somebody is typing in comes back into sight. */
addEventListener('resize', () => {
  if (!mobileOn() || !isTyping()) return;
  const field = document.activeElement!;
  (field.closest('.field, .composer') ?? field).scrollIntoView({ block: 'nearest' });
});
