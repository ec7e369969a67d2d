import { run } from '../actions/registry.ts';
import { $, $$, standing } from '../basics/dom.ts';
import { last } from '../basics/lists.ts';
import { hideTT } from '../charts/tooltip.ts';
import { ibtn } from '../controls/buttons.ts';
import { html, type Piece, plainText } from '../markup/html.ts';
import { element } from '../markup/place.ts';
import { closePop, POP } from './popover.ts';

/** What a dialog or drawer shows. */
export interface DialogContent {
  title?: Piece;
  sub?: Piece;
  body?: Piece;
  foot?: Piece;
  /** Whatever its actions will need; it stays on the element. */
  data?: unknown;
}

/** The element of an open dialog or drawer. The shade behind it is its parent. */
export interface Dialog extends HTMLElement {
  data?: unknown;
  /** What gets the focus back when it closes. */
  opener: HTMLElement;
}

/** The dialog that has the focus, whatever happens beneath it. The drawer lies below all others. */
const topDialog = (): HTMLElement | null => last($$('.modal')) ?? $('.drawer');

/**
 * Shades the page and shows a dialog above it. A click beside it runs the action that closes it,
 * but not a drag that begins inside and ends outside, as when text is selected,
 * nor the second half of the double click that has opened it.
 */
export function showDialog(
  cls: string,
  close: string,
  content: DialogContent & { head?: Piece; acts?: Piece },
): Dialog {
  const { title, sub, foot } = content;
  const dialog = element<Dialog>(
    html`<section class="${cls}" role="dialog" aria-modal="true" aria-label="${plainText(title)}" tabindex="-1">
      <header>
        ${content.head}
        <div class="grow">${title && html`<h2>${title}</h2>`}${sub && html`<p>${sub}</p>`}</div>
        ${content.acts}${ibtn('x', close, 'Закрыть')}
      </header>
      <div class="body">${content.body}</div>
      ${foot && html`<footer>${foot}</footer>`}
    </section>`,
  );
  dialog.data = content.data;
  const active = document.activeElement as HTMLElement;
  dialog.opener = POP?.el.contains(active) ? POP.anchor : active;

  const shade = element(html`<div class="shade"></div>`);
  let pressed = false;
  shade.addEventListener('pointerdown', ({ target }) => {
    pressed = target === shade;
  });
  shade.addEventListener('click', ({ target, detail }) => {
    if (pressed && target === shade && detail < 2) run(close);
  });
  shade.append(dialog);
  document.body.append(shade);
  if (dialog === topDialog()) dialog.focus();
  return dialog;
}

/** For a dialog whose content has changed: its main button gets the focus when what had it is gone. */
export function keepFocus(dialog: Dialog): void {
  if ([document.body, dialog].includes(document.activeElement as HTMLElement))
    ($(':scope > footer > .pri', dialog) ?? dialog).focus();
}

/** Gives the focus back to what had it before something lay above it, or else to the dialog on top, or to the screen. */
export function focusBack(before?: HTMLElement): void {
  const opener = before && standing(before);
  const top = topDialog();
  if (opener && opener !== document.body && (!top || top.contains(opener))) opener.focus({ preventScroll: true });
  else if (!top?.contains(document.activeElement)) (top ?? $('main'))?.focus({ preventScroll: true });
}

/** Takes a dialog off the page, and with it the popover that it has opened. */
export function removeDialog(dialog: Dialog): void {
  closePop();
  dialog.parentElement?.remove();
  hideTT();
  focusBack(dialog.opener);
}

/** Tab stays inside the top dialog, or inside the popover that it has opened. */
document.addEventListener('keydown', (event) => {
  const dialog = topDialog();
  if (event.key !== 'Tab' || event.defaultPrevented || !dialog || (event.target as Element).closest('.pop')) return;
  const stops = $$('a[href], button, input, select, textarea, summary, [tabindex]', dialog).filter(
    (el) => el.tabIndex >= 0 && !el.matches(':disabled') && el.checkVisibility({ visibilityProperty: true }),
  );
  const active = document.activeElement as HTMLElement;
  const [first, end] = event.shiftKey ? [last(stops), stops[0]] : [stops[0], last(stops)];
  if (stops.includes(active) && active !== end) return;
  event.preventDefault();
  first?.focus();
});
