import { closeDrawer, closeModal, closePop, DRAWER, isTyping, mobileOn, POP, run, S, topModal } from '#kit';
import { toggleCop } from '../dock/ask.ts';
import { CMD, closeCmd } from '../palette/palette.ts';

const KEYS = new Map<string, { act: () => void; typing: boolean }>();

/**
 * Gives keys a meaning on every screen: `onKey('Ctrl+KeyZ', undo)`. A key goes by its place on the keyboard, so that it
 * works in every layout, and only "?" by what it types; Ctrl stands for Cmd, too. With `typing` the keys also act while
 * the user types. What they mean elsewhere stays: each meaning looks whether its place is on the screen.
 */
export const onKey = (keys: string, act: () => void, typing = false): void => {
  const elsewhere = KEYS.get(keys)?.act;
  const both = () => {
    elsewhere?.();
    act();
  };
  KEYS.set(keys, { act: elsewhere ? both : act, typing });
};

onKey('Ctrl+KeyK', () => (CMD ? closeCmd() : run('cmdk')), true);
onKey(
  'Ctrl+KeyJ',
  () => {
    closeCmd();
    toggleCop();
  },
  true,
);
onKey('Ctrl+KeyB', () => run('toggleMini'));
onKey('Alt+KeyN', () => run('newTask'));
onKey('?', () => {
  if (!mobileOn()) run('shortcuts');
});

/** Closes what lies on top, a layer at a time. */
function closeTop(): void {
  if (CMD) closeCmd();
  else if (POP) closePop();
  else if (topModal()) closeModal();
  else if (DRAWER) closeDrawer();
  else if (S.sideOpen) run('sideClose');
  else if (S.cop && !mobileOn()) toggleCop();
}

document.addEventListener('keydown', (event) => {
  if (event.key === 'Escape') {
    if (!event.repeat) closeTop();
    return;
  }
  const ctrl = event.ctrlKey || event.metaKey;
  const held = `${ctrl ? 'Ctrl+' : ''}${event.altKey ? 'Alt+' : ''}${event.shiftKey ? 'Shift+' : ''}`;
  const keys = event.key === '?' ? '?' : held + event.code;
  const key = KEYS.get(keys);
  if (!key || (!key.typing && isTyping(keys))) return;
  event.preventDefault();
  if (S.logged && !event.repeat) key.act();
});
