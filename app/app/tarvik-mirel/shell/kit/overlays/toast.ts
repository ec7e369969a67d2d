import { $, $$ } from '../basics/dom.ts';
import { type Data, html, type Piece } from '../markup/html.ts';
import { ic } from '../markup/icons.ts';
import { element } from '../markup/place.ts';
import { mobileOn } from '../state/frame.ts';
import { focusBack, wayBack } from './focus.ts';
import { dropSecondClick } from './second-click.ts';

export type ToastKind = 'ok' | 'info' | 'warn' | 'err';

/** What is said, and in which tone. */
export type Said = readonly [message: Piece, kind?: ToastKind];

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

/** Where messages stand. */
const stack = (): HTMLElement =>
  $('.toasts') ??
  document.body.appendChild(element(html`<div class="toasts" role="status" aria-atomic="false"></div>`));

// Screen readers hear only what comes to a place that is there already.
stack();

/** Who gets the focus back from a message. */
let way: HTMLElement[] = [];

/** Takes a message away. */
export function closeToast(el: HTMLElement): void {
  const isFocused = el.contains(document.activeElement);
  el.remove();
  if (isFocused) focusBack(way);
}

/**
 * The messages stand at the other end of the window while they would cover what somebody has come to by keys, or a button
 * that was pressed and may be pressed again.
 */
function stepAside(): void {
  const at = document.activeElement!;
  if (!$('.toast') || at.closest('.toast')) return;
  const { classList } = stack();
  classList.remove('up');
  if (!at.matches(':focus-visible, button')) return;
  const { left, right, top, bottom } = at.getBoundingClientRect();
  const box = stack().getBoundingClientRect();
  const isCovered = right > box.left && left < box.right && bottom > box.top && top < box.bottom;
  // What reaches into the upper half is too large to give way to.
  classList.toggle('up', isCovered && top > innerHeight / 2);
}

document.addEventListener('focusin', stepAside);

/** Messages from before the last press, which the next one replaces: warnings and what has a button stay for their time. */
const outdated = new Set<HTMLElement>();

for (const press of ['pointerdown', 'keydown'])
  addEventListener(
    press,
    () => {
      for (const old of $$('.toast:is(.ok, .info):not(:has(button))')) outdated.add(old);
    },
    true,
  );

/** Takes away what has been said before the last press, as another message does. */
export function closeOutdated(): void {
  for (const old of outdated) closeToast(old);
  outdated.clear();
}

/** Says briefly, in the corner of the window, what has happened; the button can take it back. Returns what it shows. */
export function toast(message: Piece, kind: ToastKind = 'ok', action?: ToastAction): HTMLElement {
  const life = action?.ms ?? 4200;
  const isUrgent = kind === 'warn' || kind === 'err';
  const el = element(html`<div class="toast ${kind}"${isUrgent && html` role="alert"`}>
    ${ic(ICONS[kind] ?? 'info', 18)}<p>${message}</p>
    ${action && html`<button type="button">${action.label}</button>`}
    ${action?.bar && html`<i style="animation-duration: ${life}ms"></i>`}
  </div>`);
  el.addEventListener('focusin', ({ relatedTarget: from }) => {
    if (!(from as Element | null)?.closest('.toast')) way = wayBack(from as Element | null);
  });
  el.addEventListener('keydown', (event) => {
    if (event.key !== 'Escape') return;
    event.stopPropagation();
    closeToast(el);
  });
  $('button', el)?.addEventListener('click', () => {
    closeToast(el);
    action?.fn();
    // The button of another message may have come beneath the pointer.
    dropSecondClick();
  });
  closeOutdated();
  // The same again takes the place of the former one, but not of a button that is about something else.
  for (const old of $$('.toast:not(:has(button))')) if (old.textContent === el.textContent) closeToast(old);
  stack().append(el);
  // The phone has room for what is said at once, and for what can be taken back.
  if (mobileOn() && !action?.bar) setTimeout(() => outdated.add(el));
  stepAside();
  // Four at most, but what can be taken back stays for its time.
  const oldest = $('.toast:not(:has(> i), :last-child)', stack());
  if (oldest && stack().childElementCount > 4) closeToast(oldest);
  const end = () => {
    // Whoever points at it, or has come to its button, isn't done with it.
    if (el.matches(':hover, :focus-within')) setTimeout(end, 1000);
    else {
      el.classList.add('gone');
      setTimeout(closeToast, 320, el);
    }
  };
  setTimeout(end, life);
  return el;
}

/**
 * Tells somebody who is writing that they can't go on there. They may type on unaware, so the message has the focus until
 * they do something else, and letters do nothing.
 */
export function interrupt(message: Piece): void {
  const el = toast(message, 'warn');
  el.tabIndex = -1;
  el.focus();
  // What an input method writes goes to where the cursor was last.
  getSelection()?.removeAllRanges();
}
