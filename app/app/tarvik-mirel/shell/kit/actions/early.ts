import { bringLate, isWhole } from '../basics/late.ts';

const FIELD = 'input, textarea, select, [contenteditable]';

/** Whether something waits already. Keys after it wait, too, as they may be for what it opens. */
let isWaiting = false;

/** Whether a key means nothing to the page: the browser copies, reloads, moves the focus or writes into a field. */
function isForBrowser({ key, code, ctrlKey, target }: KeyboardEvent): boolean {
  if (ctrlKey && /^Key[ACFPRVX]$/.test(code)) return true;
  return !isWaiting && (!/^(.|Enter|Escape|F[12])$/u.test(key) || (target as Element).matches(FIELD));
}

/**
 * What people do before the page is whole happens once it is, in the same order: also what follows from it may be late.
 */
function wait(event: MouseEvent | KeyboardEvent): void {
  if (isWhole() || (event instanceof KeyboardEvent && isForBrowser(event))) return;
  event.preventDefault();
  event.stopImmediatePropagation();
  isWaiting = true;
  void bringLate().then(() => {
    isWaiting = false;
    if (event instanceof KeyboardEvent) press(event);
    else event.target?.dispatchEvent(new MouseEvent('click', event));
  });
}

/** Presses a key where the keyboard is by now, which may be a field that a key before has opened. */
function press(event: KeyboardEvent): void {
  const { key, ctrlKey } = event;
  const target = (document.activeElement ?? document.body) as HTMLElement;
  const isFree = target.dispatchEvent(new KeyboardEvent('keydown', event));
  if (!isFree || ctrlKey) return;
  if (target.matches('button, a') && (key === 'Enter' || key === ' ')) target.click();
  else if (!target.matches(FIELD)) return;
  else if (key === 'Backspace') document.execCommand('delete');
  else if (key.length === 1) document.execCommand('insertText', false, key);
}

addEventListener('click', wait, true);
addEventListener('keydown', wait, true);
