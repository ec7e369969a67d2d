import { type Piece, toast } from '#kit';
import { onKey } from '#shell';

const LIFETIME = 8000;

/** The one action that can be taken back now, and the message that offers it. */
let pending: (() => void) | null = null;
let offer: HTMLElement | undefined;

/** Takes the last action back, if there is still one to take back. */
export function undo(): boolean {
  const action = pending;
  pending = null;
  offer?.remove();
  action?.();
  return !!action;
}

/** Reports an action that can be taken back for eight seconds, by the button or by Ctrl+Z. */
export function undoToast(message: Piece, takeBack: () => void, kind: 'ok' | 'info' | 'warn' | 'err' = 'ok'): void {
  offer?.remove();
  pending = takeBack;
  setTimeout(() => {
    if (pending === takeBack) pending = null;
  }, LIFETIME);
  offer = toast(message, kind, {
    label: 'Отменить',
    fn: () => pending === takeBack && undo(),
    ms: LIFETIME,
    bar: true,
  });
}

onKey('Ctrl+KeyZ', undo);
