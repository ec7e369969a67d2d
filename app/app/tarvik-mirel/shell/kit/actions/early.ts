import { bringLate, isWhole } from '../basics/late.ts';

const FIELD = 'input, textarea, select, [contenteditable]';

/** Whether a key is meant for the page: a shortcut, or a letter for the field that a shortcut opens. */
function isForPage({ key, target }: KeyboardEvent): boolean {
  const place = target as HTMLElement;
  // The browser presses buttons and links by itself, and a click then waits.
  const presses = (key === ' ' || key === 'Enter') && place.matches('button, a');
  return /^(.|Enter|Escape|F[12])$/u.test(key) && !presses && !place.matches(FIELD);
}

/**
 * What people do before the page is whole happens once it is, in the same order: also what follows from it may be late.
 */
function wait(event: MouseEvent | KeyboardEvent): void {
  if (isWhole() || (event instanceof KeyboardEvent && !isForPage(event))) return;
  event.preventDefault();
  event.stopImmediatePropagation();
  void bringLate().then(() => {
    if (event instanceof KeyboardEvent) press(event);
    else event.target?.dispatchEvent(new MouseEvent('click', event));
  });
}

/** Presses a key where the keyboard is by now, which may be a field that a key before has opened. */
function press(event: KeyboardEvent): void {
  const target = document.activeElement ?? document.body;
  const isFree = target.dispatchEvent(new KeyboardEvent('keydown', event));
  if (isFree && event.key.length === 1 && !event.ctrlKey && target.matches(FIELD))
    document.execCommand('insertText', false, event.key);
}

addEventListener('click', wait, true);
addEventListener('keydown', wait, true);
