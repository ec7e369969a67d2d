import { $ } from '../basics/dom.ts';
import { type Data, html, type Piece } from '../markup/html.ts';
import { ic } from '../markup/icons.ts';
import { element } from '../markup/place.ts';
import { mobileOn, phone } from '../state/frame.ts';

export type ToastKind = 'ok' | 'info' | 'warn' | 'err';

export interface ToastAction {
  label: string;
  fn: () => void;
  /** How long the message stays, in milliseconds. */
  ms?: number;
  /** Shows how much of that time is left. */
  bar?: boolean;
}

const ICONS: Record<ToastKind, string> = { ok: 'okc', warn: 'alert', err: 'errc', info: 'info' };

/** The action that only shows a message: `btn('Отчёт', { data: says('Отчёт формируется', 'info') })`. */
export const says = (msg: string, type: ToastKind = 'ok'): Data => ({ a: 'toast', type, msg });

/** Says briefly, in the corner of the window, what has happened; the button can take it back. Returns what it shows. */
export function toast(message: Piece, kind: ToastKind = 'ok', action?: ToastAction): HTMLElement | undefined {
  if (mobileOn()) {
    phone.now?.mtoast(message, kind, action);
    return;
  }
  let stack = $('.toasts');
  if (!stack) {
    stack = element(html`<div class="toasts" role="status" aria-live="polite"></div>`);
    document.body.append(stack);
  }
  const life = action?.ms ?? 4200;
  const el = element(html`<div class="toast ${kind}">
    ${ic(ICONS[kind] ?? 'info', 18)}<p>${message}</p>
    ${action && html`<button type="button">${action.label}</button>`}
    ${action?.bar && html`<i style="animation-duration: ${life}ms"></i>`}
  </div>`);
  const button = $('button', el);
  let before: EventTarget | null = null;
  button?.addEventListener('focus', ({ relatedTarget }) => {
    before = relatedTarget;
  });
  button?.addEventListener('click', () => {
    if (before instanceof HTMLElement) before.focus({ preventScroll: true });
    el.remove();
    action?.fn();
  });
  stack.append(el);
  if (stack.childElementCount > 4) stack.firstElementChild?.remove();
  setTimeout(() => {
    el.classList.add('gone');
    setTimeout(() => el.remove(), 320);
  }, life);
  return el;
}
