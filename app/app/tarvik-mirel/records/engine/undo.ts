import { closeToast, type Piece, toast } from '#kit';
import { onKey } from '#shell';

const LIFETIME = 8000;

/** The one action that can be taken back now, and the message that offers it. */
let pending: (() => void) | null = null;
let offer: HTMLElement | undefined;

/** Takes the last action back, if there is still one to take back. */
export function undo(): boolean {
  const action = pending;
  pending = null;
  if (offer) closeToast(offer);
  action?.();
  return !!action;
}

/** Reports an action that can be taken back for eight seconds, by the button or by Ctrl+Z. */
export function undoToast(message: Piece, takeBack: () => void, kind: 'ok' | 'info' | 'warn' | 'err' = 'ok'): void {
  if (offer) closeToast(offer);
  pending = takeBack;
  offer = toast(message, kind, {
    label: 'Отменить',
    fn: () => pending === takeBack && undo(),
    ms: LIFETIME,
    bar: true,
  });
  const end = () => {
    if (pending !== takeBack) return;
    // The message stays while somebody is at it.
    if (offer?.matches('.toast:not(.gone)')) setTimeout(end, 1000);
    else pending = null;
  };
  setTimeout(end, LIFETIME);
}

onKey('Ctrl+KeyZ', undo);
